/*
 * Builds hair as closed shells around the skull and paints the grey texture for them. For each
 * angle from the nose, a shell starts at the edge that GetEdge returns and climbs to the crown, or
 * to the height where a cap covers it, and GetThickness says how far each corner stands off the
 * skin. The bun and the long hanging sheets join the same cage only after the shell has its
 * normals and bone weights, because they bring their own. Style lengths are in millimetres and
 * become metres inside the helpers, while angles are in degrees.
 */
#include "baker/cast/Hair.h"

#include "baker/cast/BodyShape.h"
#include "baker/cast/Face.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SunkEdge  = 0.0015f;  // edges end below the skin, to give a clean line
// Only the surface switches here; the shape blends evenly. At 0.5 the hair is already half lumps
// but still takes the straight strands.
constexpr float CurlyFrom = 0.6f;

using BodyShape::FindSkinOfSkull;
using BodyShape::GetDirectionInSkull;

// Finds the elevation at which the skin has this height on the face, by bisection.
float FindElevation(float turnDegrees, float heightInFace)
{
    // The search relies on the height rising with the elevation. Fourteen halvings of these 155
    // degrees leave an interval of about 0.01 degrees. A height outside the range ends up at the
    // nearer limit instead of failing.
    float low = -70, high = 85;
    for (int step = 0; step < 14; ++step)
    {
        const float middle                                                                      = (low + high) / 2;
        (BodyShape::ToFace(FindSkinOfSkull(turnDegrees, middle)).y < heightInFace ? low : high) = middle;
    }
    return (low + high) / 2;
}

struct HairPlan
{
    int   columns, rows;
    float roofHeight = 0;  // height on the face where a cap covers the hair
    float clearance  = 0;  // far models have few corners, and the skull would show between them
};

// `up` runs from 0 at the hairline to 1 at the crown.
float GetThickness(const HairStyle& style, float turnDegrees, float elevationDegrees, float up)
{
    const Vector3 place  = GetDirectionInSkull(turnDegrees, elevationDegrees);
    const float   behind = SmoothStep(100, 150, std::abs(turnDegrees));
    const float   crown  = SmoothStep(22, 52, elevationDegrees);
    const float   ahead  = SmoothStep(60, 30, std::abs(turnDegrees));

    // `behind` blends sides into back, then crown and forehead blend towards the top. With the
    // default 12, 6 and 8 mm, the front at elevation 0 gets 6 + 0.7 * (12 - 6) = 10.2 mm.
    float length = Lerp(Lerp(style.sides, style.back, behind), style.top, std::max(crown, ahead * 0.7f));
    length += style.quiff * SmoothStep(0.15f, 0.6f, place.z) * SmoothStep(0.55f, 0.25f, std::abs(place.x)) *
              SmoothStep(30, 45, elevationDegrees);
    length += style.crest * SmoothStep(0.36f, 0, std::abs(place.x)) * SmoothStep(5, 45, elevationDegrees);

    if (style.part != 0)
    {
        // The parting is a groove with its middle at 0.55 * `part` sideways. There it takes 70% of
        // the length, so 12 mm become 3.6 mm, and it fades out towards the back and below the
        // crown.
        const float fromPart = (place.x - style.part * 0.55f) / 0.09f;
        length *= 1 - 0.7f * std::exp(-fromPart * fromPart) * SmoothStep(-0.4f, 0.1f, place.z) * crown;
    }
    // Straight hair lies in locks from front to back, curly hair in lumps.
    const float locks = SoftNoise(place * Vector3(9, 4, 2.5f) + 7.0f) - 0.5f;
    const float lumps = SoftNoise(place * 7.0f + 3.0f) - 0.5f;
    // The variation grows with the length only up to 16 mm, so hair of 30 mm gets bumps no deeper
    // than hair of 16 mm.
    length += std::min(length, 16.0f) * (locks * 0.55f * (1 - style.curls) + lumps * 0.8f * style.curls);

    // Short hair tapers into the skin; long hair ends bluntly.
    const float taper = Lerp(0.34f, 0.14f, std::max(ahead, SmoothStep(6, 14, length)));
    // The root makes the hair rise steeply at its edge. At `up` 0 the thickness is exactly 0,
    // which lets MakeShell sink the first row below the skin.
    return length * MetresPerMillimetre * std::sqrt(SmoothStep(0, taper, up));
}

// The lower end of the hair, as a height on the face. Fringe and nape end in tips.
float GetEdge(const HairStyle& style, float turnDegrees, bool isTip)
{
    const float turn = std::abs(turnDegrees);
    const float fall = style.nape * SmoothStep(105, 140, turn) + style.fringe * SmoothStep(62, 35, turn);
    // Tips reach the full fall and the corners between them stop short, by a share of at most 7
    // mm. Without nape or fringe `fall` is 0, so the edge stays even.
    const float tip  = std::min(fall * 0.4f, 7.0f) * (isTip ? 0 : 0.4f + SoftNoise({ turnDegrees * 0.2f, 1, 1 }));
    // The edge starts 2 mm above the hairline. A tip with a fall of 10 mm therefore ends 8 mm
    // below it.
    return Face::GetHairline(turn) + (2 - fall + tip) * MetresPerMillimetre;
}

// Stacks rings into a ball that is open towards the head. Its middle lies 0.65 radii off the skin
// and its first ring sin(-0.9) = -0.78 radii from there, so the opening ends 0.13 radii below the
// skin point under the bun.
void AddBun(Cage& cage, float radius)
{
    constexpr int Sides = 10, Rings = 5;

    const Vector3 out = GetDirectionInSkull(180, 42), across = glm::cross(out, Right);
    const Vector3 center = FindSkinOfSkull(180, 42) + out * (radius * 0.65f);
    const auto    add    = [&](Vector3 way) { return cage.AddCorner(center + way * radius, way, OnlyOn(Bone::Head)); };

    Cage::Ring previous;
    for (int i = 0; i < Rings; ++i)
    {
        const float rise = Lerp(-0.9f, 1.1f, static_cast<float>(i) / (Rings - 1));
        Cage::Ring  ring;
        for (int side = 0; side < Sides; ++side)
        {
            const float angle = 2 * Pi * static_cast<float>(side) / static_cast<float>(Sides);
            ring.push_back(add((Right * std::cos(angle) + across * std::sin(angle)) * std::cos(rise) + out * std::sin(rise)));
        }
        if (i > 0)
            cage.Bridge(previous, ring, { Surface::Hair, 0.8f, 0.3f });
        previous = ring;
    }
    cage.Close(previous, add(out), { Surface::Hair, 0.3f, 0 });
}

// Hair from the crown over ears and nape, then straight down to the shoulders. Also visible from inside.
void AddLongHair(Cage& cage, const HairStyle& style, Detail detail)
{
    constexpr float FirstTurn = 50, TopElevation = 62, EarElevation = 8, OverEars = 0.011f, OverShirt = 0.014f;
    const int       columns = detail == Detail::Near ? 32 : 8, rows = detail == Detail::Near ? 12 : 4;

    // The first half of the rows slides down the skull from elevation 62 to 8, the second half
    // hangs freely. With 12 rows, row 6 is at the ears and row 12 at the full fall. Columns run
    // from 50 to 310 degrees, which leaves the face open.
    const auto getPlace = [&](int row, int column) {
        const float turn  = Lerp(FirstTurn, 360 - FirstTurn, static_cast<float>(column) / static_cast<float>(columns));
        const float down  = 2 * static_cast<float>(row) / static_cast<float>(rows);  // 1 at the ears
        const float rise  = Lerp(TopElevation, EarElevation, std::min(down, 1.0f));
        const float hangs = std::max(0.0f, down - 1), lock = SoftNoise({ turn * 0.11f, down, 4 });
        const float thick =
            style.top * MetresPerMillimetre * 0.6f + OverEars * SmoothStep(0, 0.7f, down) + 0.005f * lock * down;
        Vector3 place = FindSkinOfSkull(turn, rise) + GetDirectionInSkull(turn, rise) * thick;
        place += GetDirectionInSkull(turn, 0) * (0.014f * std::sin(hangs * 2.4f)) - Forward * (0.02f * hangs);
        place.y -= hangs * style.fall * MetresPerMillimetre * (0.9f + 0.2f * lock);
        // Each pass adds the distance still missing to 14 mm from the shirt, along the direction
        // out of it at the new place. Places that are already far enough don't move.
        for (int step = 0; step < 4; ++step)
            place += DirectionOut(BodyShape::GetShirt, place) * std::max(0.0f, OverShirt - BodyShape::GetShirt(place));
        return place;
    };
    // Both passes use the same places and differ only in the sign of the normals, one sheet for
    // the outside and one for the inside.
    for (const float side : { 1.0f, -1.0f })
    {
        std::vector<Cage::Ring> sheet(static_cast<std::size_t>(rows) + 1);
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column)
            {
                const Vector3 place = getPlace(row, column);
                const Vector3 out   = glm::normalize(Vector3(place.x, std::max(0.0f, place.y - 1.72f), place.z + 0.01f));
                // Low hair follows the chest so that it doesn't swing through the shoulders when
                // the head turns. The share is 0 above 1.64, 0.35 at 1.57 and 0.7 below 1.50; the
                // head keeps the rest, so the weights add up to 1.
                const float   rests = 0.7f * SmoothStep(1.64f, 1.50f, place.y);
                BoneWeights   weights{};
                weights[static_cast<std::size_t>(Bone::Head)]  = 1 - rests;
                weights[static_cast<std::size_t>(Bone::Chest)] = rests;
                sheet[static_cast<std::size_t>(row)].push_back(cage.AddCorner(place, out * side, weights));
            }
        cage.AddSheet(sheet, Surface::Hair);
    }
}

// Rows run from the hairline to the crown, closer together where the hair rises from the skin.
Cage MakeShell(const HairStyle& style, const HairPlan& plan)
{
    const bool    isCovered = plan.roofHeight > 0;
    const Surface surface   = style.curls >= CurlyFrom ? Surface::Curls : Surface::Hair;
    // With 11 rows, the first step covers 0.04 of the way to the crown instead of an even 0.09.
    const auto    getUp     = [&](int row) { return std::pow(static_cast<float>(row) / static_cast<float>(plan.rows), 1.35f); };
    const auto    getPlace  = [&](int row, int column) {
        const float up     = getUp(row);
        const float turn   = -180 + 360 * static_cast<float>(column) / static_cast<float>(plan.columns);
        // Only odd columns of row 0 are drawn back between the tips. All higher rows start from
        // the tip's edge, so the zigzag doesn't run up the head.
        const float lowest = FindElevation(turn, GetEdge(style, turn, row > 0 || column % 2 == 0));
        const float top    = isCovered ? FindElevation(turn, plan.roofHeight) : 90;
        // The upper limit stays at least one degree above the edge, or rows would turn over where
        // the hairline lies above the cap's rim.
        const float rise   = Lerp(lowest, std::max(lowest + 1, top), up);
        // Below a cap, the thickness is full up to the middle and shrinks to 0 at the top, so that
        // nothing pushes through the rim.
        const float length = GetThickness(style, turn, rise, up) * (isCovered ? SmoothStep(1, 0.5f, up) : 1);
        return FindSkinOfSkull(turn, rise) +
               GetDirectionInSkull(turn, rise) * (length - SunkEdge + (row > 0 ? plan.clearance : 0));
    };

    Cage       cage;
    Cage::Ring previous;
    // At the crown all columns would meet in one point, so an uncovered shell leaves out the last
    // ring and closes with a single corner.
    const int  lastRow = isCovered ? plan.rows : plan.rows - 1;
    for (int row = 0; row <= lastRow; ++row)
    {
        const Cage::Ring ring = cage.AddRing(plan.columns, [&](int column) { return getPlace(row, column); });
        const float      span = isCovered ? 0.5f : 1;
        if (row > 0)
            cage.Bridge(previous, ring, { surface, 1 - getUp(row - 1) * span, 1 - getUp(row) * span });
        previous = ring;
    }
    if (!isCovered)
        cage.Close(previous, cage.AddCorner(getPlace(plan.rows, 0)), { surface, 1 - getUp(lastRow), 0 });
    // Order matters: the normals need the finished faces, and only then can they be turned away
    // from the middle of the head.
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([](Vector3) { return BodyShape::FromFace({ 0, 1.70f, 0 }); });
    cage.SkinWith([](Vector3) { return OnlyOn(Bone::Head); });
    return cage;
}

// `part` runs around the head, and from the crown to the hairline.
float PaintStrands(Vector2 part)
{
    // In each noise call, the factor on `part.x` equals the last argument; change them together.
    // Locks and strands share one sway, so they bend as one.
    constexpr int Locks = 40, Strands = 150;
    const float   sway   = 0.035f * (SoftNoise({ part.x * 10, part.y * 3, 1 }, 10) - 0.5f);
    const float   lock   = SoftNoise({ (part.x + sway) * Locks, part.y * 5, 2 }, Locks);
    const float   strand = SoftNoise({ (part.x + sway) * Strands, part.y * 9, 3 }, Strands);
    return 0.36f + 0.30f * lock + 0.36f * strand;
}

// Samples the noise by direction in space instead of by texture place. The left and right edges
// give the same direction and therefore join, and the curls don't get squeezed at the crown.
float PaintCurls(Vector2 part)
{
    const Vector3 place = GetDirectionInSkull(part.x * 360, 90 - part.y * 85);
    return 0.36f + 0.40f * Ridge(SoftNoise(place * 15.0f)) + 0.26f * SoftNoise(place * 38.0f);
}
}

Sculpture Hair::Sculpt(const HairStyle& style, Detail detail)
{
    const bool isNear = detail == Detail::Near;
    Cage       cage = MakeShell(style, isNear ? HairPlan{ 40, 11 } : HairPlan{ .columns = 10, .rows = 3, .clearance = 0.005f });
    if (isNear && style.bun > 0)
        AddBun(cage, style.bun * MetresPerMillimetre);
    if (style.fall > 0)
        AddLongHair(cage, style, detail);
    return cage.Finish();
}

// Makes a thin shell that ends under the headgear. Bun, fringe, quiff and hanging sheets are left
// out because `flat` keeps their defaults of 0.
Sculpture Hair::SculptUnderCap(const HairStyle& style, Detail detail)
{
    // The rim height must stay above the lower rims in HeadGear.cpp, or a gap would show. The
    // highest is the cap's front at 1.752, which leaves 13 mm of overlap.
    constexpr float CapRim = 1.765f, ThickestUnderCap = 6;  // more would show through a cap

    // For far models the painted hair is enough, unless long hair hangs down.
    if (detail == Detail::Far && style.nape == 0)
        return {};

    HairStyle flat{ .sides = std::min(style.sides, ThickestUnderCap),
                    .back  = std::min(style.back, ThickestUnderCap),
                    .curls = style.curls,
                    .nape  = style.nape };
    // The default top of 12 mm would otherwise bring back the thickness that was just limited to
    // 6.
    flat.top = flat.sides;
    return MakeShell(flat, detail == Detail::Near ? HairPlan{ 32, 5, CapRim } : HairPlan{ 10, 1, CapRim, 0.005f }).Finish();
}

ImageData Hair::Paint()
{
    const AtlasSize size = GetSize(Atlas::Hair);
    return PaintImage(size.width, size.height, [](Vector2 part) {
        // Each half of the image runs from 0 to 1 again: 0.25 is the middle of the strands, 0.75
        // the middle of the curls.
        const Vector2 inHalf(part.x, glm::fract(part.y * 2));
        // Without the leading colons, the name would mean this function itself.
        return Vector4(::Paint(part.y < 0.5f ? PaintStrands(inHalf) : PaintCurls(inHalf)), 1);
    });
}
