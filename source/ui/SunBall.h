#pragma once

#include "engine/ui/Graphic.h"

class Canvas2D;

// The evening sun in the background of the game's screens, which is a cricket ball with a moving seam.
class SunBall final : public Graphic
{
protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(SunBall);

    Color m_TopColor{ 1, 0.824f, 0.353f, 1 };
    Color m_BottomColor{ 0.91f, 0.463f, 0.18f, 1 };
    Color m_ThreadColor{ 1, 0.945f, 0.812f, 0.75f };
};
