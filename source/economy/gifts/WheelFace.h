#pragma once

#include "engine/ui/Graphic.h"

// A disc of wedges in two colours. The middle of the first wedge is at the top.
class WheelFace final : public Graphic
{
public:
    static constexpr int Wedges = 8;

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(WheelFace);

    Color m_EvenColor{ 0.055f, 0.486f, 0.525f, 1 };
    Color m_OddColor{ 0.09f, 0.235f, 0.4f, 1 };
    Color m_RimColor{ 1, 0.773f, 0.239f, 1 };
};
