#include "economy/gifts/WheelFace.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "ui/Strokes.h"

#include <numeric>

REFLECT(WheelFace)
{
    Base<Graphic>();
    FIELD(m_EvenColor);
    FIELD(m_OddColor);
    FIELD(m_RimColor);
}

void WheelFace::Draw(Canvas2D& canvas, Vector2 size)
{
    constexpr int   StepsOfAWedge = 12;
    constexpr float RimWidth = 18, SpokeWidth = 4, StudRadius = 6;

    const Vector2 middle = size / 2.0f;
    const auto    toRim  = [&](float wedges, float inset) {
        const float angle = (wedges - 0.5f) * 2 * Pi / Wedges;
        return middle + Vector2(std::sin(angle), -std::cos(angle)) * (middle.x - inset);
    };

    std::vector<CanvasVertex> vertices;
    std::vector<StrokePoint>  rim;
    for (int step = 0; step <= Wedges * StepsOfAWedge; ++step)
    {
        const Color color = step / StepsOfAWedge % 2 == 0 ? m_EvenColor : m_OddColor;
        rim.push_back({ toRim(static_cast<float>(step) / StepsOfAWedge, RimWidth / 2), RimWidth });
        for (const Vector2 place :
             { middle, rim.back().place, toRim(static_cast<float>(step + 1) / StepsOfAWedge, RimWidth / 2) })
            vertices.push_back({ .place = place, .color = color });
    }
    std::vector<std::uint16_t> indices(vertices.size());
    std::iota(indices.begin(), indices.end(), std::uint16_t{ 0 });
    canvas.AddTriangles(vertices, indices);
    AddStroke(canvas, rim, m_RimColor);

    for (int wedge = 0; wedge < Wedges; ++wedge)
    {
        const Vector2 end = toRim(static_cast<float>(wedge), RimWidth / 2);
        AddStroke(canvas, std::array{ StrokePoint{ middle, SpokeWidth }, StrokePoint{ end, SpokeWidth } }, m_RimColor);
        AddDot(canvas, end, StudRadius, m_OddColor);
    }
}
