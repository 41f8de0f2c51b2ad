#pragma once

#include "engine/scenes/Component.h"

// Rays of light and falling confetti, drawn by the Figure beside it, in real time. A burst flies up out of its middle, once.
class Confetti : public Component
{
    REFLECTED(Confetti);

protected:
    void OnEnable() override { m_Seconds = 0; }
    void OnFrame() override;

private:
    int   m_Pieces       = 140;
    int   m_Rays         = 0;
    float m_RaysTop      = 150;  // where they meet, from the top edge
    float m_BurstSeconds = 0;    // for so long pieces fly up; 0: they rain without end
    float m_Seconds      = 0;
};
