#include "baker/cast/Hair.h"

#include "baker/cast/BodyShape.h"
#include "baker/cast/Face.h"
#include "baker/cast/Skinning.h"
#include "baker/painting/Noise.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float MetresPerMillimetre = 0.001f;
constexpr float SunkEdge            = 0.0015f;  // edges dive below the skin, so they end in a clean line

const Vector3 SkullCenter(0, 1.70f, 0);

Vector3 GetDirection(float turnDegrees, float elevationDegrees)
{
    const float turn = turnDegrees * RadiansPerDegree, elevation = elevationDegrees * RadiansPerDegree;
    return Vector3(std::sin(turn) * std::cos(elevation), std::sin(elevation), std::cos(turn) * std::cos(elevation));
}

Vector3 FindSkin(float turnDegrees, float elevationDegrees)
{
    return BodyShape::FindSkinFromInside(BodyShape::FromFace(SkullCenter), GetDirection(turnDegrees, elevationDegrees));
}

// The elevation at which the skin has a height of the face, by halving.
float FindElevation(float turnDegrees, float heightInFace)
{
    float low = -70, high = 85;
    for (int step = 0; step < 14; ++step)
    {
        const float middle                                                               = (low + high) / 2;
        (BodyShape::ToFace(FindSkin(turnDegrees, middle)).y < heightInFace ? low : high) = middle;
    }
    return (low + high) / 2;
}

struct HairPlan
{
    int   columns, rows;
    float topElevation = 90;
};

float GetThickness(const HairStyle& style, float turnDegrees, float elevationDegrees, float up)
{
    const float behind = SmoothStep(100, 150, std::abs(turnDegrees));
    const float crown  = SmoothStep(15, 55, elevationDegrees);
    const float sides  = Lerp(style.sides, style.back, behind);
    float       length = Lerp(sides, style.top, crown);

    const float front = SmoothStep(75, 10, std::abs(turnDegrees)) * SmoothStep(80, 40, elevationDegrees) * crown;
    length += style.quiff * front;

    if (style.part != 0)
    {
        const float partTurn = style.part * 38;
        const float fromPart = std::abs(turnDegrees - partTurn) * std::cos(elevationDegrees * RadiansPerDegree);
        length *= 1 - 0.75f * std::exp(-fromPart * fromPart / 30) * SmoothStep(120, 60, std::abs(turnDegrees));
    }
    const Vector3 place  = GetDirection(turnDegrees, elevationDegrees);
    const float   tangle = SoftNoise(place * 5.0f + 3.0f) + SoftNoise(place * 11.0f) - 1;
    length *= 1 + (0.15f + 0.5f * style.curls) * tangle;

    return length * MetresPerMillimetre * SmoothStep(0, 0.16f, up);
}

// Rows run from the hairline to the crown.
Sculpture SculptShell(const HairStyle& style, const HairPlan& plan, float roofHeight)
{
    const BoneWeights head = OnlyOn(Bone::Head);
    Cage              cage;
    Cage::Ring        previous;
    const auto        down         = [&](int row) { return 1 - static_cast<float>(row) / static_cast<float>(plan.rows); };
    const auto        getElevation = [&](float turn, float up) {
        const float fall   = style.nape * MetresPerMillimetre * SmoothStep(110, 150, std::abs(turn));
        const float lowest = FindElevation(turn, Face::GetHairline(std::abs(turn)) - fall);
        const float top    = roofHeight > 0 ? FindElevation(turn, roofHeight) : plan.topElevation;
        return Lerp(lowest, std::max(lowest + 1, top), up);
    };

    const int lastRow = roofHeight > 0 ? plan.rows : plan.rows - 1;
    for (int row = 0; row <= lastRow; ++row)
    {
        const float      up   = static_cast<float>(row) / static_cast<float>(plan.rows);
        const Cage::Ring ring = cage.AddRing(plan.columns, [&](int column) {
            const float turn      = -180 + 360 * static_cast<float>(column) / static_cast<float>(plan.columns);
            const float elevation = getElevation(turn, up);
            const float underCap  = roofHeight > 0 ? SmoothStep(1, 0.6f, up) : 1;
            const float thickness = GetThickness(style, turn, elevation, up) * underCap;
            const float lift      = style.quiff * MetresPerMillimetre * 0.5f * SmoothStep(50, 0, std::abs(turn)) *
                               SmoothStep(0.1f, 0.5f, up) * (1 - up);
            return FindSkin(turn, elevation) + GetDirection(turn, elevation) * (thickness - SunkEdge) +
                   Up * (roofHeight > 0 ? 0 : lift);
        });
        if (row > 0)
            cage.Bridge(previous, ring, { Surface::Hair, down(row - 1), down(row) });
        previous = ring;
    }
    if (roofHeight == 0)
    {
        const float thickness = GetThickness(style, 0, 90, 1);
        cage.Close(previous, cage.AddCorner(FindSkin(0, 90) + Up * thickness), { Surface::Hair, down(lastRow), 0 });
    }
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([](Vector3) { return BodyShape::FromFace(SkullCenter); });
    cage.SkinWith([&](Vector3) { return head; });
    return cage.Finish();
}
}

Sculpture Hair::Sculpt(const HairStyle& style, Detail detail)
{
    return SculptShell(style, detail == Detail::Near ? HairPlan{ 30, 9 } : HairPlan{ 10, 3 }, 0);
}

Sculpture Hair::SculptUnderCap(const HairStyle& style, Detail detail)
{
    constexpr float CapRim = 1.765f, ThickestUnderCap = 7;  // above and beyond it would come through

    HairStyle flat = style;
    flat.top = flat.sides = std::min(style.sides, ThickestUnderCap);
    flat.back             = std::min(style.back, ThickestUnderCap);
    flat.quiff = flat.part = 0;
    return SculptShell(flat, detail == Detail::Near ? HairPlan{ 30, 5 } : HairPlan{ 10, 1 }, CapRim);
}

Sculpture Hair::SculptBeard(const BeardStyle& style, Detail detail)
{
    constexpr float HalfTurn = 100, Lowest = -64, Highest = -4;

    const bool  isNear  = detail == Detail::Near;
    const int   columns = isNear ? 28 : 14, rows = isNear ? 20 : 10;
    // Far heads have corners: what isn't hair lies deeper below their skin, and what is stands higher above it.
    const float thicker = isNear ? 0 : 8.0f, sunk = isNear ? SunkEdge : 0.007f;

    Cage                    cage;
    std::vector<Cage::Ring> sheet;
    std::vector<float>      lengths;
    for (int row = 0; row <= rows; ++row)
        sheet.push_back(cage.AddRing(columns + 1, [&](int column) {
            const float   turn      = HalfTurn * (2 * static_cast<float>(column) / static_cast<float>(columns) - 1);
            const float   elevation = glm::mix(Highest, Lowest, static_cast<float>(row) / static_cast<float>(rows));
            const Vector3 skin      = FindSkin(turn, elevation);
            const Vector3 inFace    = BodyShape::ToFace(skin);

            const float onChin = Face::GetChinCover(inFace);
            const float beard  = Face::GetBeardCover(inFace) * Lerp(style.cheeks, style.chin, onChin);
            const float length = std::max(beard, Face::GetMoustacheCover(inFace) * style.moustache);
            const float tufts  = 0.8f + 0.4f * SoftNoise(skin * 180.0f);
            lengths.push_back(length);
            return skin + DirectionOut(BodyShape::GetHead, skin) *
                              ((length * tufts + thicker * SmoothStep(0.8f, 2.6f, length)) * MetresPerMillimetre - sunk);
        }));

    const auto part = [](int index, int count) { return static_cast<float>(index) / static_cast<float>(count); };
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
        {
            const auto& upper = sheet[static_cast<std::size_t>(row)];
            const auto& lower = sheet[static_cast<std::size_t>(row) + 1];
            const auto  left = static_cast<std::size_t>(column), right = left + 1;

            const std::array<int, 4> quad{ upper[left], upper[right], lower[right], lower[left] };
            const bool               isBare = std::all_of(quad.begin(), quad.end(),
                                                          [&](int corner) { return lengths[static_cast<std::size_t>(corner)] < 0.3f; });
            if (isBare)
                continue;
            cage.AddQuad(quad,
                         { Vector2(part(column, columns), part(row, rows)), Vector2(part(column + 1, columns), part(row, rows)),
                           Vector2(part(column + 1, columns), part(row + 1, rows)),
                           Vector2(part(column, columns), part(row + 1, rows)) },
                         Surface::Hair);
        }
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([](Vector3) { return BodyShape::FromFace({ 0, 1.66f, 0 }); });
    cage.SkinWith(Skinning::OfHead);
    return cage.Finish();
}
