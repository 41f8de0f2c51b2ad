#pragma once

#include "engine/ui/Graphic.h"

// A ring that shrinks clockwise, beginning at the top.
class TurnRing final : public Graphic
{
public:
    void SetPart(float part);

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(TurnRing);

    float m_Part      = 1;   // the part that is left
    float m_Thickness = 10;  // canvas units
    Color m_TrackColor{ 0, 0, 0, 0.45f };
};
