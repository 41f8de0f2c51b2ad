/*
 * Draws the whole picture anew from a style and a moment and keeps no animation state of its own,
 * so the same moment gives the same picture. Show stores both and requests a redraw. Draw then
 * lays the bands first and the rays, sparks and shine over them, since later shapes cover earlier
 * ones.
 */
#include "presentation/transitions/TransitionWipe.h"

#include "engine/Random.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Ease.h"
#include "engine/ui/Look.h"
#include "ui/Strokes.h"

REFLECT(TransitionWipe)
{
    Base<Graphic>();
}

namespace
{
Color WithAlpha(Color color, float alpha)
{
    color.alpha = alpha;
    return color;
}

Vector2 GetDirection(float radians)
{
    return { std::cos(radians), std::sin(radians) };
}

// `area` is the band before it is slanted; the slant keeps the middle of the screen in place.
void AddLeaningBand(Canvas2D& canvas, Vector2 size, const Rectangle& area, Color left, Color right)
{
    const auto corner = [&](float x, float y, Color color) {
        // The shift depends on the height on the screen, not within the band, so the slanted ends
        // of bands in neighbouring rows lie on parallel lines. At half the height it is 0.
        return CanvasVertex{ .place = { x + (size.y / 2 - y) * std::tan(glm::radians(LeanDegrees)), y }, .color = color };
    };
    const float             end = area.x + area.width, foot = area.y + area.height;
    const CanvasVertex      corners[] = { corner(area.x, area.y, left), corner(end, area.y, right), corner(area.x, foot, left),
                                          corner(end, foot, right) };
    constexpr std::uint16_t Triangles[] = { 0, 1, 2, 2, 1, 3 };
    // A band that hasn't started, or has left completely, has both edges in the same place and
    // needs no triangles.
    if (area.width > 0)
        canvas.AddTriangles(corners, Triangles);
}
}

void TransitionWipe::Show(const Style& style, const Moment& moment)
{
    m_Style  = style;
    m_Moment = moment;
    MarkChanged();
}

void TransitionWipe::Draw(Canvas2D& canvas, Vector2 size)
{
    DrawBands(canvas, size);
    // The effects fade in during the first 0.1 s after the screen is covered and are gone when
    // `left` reaches 0.2, early in the leaving.
    const float alpha = Clamp01(m_Moment.seconds * 10) * Clamp01(1 - m_Moment.left * 5);
    if (alpha <= 0)
        return;
    DrawRays(canvas, size, alpha);
    if (m_Style.hasSparks)
        DrawSparks(canvas, size, alpha);
    if (m_Style.hasShine)
        DrawShine(canvas, size, alpha);
}

void TransitionWipe::DrawBands(Canvas2D& canvas, Vector2 size) const
{
    // One row for each entry. No delay may exceed LongestDelay, or its band would not arrive by
    // the time `part` is 1.
    constexpr std::array Delays{ 0.3f, 0.12f, 0.22f, 0.0f, 0.16f, 0.06f, 0.26f };  // when each band starts
    constexpr float      LongestDelay = 0.3f, TipWidth = 220, Margin = 400;

    const float height = size.y / Delays.size();
    for (std::size_t row = 0; row < Delays.size(); ++row)
    {
        const auto getEdge = [&](float part) {
            // Each band moves for 0.7 of the sweep. The one with delay 0 arrives at `part` = 0.7,
            // the one with 0.3 at exactly 1. Margin puts both ends of the way outside the screen.
            return Lerp(-Margin, size.x + Margin, Apply(Ease::InOutQuad, Clamp01((part - Delays[row]) / (1 - LongestDelay))));
        };
        // The front edge follows `entered` and the rear edge follows `left` on the same path, so
        // the bands leave in the order in which they came.
        const float from = getEdge(m_Moment.left), to = getEdge(m_Moment.entered);
        const float top  = height * static_cast<float>(row);
        // The factor is 0 in the middle row and 6/7 in the outer ones, which are therefore nearly
        // in the shade colour.
        const Color fill = Lerp(m_Style.fill, m_Style.shade, std::abs(2 * (top + height / 2) / size.y - 1));
        // The accent band is drawn first and is 220 longer at each end, so only its tips show
        // beside the fill.
        AddLeaningBand(canvas, size, { from - TipWidth, top, to - from + 2 * TipWidth, height }, m_Style.accent,
                       m_Style.accent);
        AddLeaningBand(canvas, size, { from, top, to - from, height }, fill, fill);
    }
}

void TransitionWipe::DrawRays(Canvas2D& canvas, Vector2 size, float alpha) const
{
    constexpr int   Rays             = 14;
    constexpr float RadiansPerSecond = 0.35f, Brightness = 0.42f;

    const Vector2 center = size / 2.f;
    const Color   bright = WithAlpha(m_Style.accent, Brightness * alpha), clear = WithAlpha(m_Style.accent, 0);
    for (int ray = 0; ray < Rays; ++ray)
    {
        // The 14 rays are spread evenly and turn slowly together.
        const float             angle      = FullTurn * static_cast<float>(ray) / Rays + m_Moment.seconds * RadiansPerSecond;
        const CanvasVertex      corners[]  = { { .place = center, .color = bright },
                                               { .place = center + GetDirection(angle) * size.y, .color = clear },
                                               { .place = center + GetDirection(angle + Pi / Rays) * size.y, .color = clear } };
        constexpr std::uint16_t Triangle[] = { 0, 1, 2 };
        canvas.AddTriangles(corners, Triangle);
    }
}

void TransitionWipe::DrawSparks(Canvas2D& canvas, Vector2 size, float alpha) const
{
    constexpr int   Sparks       = 70;
    constexpr float BurstSeconds = 1.3f, Tail = 0.82f;

    const Vector2 center = size / 2.f;
    const float   part   = Clamp01(m_Moment.seconds / BurstSeconds);
    const float   flown  = Apply(Ease::OutCubic, part);
    // Falls slowly at first: halfway through the burst it is still 0.75 of alpha, and after 1.3 s
    // it is 0.
    const float   fade   = alpha * (1 - part * part);

    // The fixed seed gives each spark the same direction, reach and width in every frame. This
    // depends on the order of the Float calls: one more or one fewer would change all sparks after
    // it.
    Random scatter(1);  // the same in every frame
    for (int spark = 0; spark < Sparks; ++spark)
    {
        const Vector2     way    = GetDirection(scatter.Float(0, FullTurn));
        // Sparks end between 0.25 and 0.6 of the width from the centre, so some fly off the
        // screen.
        const float       reach  = scatter.Float(0.25f, 0.6f) * size.x * flown;
        const StrokePoint line[] = { { center + way * (reach * Tail), 1 }, { center + way * reach, scatter.Float(5, 14) } };
        AddStroke(canvas, line, WithAlpha(spark % 3 == 0 ? Color{} : m_Style.accent, fade));
    }
    AddDot(canvas, center, size.y * flown, WithAlpha(m_Style.accent, 0), 26 * (1 - part), WithAlpha({}, fade * (1 - flown)));
}

void TransitionWipe::DrawShine(Canvas2D& canvas, Vector2 size, float alpha) const
{
    constexpr float SweepSeconds = 0.8f, HalfWidth = 240;

    // On a width of 1920, the middle of the shine goes from -480 to 2400 in 0.8 s.
    const float x      = Lerp(-2 * HalfWidth, size.x + 2 * HalfWidth, m_Moment.seconds / SweepSeconds);
    const Color bright = WithAlpha({}, 0.4f * alpha), clear = WithAlpha({}, 0);
    // Two halves meet at x, where both are bright, and fade to clear on their outer sides.
    AddLeaningBand(canvas, size, { x - HalfWidth, 0, HalfWidth, size.y }, clear, bright);
    AddLeaningBand(canvas, size, { x, 0, HalfWidth, size.y }, bright, clear);
}
