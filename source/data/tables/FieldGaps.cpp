#include "data/tables/FieldGaps.h"

#include "core/util/MathUtilities.h"

namespace
{
constexpr float CircleRadius    = 45;
constexpr float InnerHalfWidth  = 15;  // degrees to either side that a fielder covers
constexpr float OuterHalfWidth  = 25;
constexpr float NarrowestInner  = 10;
constexpr float NarrowestOuter  = 20;
constexpr int   MostOutsideLoft = 5;  // with more fielders outside the circle, no lofted shot is safe
}

void FieldGaps::Update(Vector3 striker, Defines::BatsmanHand hand, std::span<const PlacedFielder> fielders)
{
    m_Places.reset();
    m_InnerOnLeft = m_InnerOnRight = 0;
    for (Ring* ring : { &m_Inner, &m_Outer })
    {
        ring->closed.clear();
        ring->fielders = 0;
    }

    for (const PlacedFielder& fielder : fielders)
    {
        if (fielder.type != FielderType::None)
            m_Places.set(static_cast<std::size_t>(fielder.type));

        // Whole degrees, so that two devices always agree on which side of a limit a fielder is.
        float angle = std::trunc(MathUtilities::GetSignedAngleBetweenVectors(striker, fielder.place));
        if (hand == Defines::BatsmanHand::kRightHand)
            angle = -angle;
        if (angle < 0)
            angle += 360;

        if (glm::length(fielder.place) >= CircleRadius)
        {
            Close(m_Outer, angle, OuterHalfWidth);
            continue;
        }
        Close(m_Inner, angle, InnerHalfWidth);
        ++(fielder.place.x <= 0 ? m_InnerOnLeft : m_InnerOnRight);
    }
    FindOpen(m_Inner, NarrowestInner);
    FindOpen(m_Outer, NarrowestOuter);

    // Without fielders outside the circle, all lofted directions are open. Without fielders inside it there is no field yet,
    // and nothing is open.
    if (m_Outer.closed.empty())
        m_Outer.open.push_back({ 0, 360 });
}

bool FieldGaps::GetIsFielderInPlace(FielderType type) const
{
    return type != FielderType::None && m_Places.test(static_cast<std::size_t>(type));
}

std::span<const AngleData> FieldGaps::GetOpenAngles(Defines::ShotType shot) const
{
    return shot == Defines::ShotType::Loft ? m_Outer.open : m_Inner.open;
}

bool FieldGaps::GetIsWorthAiming(Defines::ShotType shot) const
{
    if (shot == Defines::ShotType::Loft)
        return m_Outer.fielders <= MostOutsideLoft;

    constexpr int Crowd = 5;
    return m_Outer.fielders >= 3 || (m_Outer.fielders == 2 && (m_InnerOnLeft >= Crowd || m_InnerOnRight >= Crowd));
}

// An angle that passes 0 is also closed on the other side.
void FieldGaps::Close(Ring& ring, float angle, float halfWidth)
{
    ++ring.fielders;
    const float from = angle - halfWidth, to = angle + halfWidth;
    if (from < 0)
        ring.closed.push_back({ from + 360, 360 });
    if (to > 360)
        ring.closed.push_back({ 0, to - 360 });
    ring.closed.push_back({ std::max(from, 0.0f), std::min(to, 360.0f) });
}

void FieldGaps::Merge(std::vector<AngleData>& closed)
{
    std::ranges::sort(closed, {}, &AngleData::minAngle);
    std::size_t last = 0;
    for (const AngleData& band : closed)
    {
        if (band.minAngle <= closed[last].maxAngle)
            closed[last].maxAngle = std::max(closed[last].maxAngle, band.maxAngle);
        else
            closed[++last] = band;
    }
    closed.resize(std::min(closed.size(), last + 1));
}

void FieldGaps::FindOpen(Ring& ring, float narrowest)
{
    Merge(ring.closed);
    ring.open.clear();
    if (ring.closed.empty())
        return;

    const auto add = [&](float from, float to) {
        if (to - from > narrowest)
            ring.open.push_back({ from, to });
    };
    for (std::size_t i = 0; i + 1 < ring.closed.size(); ++i)
        add(ring.closed[i].maxAngle, ring.closed[i + 1].minAngle);
    add(ring.closed.back().maxAngle, 360);
    add(0, ring.closed.front().minAngle);
}
