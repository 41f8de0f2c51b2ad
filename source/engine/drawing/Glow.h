#pragma once

#include "engine/drawing/Drawable.h"

// The glare of a lamp, which is strongest when the lamp points at the camera.
class Glow : public Drawable
{
    REFLECTED(Glow);

public:
    Glow();

    void SetSize(float metres) { m_Size = metres; }
    void SetColor(Color color) { m_Color = color; }

    Bounds GetBounds() const override;
    void   Collect(const View& view, DrawList& list) override;

private:
    float m_Size = 60;
    Color m_Color{ 0.62f, 0.74f, 1, 1 };
};
