#pragma once

#include "engine/Math.h"
#include "engine/ui/Graphic.h"

class Canvas2D;

// Shows two teams' colours side by side, divided by a slanted line.
class LeaningSplit final : public Graphic
{
public:
    void SetColors(const Color& left, const Color& right);

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(LeaningSplit);

    Color m_LeftColor;
    Color m_RightColor;
    float m_FootBrightness = 1;  // below 1, darker towards the lower edge
    float m_CornerRadius   = 0;  // of the top left corner
};
