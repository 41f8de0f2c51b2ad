/*
 * Shapes the bat, ball, stump and bail as meshes, from formulas and short tables of rings. Each
 * public function makes a Cage, lays rows of corners along the shape, joins each to the one before
 * and returns the result of Finish. The loops therefore carry the previous ring and its place in
 * the texture along; the first ring has no partner to join. Detail picks a fine or a coarse set of
 * rings, except for the bail, which has one form. Lengths are in metres, as the stump's 0.711 for
 * 28 inches shows.
 */
#include "baker/cast/Gear.h"

#include <algorithm>
#include <cmath>

namespace
{
// These things don't bend, so their corners share one set of weights, all on a single bone. It is
// made at the first call and then reused.
const BoneWeights& GetWhole()
{
    static const BoneWeights weights = OnlyOn(Bone::MainRoot);
    return weights;
}

// A slice across the blade: its half width, how thick the edges are and how far the spine stands out behind.
struct BladeSlice
{
    float height, halfWidth, edge, spine;
};

// Slices run from the top down, eleven for near and four for far. AddBlade takes the last one as
// the toe, so the lowest must stay at the end.
const std::vector<BladeSlice>& GetBlade(Detail detail)
{
    static const std::vector<BladeSlice> near{
        { -0.270f, 0.0170f, 0.022f, 0.028f }, { -0.292f, 0.0240f, 0.023f, 0.030f }, { -0.312f, 0.0410f, 0.022f, 0.032f },
        { -0.335f, 0.0515f, 0.021f, 0.034f }, { -0.420f, 0.0535f, 0.022f, 0.037f }, { -0.520f, 0.0540f, 0.026f, 0.044f },
        { -0.620f, 0.0540f, 0.031f, 0.054f }, { -0.700f, 0.0540f, 0.032f, 0.056f }, { -0.780f, 0.0540f, 0.028f, 0.044f },
        { -0.835f, 0.0535f, 0.022f, 0.030f }, { -0.853f, 0.0500f, 0.018f, 0.024f },
    };
    static const std::vector<BladeSlice> far{
        { -0.285f, 0.020f, 0.024f, 0.030f },
        { -0.350f, 0.052f, 0.022f, 0.036f },
        { -0.680f, 0.054f, 0.030f, 0.054f },
        { -0.860f, 0.052f, 0.020f, 0.026f },
    };
    return detail == Detail::Near ? near : far;
}

constexpr float BladeTop = -0.27f, BladeLength = 0.59f;
constexpr float FacePlane = 0.019f;  // the face lies in front of the handle's middle

// One of the four sides of the blade, painted on its own strip of the texture.
void AddBladeSide(Cage& cage, Detail detail, int columns, Vector2 strip,
                  const std::function<Vector3(const BladeSlice&, float across)>& placeAt)
{
    Cage::Ring previous;
    float      from = 0;
    for (const BladeSlice& slice : GetBlade(detail))
    {
        const Cage::Ring line = cage.AddRing(
            columns + 1, [&](int i) { return placeAt(slice, static_cast<float>(i) / static_cast<float>(columns)); });
        // The texture follows the real height, not the slice's index, so uneven gaps don't stretch
        // it: a slice at -0.565 lies at 0.295 / 0.59 = 0.5.
        const float to = (BladeTop - slice.height) / BladeLength;
        for (std::size_t i = 0; !previous.empty() && i + 1 < line.size(); ++i)
        {
            const float left  = Lerp(strip.x, strip.y, static_cast<float>(i) / static_cast<float>(columns));
            const float right = Lerp(strip.x, strip.y, static_cast<float>(i + 1) / static_cast<float>(columns));
            cage.AddQuad({ previous[i], previous[i + 1], line[i + 1], line[i] },
                         { Vector2(left, from), Vector2(right, from), Vector2(right, to), Vector2(left, to) }, Surface::Blade);
        }
        previous = line;
        from     = to;
    }
}

// The four sides go round the blade in one direction: face, edge at +x, back, edge at -x. Each
// starts where the one before stopped, and their strips together fill the texture's width from 0
// to 1.
void AddBlade(Cage& cage, Detail detail)
{
    const bool isNear = detail == Detail::Near;
    AddBladeSide(cage, detail, isNear ? 4 : 1, { 0, 0.42f }, [](const BladeSlice& slice, float across) {
        const float side = 2 * across - 1;
        // The face bulges by 2.5 mm in the middle and meets the edges at FacePlane. With a single
        // column only its two borders are sampled, so the far face is flat.
        return Vector3(side * slice.halfWidth, slice.height, FacePlane + 0.0025f * (1 - side * side));
    });
    AddBladeSide(cage, detail, 1, { 0.42f, 0.5f }, [](const BladeSlice& slice, float across) {
        return Vector3(slice.halfWidth, slice.height, FacePlane - slice.edge * across);
    });
    AddBladeSide(cage, detail, isNear ? 6 : 2, { 0.5f, 0.92f }, [](const BladeSlice& slice, float across) {
        const float side  = 1 - 2 * across;
        // The swell is zero at the borders and spine - edge in the middle, so the depth of the
        // back goes from edge to spine. The spine is thus measured from the face.
        const float swell = (slice.spine - slice.edge) * std::pow(1 - std::abs(side), 1.25f);
        return Vector3(side * slice.halfWidth, slice.height, FacePlane - slice.edge - swell);
    });
    AddBladeSide(cage, detail, 1, { 0.92f, 1 }, [](const BladeSlice& slice, float across) {
        return Vector3(-slice.halfWidth, slice.height, FacePlane - slice.edge * (1 - across));
    });

    const BladeSlice& toe    = GetBlade(detail).back();
    const auto        corner = [&](float side, float depth) {
        return cage.AddCorner(Vector3(side * toe.halfWidth, toe.height, FacePlane - depth));
    };
    cage.AddQuad({ corner(-1, 0), corner(1, 0), corner(1, toe.edge), corner(-1, toe.edge) },
                 { Vector2(0.1f, 1), Vector2(0.2f, 1), Vector2(0.2f, 1), Vector2(0.1f, 1) }, Surface::Blade);
    cage.ComputeNormals();
    // The point given for a place lies inside the blade at the same height, but not below -0.84.
    // The near toe at -0.853 is lower than that, so away from the point also means downwards
    // there.
    cage.TurnNormalsAwayFrom([](Vector3 place) { return Vector3(0, std::clamp(place.y, -0.84f, -0.3f), 0.004f); });
    cage.SkinWith([](Vector3) { return GetWhole(); });
}

void AddHandle(Cage& cage, Detail detail)
{
    struct Ring
    {
        float height, radius;
    };
    // The handle reaches down to -0.30, past the blade's top at -0.27. The two overlap, so the
    // handle's lower end gets no lid.
    constexpr float         Length = 0.30f;
    const std::vector<Ring> rings  = detail == Detail::Near
                                         ? std::vector<Ring>{ { 0.002f, 0.013f },  { 0, 0.0195f },      { -0.012f, 0.0195f },
                                                              { -0.02f, 0.0165f }, { -0.15f, 0.0165f }, { -Length, 0.0165f } }
                                         : std::vector<Ring>{ { 0, 0.0165f }, { -Length, 0.0165f } };
    const int               sides  = detail == Detail::Near ? 10 : 5;

    Cage::Ring previous;
    float      from = 0;
    for (const Ring& row : rings)
    {
        Cage::Ring ring;
        for (int i = 0; i < sides; ++i)
        {
            const float   angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(sides);
            const Vector3 spoke(std::cos(angle) * 0.94f, 0, std::sin(angle));  // a little oval, for a sure grip
            ring.push_back(cage.AddCorner(spoke * row.radius + Up * row.height, spoke, GetWhole()));
        }
        // The topmost near ring lies above zero and would get a negative place in the texture, so
        // it is held at 0. The ring at -0.15 gets 0.5.
        const float to = std::max(0.0f, -row.height / Length);
        if (previous.empty())
            cage.Close(ring, cage.AddCorner(Up * 0.003f, Up, GetWhole()), { Surface::Handle, 0.02f, 0.01f });
        else
            cage.Bridge(previous, ring, { Surface::Handle, from, to });
        previous = ring;
        from     = to;
    }
}

struct RodRing
{
    float along, radius;
};

// A round piece of wood between two places.
void AddRod(Cage& cage, Vector3 from, Vector3 to, const std::vector<RodRing>& rings, int sides)
{
    // The two places must differ, because their distance is a divisor in the next step.
    const float   length = glm::distance(from, to);
    const Vector3 along  = (to - from) / length;
    // The cross product of parallel vectors is zero and can't be normalized. An upright stump
    // therefore takes Forward as its helper, a lying bail Up.
    const Vector3 side   = glm::normalize(glm::cross(along, std::abs(along.y) > 0.8f ? Forward : Up));
    const Vector3 up     = glm::cross(along, side);

    Cage::Ring previous;
    float      before = 0;
    for (const RodRing& row : rings)
    {
        Cage::Ring ring;
        for (int i = 0; i < sides; ++i)
        {
            const float   angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(sides);
            const Vector3 spoke = side * std::cos(angle) + up * std::sin(angle);
            ring.push_back(cage.AddCorner(from + along * (length * row.along) + spoke * row.radius, spoke, GetWhole()));
        }
        if (!previous.empty())
            cage.Bridge(previous, ring, { Surface::Stump, before, row.along });
        previous = ring;
        before   = row.along;
    }
    // Only the end at `to` is closed. If the last ring stops short of it, the lid is a low cone:
    // the near stump's ring at 0.99 leaves about 7 mm.
    cage.Close(previous, cage.AddCorner(to, along, GetWhole()), { Surface::Stump, 0.98f, 1 });
}
}

Sculpture Gear::SculptBat(Detail detail)
{
    Cage cage;
    // The blade goes first: its calls for normals and weights name no corners, while the handle's
    // corners bring their own.
    AddBlade(cage, detail);
    AddHandle(cage, detail);
    return cage.Finish();
}

Sculpture Gear::SculptBall(Detail detail)
{
    constexpr float Radius = 0.036f;
    const int       sides = detail == Detail::Near ? 14 : 6, rows = detail == Detail::Near ? 8 : 3;

    Cage       cage;
    // On a sphere around the origin the direction is also the normal, so it must have length 1.
    const auto add  = [&](Vector3 direction) { return cage.AddCorner(direction * Radius, direction, GetWhole()); };
    const auto down = [&](int row) { return static_cast<float>(row) / static_cast<float>(rows); };
    Cage::Ring previous;
    for (int row = 1; row < rows; ++row)
    {
        // Climbs from the lower pole at -90 degrees to the upper one at 90. The poles are single
        // corners given to Close, so the loop leaves them out; with three rows the rings lie at
        // -30 and 30 degrees.
        const float elevation = Pi * down(row) - Pi / 2;
        Cage::Ring  ring;
        for (int i = 0; i < sides; ++i)
        {
            const float angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(sides);
            ring.push_back(
                add({ std::cos(angle) * std::cos(elevation), std::sin(elevation), std::sin(angle) * std::cos(elevation) }));
        }
        if (row == 1)
            cage.Close(ring, add(-Up), { Surface::Ball, down(1), 0 });
        else
            cage.Bridge(previous, ring, { Surface::Ball, down(row - 1), down(row) });
        previous = ring;
    }
    cage.Close(previous, add(Up), { Surface::Ball, down(rows - 1), 1 });
    return cage.Finish();
}

Sculpture Gear::SculptStump(Detail detail)
{
    constexpr float Height = 0.711f;  // 28 inches
    constexpr float Radius = 0.019f;

    Cage cage;
    if (detail == Detail::Near)
        AddRod(cage, Zero, Up * Height,
               { { 0, Radius }, { 0.2f, Radius }, { 0.6f, Radius }, { 0.965f, Radius }, { 0.99f, 0.014f } }, 10);
    else
        AddRod(cage, Zero, Up * Height, { { 0, Radius }, { 1, Radius } }, 4);
    return cage.Finish();
}

Sculpture Gear::SculptBail()
{
    constexpr float HalfLength = 0.055f;

    Cage cage;
    // The radii mirror each other around 0.5, for a thick middle and thin ends. The last ring
    // stands at 0.99, just before the lid.
    AddRod(cage, Right * -HalfLength, Right * HalfLength,
           { { 0, 0.004f },
             { 0.1f, 0.005f },
             { 0.2f, 0.0075f },
             { 0.5f, 0.0085f },
             { 0.8f, 0.0075f },
             { 0.9f, 0.005f },
             { 0.99f, 0.004f } },
           6);
    return cage.Finish();
}
