#include "ui/widgets/Chart.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "ui/Strokes.h"

REFLECT(Chart)
{
    Base<Graphic>();
    FIELD(m_Label);
    FIELD(m_MarkerColor);
    FIELD(m_GrowSeconds);
}

namespace
{
constexpr int   MostLabelsAlong = 12;
constexpr int   MostLabelsUp    = 6;
constexpr float AxisLabelGap    = 14;
constexpr float ChartLineWidth  = 7;
constexpr float MarkerRadius    = 11;
constexpr float HeadRoom        = 1.15f;  // above the highest point, for its markers

// The smallest of 1, 2, 5, 10, 20 ... with which the range needs no more than `mostSteps` steps.
int FindRoundStep(float range, int mostSteps)
{
    for (int power = 1;; power *= 10)
        for (const int digit : { 1, 2, 5 })
            if (static_cast<float>(digit * power * mostSteps) >= range)
                return digit * power;
}

void AddLevelLine(Canvas2D& canvas, float y, float width, float thickness, float alpha)
{
    CanvasShape line{ .place = { 0, y - thickness / 2, width, thickness } };
    line.SetFill({ 1, 1, 1, alpha });
    canvas.AddShape(line);
}

// Fills the area below a line with its colour, fading out towards the axis.
void AddShadeBelow(Canvas2D& canvas, std::span<const StrokePoint> line, float height, Color color)
{
    constexpr float TopAlpha = 0.16f;

    std::vector<CanvasVertex>  vertices;
    std::vector<std::uint16_t> indices;
    for (const StrokePoint& point : line)
    {
        const std::size_t here = vertices.size();
        color.alpha            = TopAlpha * (1 - point.place.y / height);
        vertices.push_back({ .place = point.place, .color = color });
        color.alpha = 0;
        vertices.push_back({ .place = { point.place.x, height }, .color = color });
        if (here > 0)
            for (const std::size_t index : { here - 2, here - 1, here, here - 1, here + 1, here })
                indices.push_back(static_cast<std::uint16_t>(index));
    }
    if (!indices.empty())
        canvas.AddTriangles(vertices, indices);
}
}

void Chart::Show(Kind kind, std::vector<ChartSeries> series, int mostX, int leastY)
{
    m_Kind   = kind;
    m_Series = std::move(series);
    m_MostX  = std::max(mostX, 1);
    m_Grown  = 0;

    auto highest = static_cast<float>(std::max(leastY, 1));
    for (const ChartSeries& one : m_Series)
        for (const ChartPoint& point : one.points)
            highest = std::max(highest, point.y * HeadRoom);
    m_StepY = FindRoundStep(highest, MostLabelsUp);
    m_MostY = m_StepY * static_cast<int>(std::ceil(highest / static_cast<float>(m_StepY)));

    for (const Handle<GameObject>& label : std::exchange(m_Labels, {}))
        if (label)
            label.Get()->Destroy();
    for (int y = 0; y <= m_MostY; y += m_StepY)
        AddLabel(y, { 0, ToParts(0, static_cast<float>(y)).y }, { 1, 0.5f }, { -AxisLabelGap, 0 });
    const int stepX = FindRoundStep(static_cast<float>(m_MostX), MostLabelsAlong);
    for (int x = stepX; x <= m_MostX; x += stepX)
        AddLabel(x, { ToParts(static_cast<float>(x), 0).x, 0 }, { 0.5f, 1 }, { 0, -AxisLabelGap / 2 });
    MarkChanged();
}

void Chart::AddLabel(int number, Vector2 parts, Vector2 pivot, Vector2 offset)
{
    if (!m_Label)
        return;
    GameObject& label = m_Label.Get()->GetGameObject().Clone(&GetGameObject());
    label.SetActive(true);
    label.Get<Text>()->SetPlainText(std::to_string(number));
    UiRect& rect = UiRect::Of(label);
    rect.SetAnchors(parts, parts);
    rect.SetPivot(pivot);
    rect.SetPosition(offset);
    m_Labels.emplace_back(&label);
}

void Chart::OnFrame()
{
    if (m_Grown >= 1)
        return;
    m_Grown = std::min(1.f, m_Grown + Clock::Get().GetUnscaledFrameSeconds() / m_GrowSeconds);
    MarkChanged();
}

Vector2 Chart::ToParts(float x, float y) const
{
    return { (m_Kind == Kind::Bars ? x - 0.5f : x) / static_cast<float>(m_MostX), y / static_cast<float>(m_MostY) };
}

Vector2 Chart::ToPlace(float x, float y, Vector2 size) const
{
    const Vector2 parts = ToParts(x, y);
    return { parts.x * size.x, (1 - parts.y) * size.y };
}

void Chart::Draw(Canvas2D& canvas, Vector2 size)
{
    for (int y = m_StepY; y <= m_MostY; y += m_StepY)
        AddLevelLine(canvas, ToPlace(0, static_cast<float>(y), size).y, size.x, 2, 0.09f);
    AddLevelLine(canvas, size.y, size.x, 3, 0.4f);

    if (m_Kind == Kind::Bars)
        return DrawBars(canvas, size);
    for (const ChartSeries& series : m_Series)
        DrawLine(canvas, size, series);
}

// The bars grow one after another, from the left.
void Chart::DrawBars(Canvas2D& canvas, Vector2 size) const
{
    constexpr float Filled = 0.8f, WidestBar = 110, RisingShare = 1.0f / 3;

    const auto  count = static_cast<float>(m_Series.size());
    const float room  = std::min(size.x / static_cast<float>(m_MostX) * Filled / count, WidestBar);
    const float width = room * 0.92f;
    for (std::size_t i = 0; i < m_Series.size(); ++i)
        for (const ChartPoint& point : m_Series[i].points)
        {
            const float start = (1 - RisingShare) * (point.x - 1) / static_cast<float>(m_MostX);
            const float risen = glm::smoothstep(start, start + RisingShare, m_Grown);
            if (risen <= 0)
                continue;
            const Vector2 top =
                ToPlace(point.x, point.y * risen, size) + Vector2(room * (static_cast<float>(i) - (count - 1) / 2), 0);
            if (point.y > 0)
            {
                const float corner = std::min({ width / 3, size.y - top.y, 14.f });
                CanvasShape bar{ .place = { top.x - width / 2, top.y, width, size.y - top.y },
                                 .radii = { corner, corner / 3, 0, 0 } };
                bar.SetVerticalFill(Lerp(m_Series[i].color, Color{}, 0.3f), m_Series[i].color);
                canvas.AddShape(bar);
            }
            const float radius = std::clamp(room / 2, 7.f, MarkerRadius);
            DrawMarkers(canvas, top - Vector2(0, radius + 4), risen < 1 ? 0 : point.markers, radius);
        }
}

// The line grows from the left.
void Chart::DrawLine(Canvas2D& canvas, Vector2 size, const ChartSeries& series) const
{
    if (series.points.empty())
        return;
    const float              reach = glm::smoothstep(0.f, 1.f, m_Grown) * series.points.back().x;
    std::vector<StrokePoint> line;
    const ChartPoint*        before = nullptr;
    for (const ChartPoint& point : series.points)
    {
        const float part = before && point.x > reach ? (reach - before->x) / (point.x - before->x) : 1;
        const float y    = before ? Lerp(before->y, point.y, part) : point.y;
        line.push_back({ ToPlace(std::min(point.x, reach), y, size), ChartLineWidth });
        if (point.x > reach)
            break;
        before = &point;
    }
    AddShadeBelow(canvas, line, size.y, series.color);
    AddStroke(canvas, line, series.color);
    AddDot(canvas, line.back().place, ChartLineWidth * 1.3f, series.color);
    for (const ChartPoint& point : series.points)
        if (point.x <= reach)
            DrawMarkers(canvas, ToPlace(point.x, point.y, size), point.markers, MarkerRadius);
}

void Chart::DrawMarkers(Canvas2D& canvas, Vector2 lowest, int count, float radius) const
{
    for (int i = 0; i < count; ++i)
        AddDot(canvas, lowest - Vector2(0, static_cast<float>(i) * (2 * radius + 2)), radius, m_MarkerColor, 2, Color{});
}
