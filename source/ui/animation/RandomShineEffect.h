#pragma once

#include "engine/ui/Graphic.h"

// A band of light that moves over a control, every few seconds or once: for the most important button, or for something new. It
// stands on a child that covers the control.
class RandomShineEffect final : public Graphic
{
protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;
    void OnEnable() override;

private:
    REFLECTED(RandomShineEffect);

    Routine Shine();

    float m_Seconds      = 2;  // for the way across
    float m_FirstWait    = 0;
    float m_ShortestWait = 3;
    float m_LongestWait  = 5;  // 0: only once
    float m_Part         = 0;  // of the way; at 0 and 1 it is invisible
};
