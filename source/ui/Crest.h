#pragma once

#include "engine/ui/Graphic.h"

#include <string>

// A team's crest: a shield in two colours, with any icon as its sign.
class Crest final : public Graphic
{
public:
    void Set(const Color& first, const Color& second, std::string_view sign);

    Vector2 Measure(float width) override;

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(Crest);

    Color       m_First{ 0.055f, 0.494f, 0.525f, 1 };
    Color       m_Second{ 0.949f, 0.714f, 0.196f, 1 };
    std::string m_Sign = "flame";
};
