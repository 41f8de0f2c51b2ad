#pragma once

#include "engine/ui/Graphic.h"

// A band of light that runs over the look below it, every few seconds or once: for the one button that everybody should see, or
// for what has just come. It stands on a child that fills what it shines on.
class RandomShineEffect final : public Graphic
{
protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;
    void OnEnable() override;

private:
    REFLECTED(RandomShineEffect);

    Routine Shine();

    float m_Seconds      = 1.2f;  // on its way across
    float m_FirstWait    = 0;
    float m_ShortestWait = 3;
    float m_LongestWait  = 5;  // 0: it runs once
    float m_Part         = 0;  // of the way; 0 and 1 are out of sight
};
