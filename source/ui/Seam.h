#pragma once

#include "engine/ui/Graphic.h"

// A row of stitches, as on a ball: a decoration beside a title, or a progress bar.
class Seam final : public Graphic
{
public:
    // Moves the stitches, in canvas units a second.
    void SetSpeed(float speed) { m_Speed = speed; }
    // The visible part of the row, from 0 to 1.
    void SetFillAmount(float amount);

    Vector2 Measure(float width) override;

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;
    void OnFrame() override;

private:
    REFLECTED(Seam);

    int   m_Stitches   = 8;
    float m_Size       = 20;
    float m_Speed      = 0;
    float m_Walked     = 0;
    float m_FillAmount = 1;
};
