#pragma once

#include "engine/scenes/Component.h"

// Light rays and falling confetti, drawn by the Figure on the same object, in real time. A burst flies up from the middle once.
class Confetti : public Component
{
    REFLECTED(Confetti);

protected:
    void OnEnable() override { m_Seconds = 0; }
    void OnFrame() override;

private:
    int   m_Pieces       = 140;
    int   m_Rays         = 0;
    float m_RaysTop      = 150;  // the distance of their common point from the top edge
    float m_BurstSeconds = 0;    // how long pieces fly up; 0: confetti falls all the time
    float m_Seconds      = 0;
};
