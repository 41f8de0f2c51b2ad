/*
 * Judges fielders' places by three laws: how many stand outside the circle, how many on each side,
 * and how many behind square on leg. A place is on the leg side when x is above 0. FindFieldFault
 * judges a whole field, while FindMoveFault compares one move with the field as it stands.
 */
#include "match/fielding/FieldLaws.h"

#include "match/ball/Stumps.h"
#include "match/batting/Crease.h"

#include <algorithm>
#include <cmath>

bool GetIsInCircle(Vector3 place)
{
    // Metres around both wickets; the circle also covers the space between them. The field screen draws it wider, at 50 m from the
    // middle, which separates the same places.
    constexpr float Radius = 27.43f;
    // Clamping z gives the nearest point on the line between the wickets, so beyond a wicket this
    // is the distance to that wicket.
    return std::hypot(place.x, place.z - std::clamp(place.z, -StumpsZ, StumpsZ)) <= Radius;
}

bool GetIsBehindSquare(Vector3 place)
{
    return place.x > 0 && place.z > PoppingCrease;
}

PowerPlay GetPowerPlay(int overs, int ballsFaced)
{
    // In 50 overs the last ten are a phase of their own; shorter innings have no middle phase.
    const int over = ballsFaced / 6;
    // Whole overs decide: in 20 overs, 35 balls give over 5 and First, 36 balls give over 6 and
    // Last.
    switch (overs)
    {
    case 1:
    case 2: return PowerPlay::Last;
    case 5: return over < 2 ? PowerPlay::First : PowerPlay::Last;
    case 10: return over < 3 ? PowerPlay::First : PowerPlay::Last;
    case 20: return over < 6 ? PowerPlay::First : PowerPlay::Last;
    case 50: return over < 10 ? PowerPlay::First : over < 40 ? PowerPlay::Middle : PowerPlay::Last;
    default: return PowerPlay::None;
    }
}

int GetMostOutsideCircle(PowerPlay part)
{
    switch (part)
    {
    case PowerPlay::First: return 2;
    case PowerPlay::Middle: return 4;
    case PowerPlay::Last: return 5;
    default: return 9;
    }
}

FieldFault FindFieldFault(std::span<const Vector3> places, int mostOutsideCircle)
{
    const auto isOnLeg = [](Vector3 place) { return place.x > 0; };
    const auto onLeg   = std::ranges::count_if(places, isOnLeg);
    if (std::ranges::count_if(places, std::not_fn(&GetIsInCircle)) > mostOutsideCircle)
        return FieldFault::OutsideCircle;
    // A place with x of exactly 0 counts as off side. Of nine fielders, two to seven may be on
    // leg.
    if (onLeg < LeastOnEachSide || std::ssize(places) - onLeg < LeastOnEachSide)
        return FieldFault::OneSided;
    return std::ranges::count_if(places, &GetIsBehindSquare) > MostBehindSquare ? FieldFault::BehindSquare : FieldFault::None;
}

FieldFault FindMoveFault(std::span<const Vector3> places, std::size_t fielder, Vector3 target, int mostOutsideCircle)
{
    // The counts below still include the fielder at his old place. With two already behind square,
    // a third from elsewhere is refused, but one of those two may move within that area.
    const Vector3 from          = places[fielder];
    const auto    isOnHisSide   = [&](Vector3 place) { return (place.x > 0) == (from.x > 0); };
    const auto    outsideCircle = std::ranges::count_if(places, std::not_fn(&GetIsInCircle));
    if (GetIsBehindSquare(target) && !GetIsBehindSquare(from) &&
        std::ranges::count_if(places, &GetIsBehindSquare) >= MostBehindSquare)
        return FieldFault::BehindSquare;
    if (!isOnHisSide(target) && std::ranges::count_if(places, isOnHisSide) <= LeastOnEachSide)
        return FieldFault::OneSided;
    if (!GetIsInCircle(target) && GetIsInCircle(from) && outsideCircle >= mostOutsideCircle)
        return FieldFault::OutsideCircle;
    return FieldFault::None;
}
