#include "online/match/turns/TurnRing.h"

#include "engine/reflection/Reflect.h"
#include "ui/Strokes.h"

#include <algorithm>
#include <cmath>

REFLECT(TurnRing)
{
    Base<Graphic>();
    FIELD(m_Part);
    FIELD(m_Thickness);
    FIELD(m_TrackColor);
}

namespace
{
void AddArc(Canvas2D& canvas, Vector2 size, float from, float width, Color color)
{
    constexpr int PointsInCircle = 48;

    const float              radius = (std::min(size.x, size.y) - width) / 2;
    const int                count  = std::max(static_cast<int>((1 - from) * PointsInCircle), 1);
    std::vector<StrokePoint> points;
    for (int i = 0; i <= count; ++i)
    {
        const float turn = (from + (1 - from) * static_cast<float>(i) / static_cast<float>(count)) * 2 * Pi;
        points.push_back({ size / 2.0f + Vector2(std::sin(turn), -std::cos(turn)) * radius, width });
    }
    AddStroke(canvas, points, color);
}
}

void TurnRing::SetPart(float part)
{
    if (std::exchange(m_Part, part) != part)
        MarkChanged();
}

void TurnRing::Draw(Canvas2D& canvas, Vector2 size)
{
    AddArc(canvas, size, 0, m_Thickness, m_TrackColor);
    if (m_Part > 0)
        AddArc(canvas, size, 1 - m_Part, m_Thickness, m_Color);
}
