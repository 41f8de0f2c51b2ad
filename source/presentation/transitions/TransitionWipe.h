#pragma once

#include "engine/ui/Graphic.h"

// The background of a transition: slanted bands move in until they cover the screen, and leave on the other side.
class TransitionWipe final : public Graphic
{
    REFLECTED(TransitionWipe);

public:
    struct Style
    {
        Color fill, shade, accent;
        bool  hasSparks = false;
        bool  hasShine  = false;
    };

    struct Moment
    {
        float entered = 0;  // from 0 to 1, when the screen is covered
        float left    = 0;  // from 0 to 1, when it is clear again
        float seconds = 0;  // since it was covered
    };

    void Show(const Style& style, const Moment& moment);

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    void DrawBands(Canvas2D& canvas, Vector2 size) const;
    void DrawRays(Canvas2D& canvas, Vector2 size, float alpha) const;
    void DrawSparks(Canvas2D& canvas, Vector2 size, float alpha) const;
    void DrawShine(Canvas2D& canvas, Vector2 size, float alpha) const;

    Style  m_Style;
    Moment m_Moment;
};
