#pragma once

#include "engine/scenes/Component.h"

// Rays of light and falling confetti, drawn by the Figure beside it, in real time.
class Confetti : public Component
{
    REFLECTED(Confetti);

protected:
    void OnEnable() override { m_Seconds = 0; }
    void OnFrame() override;

private:
    int   m_Pieces  = 140;
    int   m_Rays    = 0;
    float m_RaysTop = 150;  // where they meet, from the top edge
    float m_Seconds = 0;
};
