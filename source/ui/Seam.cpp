/*
 * Draws a row of equal stitch icons whose offset grows with time and whose visible length follows
 * the fill amount.
 */
#include "ui/Seam.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Icons.h"

namespace
{
constexpr float StitchDistance = 0.8f;  // of the height
}

void Seam::SetFillAmount(float amount)
{
    m_FillAmount = Clamp01(amount);
    MarkChanged();
}

Vector2 Seam::Measure(float /*width*/)
{
    return { static_cast<float>(m_Stitches) * m_Size * StitchDistance, m_Size };
}

void Seam::OnFrame()
{
    if (m_Speed == 0)
        return;
    m_Walked += m_Speed * Clock::Get().GetUnscaledFrameSeconds();
    MarkChanged();
}

void Seam::Draw(Canvas2D& canvas, Vector2 size)
{
    const float distance = size.y * StitchDistance;
    // Without a positive distance the loop below would never advance.
    if (distance <= 0)
        return;
    // std::fmod keeps the sign, so leftward movement gives a negative rest, which one more
    // distance brings back into range.
    const float start = std::fmod(m_Walked, distance);
    // At 128 x 20 the distance is 16, and the eighth stitch ends exactly at 128; the half unit
    // keeps rounding from dropping it.
    for (float x = start < 0 ? start + distance : start; x + distance <= size.x * m_FillAmount + 0.5f; x += distance)
        Icons::Get().Draw(canvas, "stitch", { x, 0, size.y, size.y }, m_Color);
}

REFLECT(Seam)
{
    Base<Graphic>();
    FIELD(m_Stitches);
    FIELD(m_Size);
    FIELD(m_Speed);
    FIELD(m_FillAmount);
}
