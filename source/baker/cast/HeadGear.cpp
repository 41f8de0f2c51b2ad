/*
 * Models cap, hat and helmet as part of an ellipsoid above a rim whose height changes with the
 * angle from the nose. The rim is the shared measure: the dome starts there, and peak and brim
 * grow out of it, so a changed rim moves them along. The grille and the straps have their own
 * places in the proportions of the face and must be matched to the shell by hand. Corners are
 * pushed off the head as they are made, and all of them follow the head's bone. Far models use
 * fewer corners and leave out the turned rim, the upright bars and the straps.
 */
#include "baker/cast/BodyShape.h"
#include "baker/cast/Gear.h"

#include <algorithm>
#include <cmath>

namespace
{
// The lower rim of a cap or helmet: a height on the face, for each angle from the nose.
struct RimPoint
{
    float turnDegrees;
    float height;
};
using Rim = std::vector<RimPoint>;

// Both sides share one table, which needs at least two points in rising order from 0 to 180
// degrees. The blend is level at each point, so the rim has no kinks there. For the cap, 30
// degrees lies halfway between 1.752 and 1.742 and gives 1.747.
float GetHeight(const Rim& rim, float turnDegrees)
{
    const float turn = std::abs(turnDegrees);
    std::size_t next = 1;
    while (next + 1 < rim.size() && rim[next].turnDegrees < turn)
        ++next;
    const RimPoint &a = rim[next - 1], &b = rim[next];
    return Lerp(a.height, b.height, SmoothStep(a.turnDegrees, b.turnDegrees, turn));
}

// An ellipsoid cut off at its rim. Turns are in degrees but elevations in radians, and places
// leave in the space of the body, through FromFace.
struct Dome
{
    Vector3 center;  // in the proportions of the face, like the rim
    Vector3 radii;
    Rim     rim;
    float   clearance = 0.009f;  // distance from the skin, which would show through in some poses if it were smaller

    Vector3 GetPlace(float turnDegrees, float height) const
    {
        // Turns the height back into an elevation. The limits keep asin valid: a height above or
        // below the ellipsoid gives its top or bottom point.
        const float elevation = std::asin(std::clamp((height - center.y) / radii.y, -1.0f, 1.0f));
        return GetPlaceAt(turnDegrees, elevation);
    }
    Vector3 GetPlaceAt(float turnDegrees, float elevation) const
    {
        const float   turn = turnDegrees * RadiansPerDegree;
        const Vector3 direction(std::sin(turn) * std::cos(elevation), std::sin(elevation),
                                std::cos(turn) * std::cos(elevation));
        return BodyShape::FromFace(center + radii * direction);
    }
    float GetRimElevation(float turnDegrees) const
    {
        // For the cap, the front gives asin(0.022 / 0.104), about 12 degrees above the centre, and
        // the back the same angle below it.
        return std::asin(std::clamp((GetHeight(rim, turnDegrees) - center.y) / radii.y, -1.0f, 1.0f));
    }
};

// Moves a place outwards by what it lacks in distance, and leaves it alone once it is far enough.
// `away` should have a length of 1. Where it doesn't point straight off the skin, one step gains
// less than it needs, so the step is repeated.
Vector3 KeepOffHead(Vector3 place, Vector3 away, float clearance)
{
    constexpr int Steps = 6;
    for (int step = 0; step < Steps; ++step)
        place += away * std::max(0.0f, clearance - BodyShape::GetHead(place));
    return place;
}

float GetTurn(int column, int columns)
{
    // Column 0 is at the back and the middle column at the nose. The column after the last is the
    // same place again, so the seam of the texture lies behind the head.
    return -180 + 360 * static_cast<float>(column) / static_cast<float>(columns);
}

// The front gets more of the texture, because the badge is there.
std::vector<float> GetTextureColumns(int columns)
{
    constexpr float    FrontFavour = 0.8f;
    std::vector<float> places;
    for (int column = 0; column <= columns; ++column)
    {
        const float turn = GetTurn(column, columns);
        // An exponent below 1 spreads the places near the nose. At 45 degrees this gives 0.665,
        // where even spacing would give 0.625. The list has one entry more than there are columns,
        // because the seam needs both 0 and 1.
        places.push_back(0.5f + std::copysign(0.5f * std::pow(std::abs(turn) / 180, FrontFavour), turn));
    }
    return places;
}

// Returns the lowest ring.
Cage::Ring AddDome(Cage& cage, const Dome& dome, int columns, int rows, Surface surface)
{
    const std::vector<float> across = GetTextureColumns(columns);
    const BoneWeights        head   = OnlyOn(Bone::Head);
    const Vector3            center = BodyShape::FromFace(dome.center);
    const auto               add    = [&](Vector3 place) {
        place = KeepOffHead(place, glm::normalize(place - center), dome.clearance);
        // Dividing by the squared radii gives the direction of an ellipsoid's normal. The plain
        // direction from the centre would be right only for a sphere.
        return cage.AddCorner(place, (place - center) / (dome.radii * dome.radii), head);
    };

    Cage::Ring lowest, previous;
    const auto down = [&](int row) { return static_cast<float>(row) / static_cast<float>(rows); };
    for (int row = 0; row < rows; ++row)
    {
        Cage::Ring ring;
        for (int column = 0; column < columns; ++column)
        {
            const float turn = GetTurn(column, columns);
            // Every column climbs from its own rim height to the top, so the rows follow the curve
            // of the rim below and level out above.
            ring.push_back(add(dome.GetPlaceAt(turn, Lerp(dome.GetRimElevation(turn), Pi / 2, down(row)))));
        }
        if (row == 0)
            lowest = ring;
        else
            cage.Bridge(previous, ring, { surface, down(row - 1), down(row), &across });
        previous = ring;
    }
    // The top is a single corner, because a ring at elevation Pi / 2 would have all its corners in
    // one place.
    cage.Close(previous, add(BodyShape::FromFace(dome.center + Vector3(0, dome.radii.y, 0))),
               { surface, down(rows - 1), 1, &across });
    return lowest;
}

// Adds a narrow band inside the rim, so that the shell seems to have a thickness when seen from
// below. It reads places and normals from the cage and therefore runs after AddDome. The rim's
// corners are added again, to give the band normals that point down without changing the shell's.
void TurnRimIn(Cage& cage, const Cage::Ring& rim, float thickness)
{
    const BoneWeights head = OnlyOn(Bone::Head);
    Cage::Ring        outer, inner;
    for (const int corner : rim)
    {
        const Vector3 place  = cage.corners[static_cast<std::size_t>(corner)].place;
        const Vector3 normal = cage.corners[static_cast<std::size_t>(corner)].normal;
        const Vector3 middle = BodyShape::FromFace({ 0, place.y, -0.01f });
        outer.push_back(cage.AddCorner(place, normal - 2.0f * Up, head));
        // `thickness` is a share of the way to the middle of the head, not a length: with 0.12, a
        // corner 100 mm from the middle moves in by 12 mm. It also rises by 4 mm, into the shell.
        inner.push_back(
            cage.AddCorner(glm::mix(Vector3(middle.x, place.y, middle.z), place, 1 - thickness) + Up * 0.004f, -Up, head));
    }
    cage.Bridge(outer, inner, { Surface::Strap, 0.2f, 0.8f });
}

// `length` and `droop` are in metres and hold for the middle of the peak. The half width is the
// angle from the nose to each corner, and `length` must not be 0, because AddPeak divides by it.
struct Peak
{
    Surface surface;
    float   halfWidthDegrees;
    float   length;
    float   droop;
};

void AddPeak(Cage& cage, const Dome& dome, const Peak& peak, int columns, int rows)
{
    constexpr float Thickness = 0.004f, Clearance = 0.006f, RoundedFront = 0.42f;

    const BoneWeights head   = OnlyOn(Bone::Head);
    const Vector3     center = BodyShape::FromFace(dome.center);
    for (const bool isUnderside : { false, true })
    {
        std::vector<Cage::Ring> sheet;
        for (int row = 0; row <= rows; ++row)
        {
            Cage::Ring  line;
            const float out = static_cast<float>(row) / static_cast<float>(rows);
            for (int column = 0; column <= columns; ++column)
            {
                const float side   = static_cast<float>(column) / static_cast<float>(columns) * 2 - 1;
                const float turn   = side * peak.halfWidthDegrees;
                // The root sits 2 mm above the rim, so it overlaps the dome instead of leaving a
                // slit.
                Vector3     place  = dome.GetPlace(turn, GetHeight(dome.rim, turn) + 0.002f);
                place              = KeepOffHead(place, glm::normalize(Vector3(place.x, 0, place.z - center.z)), Clearance);
                // Rounds the front. At 0.8 of the half width, 0.36 to the power 0.42 leaves 65% of
                // the length, so 78 mm become 51. The limit at 0 keeps rounding errors at the
                // corners from giving pow a negative base.
                const float length = peak.length * std::pow(std::max(0.0f, 1 - side * side), RoundedFront);
                // At its corners the peak has no length, so they stay on the rim.
                const float reach = out * length / peak.length;
                // Droop grows with the square of the reach, so the peak leaves the rim almost
                // level and bends down in front, more so at the sides. In the middle, the cap's
                // front edge ends 4 - 14 = -10 mm from its root and 78 mm ahead.
                place += Vector3(side * 0.006f * reach,
                                 0.004f * reach - peak.droop * reach * reach - side * side * 0.032f * reach, length * out);
                if (isUnderside)
                    place.y -= Thickness;
                line.push_back(cage.AddCorner(place, { side * 0.45f, isUnderside ? -1 : 1, 0.25f }, head));
            }
            sheet.push_back(line);
        }
        cage.AddSheet(sheet, peak.surface);
    }
}

// Sweeps a ring of corners along the path and leaves both ends open. The path needs at least two
// points and no equal neighbours, because a direction of length 0 can't be normalized.
void AddBar(Cage& cage, const std::vector<Vector3>& path, float radius, int sides)
{
    const BoneWeights head = OnlyOn(Bone::Head);
    Cage::Ring        previous;
    for (std::size_t i = 0; i < path.size(); ++i)
    {
        // The ends have only one neighbour, so the point itself stands in for the missing one.
        const Vector3 next   = path[std::min(i + 1, path.size() - 1)];
        const Vector3 before = path[i > 0 ? i - 1 : 0];
        const Vector3 along  = glm::normalize(next - before);
        // A nearly upright bar is parallel to Up and the cross product would vanish, so Forward
        // takes its place. A path that crossed the limit of 0.8 midway would twist the tube.
        const Vector3 side   = glm::normalize(glm::cross(along, std::abs(along.y) > 0.8f ? Forward : Up));
        const Vector3 up     = glm::cross(along, side);
        Cage::Ring    ring;
        for (int j = 0; j < sides; ++j)
        {
            const float   angle = 2 * Pi * static_cast<float>(j) / static_cast<float>(sides);
            const Vector3 spoke = side * std::cos(angle) + up * std::sin(angle);
            ring.push_back(cage.AddCorner(path[i] + spoke * radius, spoke, head));
        }
        if (i > 0)
            cage.Bridge(previous, ring, { Surface::Grille, 0.1f, 0.9f });
        previous = ring;
    }
}

Vector3 GetGrillePlace(float height, float turnDegrees)
{
    const float turn     = turnDegrees * RadiansPerDegree;
    // Full width down to 1.69, then shrinking to 84% at 1.61 and below. The depth shrinks only
    // half as much, to 92%, so the grille keeps its distance in front of the chin.
    const float narrower = 1 - 0.16f * Clamp01((1.69f - height) / 0.08f);  // towards the chin
    return BodyShape::FromFace(
        { std::sin(turn) * 0.104f * narrower, height, -0.010f + std::cos(turn) * 0.142f * (0.5f + 0.5f * narrower) });
}

void AddGrille(Cage& cage, Detail detail)
{
    const bool  isNear = detail == Detail::Near;
    const int   bars = isNear ? 4 : 3, steps = isNear ? 12 : 4;
    const float highest = isNear ? 1.702f : 1.698f, gap = isNear ? 0.0265f : 0.036f;
    // Near bars lie at 1.702, 1.6755, 1.649 and 1.6225, each ending 2 degrees earlier on both
    // sides than the one above. Far models get three thicker bars with wider gaps.
    for (int bar = 0; bar < bars; ++bar)
    {
        const float          halfWidth = 74 - 2 * static_cast<float>(bar);
        std::vector<Vector3> path;
        for (int step = 0; step <= steps; ++step)
            path.push_back(GetGrillePlace(highest - gap * static_cast<float>(bar),
                                          halfWidth * (2 * static_cast<float>(step) / static_cast<float>(steps) - 1)));
        AddBar(cage, path, isNear ? 0.0030f : 0.0042f, isNear ? 5 : 3);
    }
    if (!isNear)
        return;
    // The uprights use the same curved surface as the bars, so they touch them. They run from
    // 1.716 to 1.6195, a little beyond the highest and the lowest bar; a change of `highest` or
    // `gap` must keep them within.
    for (const float turn : { -72.0f, -26.0f, 26.0f, 72.0f })
    {
        constexpr int        Steps = 3;
        std::vector<Vector3> path;
        for (int step = 0; step <= Steps; ++step)
            path.push_back(GetGrillePlace(1.716f - 0.0965f * static_cast<float>(step) / Steps, turn));
        AddBar(cage, path, 0.0028f, 4);
    }
}

// Lays three rings around the rim, once for the top and once 4 mm lower for the underside. With
// the dome's own number of columns, its corners stand at the same angles as the dome's.
void AddHatBrim(Cage& cage, const Dome& dome, int columns)
{
    constexpr int   Rows  = 3;
    constexpr float Width = 0.072f, Thickness = 0.004f, Clearance = 0.006f;

    const BoneWeights head = OnlyOn(Bone::Head);
    for (const bool isUnderside : { false, true })
    {
        Cage::Ring previous;
        for (int row = 0; row < Rows; ++row)
        {
            const float out = static_cast<float>(row) / (Rows - 1);
            Cage::Ring  ring;
            for (int column = 0; column < columns; ++column)
            {
                const float   turn = GetTurn(column, columns);
                const float   side = std::sin(turn * RadiansPerDegree), front = std::cos(turn * RadiansPerDegree);
                const Vector3 outward(side, 0, front);
                Vector3       place = dome.GetPlace(turn, GetHeight(dome.rim, turn) + 0.001f);
                place               = KeepOffHead(place, outward, Clearance) + outward * (Width * out);
                // The sides curl up against the droop. At the outer edge, front and back hang 16
                // mm down but the sides only 4; halfway out, the sides are even 2 mm above the
                // root.
                place.y += 0.012f * out * side * side - 0.016f * out * out - (isUnderside ? Thickness : 0);
                ring.push_back(cage.AddCorner(place, { side * 0.25f, isUnderside ? -1 : 1, front * 0.25f }, head));
            }
            if (row > 0)
                cage.Bridge(
                    previous, ring,
                    { Surface::HatBrim, static_cast<float>(row - 1) / (Rows - 1), static_cast<float>(row) / (Rows - 1) });
            previous = ring;
        }
    }
}

// Far models have few corners, so they are larger, or the skull would show between them.
constexpr float FarClearance = 0.016f;
// Only the helmet adds this, for 30 mm in all, because its rim goes down to 1.648 beside the ears.
// The cap and the hat end higher.
constexpr float EarHeight    = 0.014f;
}

Sculpture Gear::SculptCap(Detail detail)
{
    const bool isNear = detail == Detail::Near;
    // The rim falls by 44 mm from the forehead to the nape, so the cap sits tilted back. Centre
    // and rim are in the same proportions of the face and have to move together.
    Dome       dome{ { 0, 1.730f, -0.006f },
                     { 0.0855f, 0.1040f, 0.1090f },
                     { { 0, 1.7520f }, { 60, 1.7420f }, { 95, 1.7280f }, { 180, 1.7080f } } };
    if (!isNear)
        dome.clearance = FarClearance;

    Cage             cage;
    const Cage::Ring rim = AddDome(cage, dome, isNear ? 24 : 8, isNear ? 6 : 2, Surface::Cap);
    if (isNear)
        TurnRimIn(cage, rim, 0.12f);
    AddPeak(cage, dome, { Surface::CapPeak, 62, 0.078f, 0.014f }, isNear ? 14 : 3, isNear ? 3 : 1);
    return cage.Finish();
}

Sculpture Gear::SculptHat(Detail detail)
{
    const bool isNear  = detail == Detail::Near;
    const int  columns = isNear ? 22 : 8;
    Dome dome{ { 0, 1.728f, -0.005f }, { 0.0880f, 0.0990f, 0.1110f }, { { 0, 1.7460f }, { 90, 1.7380f }, { 180, 1.7280f } } };
    if (!isNear)
        dome.clearance = FarClearance;

    Cage cage;
    AddDome(cage, dome, columns, isNear ? 5 : 2, Surface::Hat);
    // The brim has its own underside, so the hat does without the turned rim of cap and helmet.
    AddHatBrim(cage, dome, columns);
    return cage.Finish();
}

Sculpture Gear::SculptHelmet(Detail detail)
{
    const bool isNear = detail == Detail::Near;
    // Between 60 and 74 degrees the rim drops by 60 mm, which forms the side edge of the opening
    // for the face. Keep the angles in rising order, or GetHeight picks the wrong pair.
    Dome       dome{ { 0, 1.729f, -0.012f },
                     { 0.1010f, 0.1110f, 0.1190f },
                     { { 0, 1.7400f },
                       { 44, 1.7380f },
                       { 60, 1.7200f },
                       { 74, 1.6600f },
                       { 110, 1.6480f },
                       { 150, 1.6620f },
                       { 180, 1.6660f } } };
    if (!isNear)
        dome.clearance = FarClearance + EarHeight;

    Cage             cage;
    const Cage::Ring rim = AddDome(cage, dome, isNear ? 32 : 10, isNear ? 8 : 3, Surface::Helmet);
    if (isNear)
        TurnRimIn(cage, rim, 0.10f);
    // The peak ends at 52 degrees, before the steep drop of the rim from 60 on. A wider one would
    // have its corners pulled down along the opening.
    AddPeak(cage, dome, { Surface::HelmetPeak, 52, 0.052f, 0.010f }, isNear ? 10 : 3, isNear ? 2 : 1);
    AddGrille(cage, detail);
    return cage.Finish();
}

Sculpture Gear::SculptHelmetStraps(Detail detail)
{
    if (detail == Detail::Far)
        return {};

    Cage       cage;
    // Builds a strip from two rows of corners. `side` runs from -1 to 1 along the band and `edge`
    // is 0 or 1 across it; one corner more than there are steps gives both ends a corner.
    const auto addBand = [&](Surface surface, int steps, const auto& getPlace) {
        std::vector<Cage::Ring> sheet;
        for (const float edge : { 0.0f, 1.0f })
            sheet.push_back(cage.AddRing(steps + 1, [&](int step) {
                return getPlace(2 * static_cast<float>(step) / static_cast<float>(steps) - 1, edge);
            }));
        cage.AddSheet(sheet, surface);
    };
    // From ear to ear below the chin
    addBand(Surface::Webbing, 14, [](float side, float edge) {
        // The angle starts straight below the chin and reaches 93 degrees to each side. The strap
        // lies 52 mm ahead at the chin and 12 mm at its ends, and is 13 mm wide.
        const float   angle = side * 1.62f, ahead = Lerp(0.052f, 0.012f, side * side) + 0.013f * edge;
        const Vector3 way(std::sin(angle), -std::cos(angle), 0);
        // Looks for the skin from a point inside the head, so the strap follows the jaw, 5 mm
        // above it.
        return BodyShape::FindSkinFromInside(BodyShape::FromFace({ 0, 1.665f, ahead }), way) + way * 0.005f;
    });
    // The guard of the neck hangs from the back of the shell.
    addBand(Surface::Webbing, 10, [](float side, float edge) {
        const float turn = Pi + side * 1.15f, narrower = Lerp(1.0f, 0.93f, edge);
        // The upper edge at 1.675 is hidden in the shell, whose rim behind is at most 1.666 high.
        // The lower edge is at 1.628 in the middle and rises to 1.640 at the ends.
        return BodyShape::FromFace({ std::sin(turn) * 0.074f * narrower,
                                     Lerp(1.675f, 1.628f + 0.012f * std::pow(side, 4.0f), edge),
                                     -0.012f + std::cos(turn) * 0.092f * narrower });
    });
    // Both bands must be in the cage by now, since they give AddSheet no normals or weights of
    // their own.
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([](Vector3) { return BodyShape::FromFace({ 0, 1.665f, 0.01f }); });
    cage.SkinWith([](Vector3) { return OnlyOn(Bone::Head); });
    return cage.Finish();
}
