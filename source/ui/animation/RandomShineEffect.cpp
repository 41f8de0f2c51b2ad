/*
 * A routine drives a progress value across the control and asks for a redraw at each step, and the
 * drawing code turns that value into a slanted band of light. The two share only m_Part. Since
 * drawing stops at both ends of its range, nothing is painted during the waits. All times run on
 * unscaled seconds.
 */
#include "ui/animation/RandomShineEffect.h"

#include "engine/Random.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Look.h"

REFLECT(RandomShineEffect)
{
    Base<Graphic>();
    FIELD(m_Seconds);
    FIELD(m_FirstWait);
    FIELD(m_ShortestWait);
    FIELD(m_LongestWait);
}

namespace
{
constexpr float BandWidth  = 110;
constexpr float SliceWidth = 30;  // wider than the round corners of most controls
constexpr float Brightness = 0.5f;
}

void RandomShineEffect::OnEnable()
{
    Graphic::OnEnable();
    SetTakesHits(false);
    StartRoutine(Shine());
}

Routine RandomShineEffect::Shine()
{
    // m_Part may still hold a value from an earlier pass, which would show a band standing still
    // during the first wait.
    m_Part = 0;
    co_await RealSeconds(m_FirstWait);
    while (true)
    {
        // At 60 frames per second and m_Seconds = 2, a step is 1/120, so a pass takes about 120
        // frames.
        for (m_Part = 0; m_Part < 1; m_Part += Clock::Get().GetUnscaledFrameSeconds() / m_Seconds)
        {
            MarkChanged();
            co_await NextPass();
        }
        // The sum may end slightly above 1. The redraw after this removes the last trace of the
        // band.
        m_Part = 1;
        MarkChanged();
        if (m_LongestWait <= 0)
            co_return;
        co_await RealSeconds(Random::Other().Float(m_ShortestWait, m_LongestWait));
    }
}

// Drawn in vertical slices with slanted colours, so that the round corners of the control can cut the first and the last.
void RandomShineEffect::Draw(Canvas2D& canvas, Vector2 size)
{
    if (m_Part <= 0 || m_Part >= 1)
        return;
    const float lean     = std::tan(LeanDegrees * RadiansPerDegree);
    // The band starts and ends fully outside. Without height, a width of 300 gives a way of 520,
    // and the middle runs from -110 to 410.
    const float way      = size.x + size.y * lean + 2 * BandWidth;
    const float middle   = m_Part * way - BandWidth;  // on the lower edge
    const auto  getLight = [&](float x, float y) {
        Color light = m_Color;
        // The light falls off evenly to both sides: half the alpha of m_Color in the middle, a
        // quarter at 55 units, none from 110 on.
        light.alpha *= Brightness * Clamp01(1 - std::abs(x - (size.y - y) * lean - middle) / BandWidth);
        return light;
    };

    const GameObject*          parent  = GetGameObject().GetParent();
    const Image*               face    = parent ? parent->Get<Image>() : nullptr;
    const std::array<float, 4> corners = face ? face->GetCorners() : std::array<float, 4>{};
    // Rounding down keeps slices at least 30 wide: 100 gives 3 slices of 33.3. A narrower control
    // gets one slice.
    const int                  count   = std::max(static_cast<int>(size.x / SliceWidth), 1);
    const float                width   = size.x / static_cast<float>(count);
    for (int i = 0; i < count; ++i)
    {
        const float left  = static_cast<float>(i) * width;
        const float right = left + width;
        CanvasShape slice{ .place   = { left, 0, width, size.y },
                           .corners = { getLight(left, 0), getLight(right, 0), getLight(right, size.y),
                                        getLight(left, size.y) } };
        if (i == 0)
            slice.radii = { corners[0], 0, 0, corners[3] };
        // A single slice is first and last at once, so the left radii set above are kept.
        if (i == count - 1)
            slice.radii = { slice.radii[0], corners[1], corners[2], slice.radii[3] };
        canvas.AddShape(slice);
    }
}
