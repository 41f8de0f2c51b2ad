#pragma once

#include "engine/ui/Graphic.h"

// A row of stitches, as on a ball: follows a title, or shows that something is under way.
class Seam final : public Graphic
{
public:
    // The stitches walk, in canvas units a second.
    void SetSpeed(float speed) { m_Speed = speed; }
    // How much of the row is sewn, 0 to 1.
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
