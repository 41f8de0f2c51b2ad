/*
 * Paints the shared picture of arms and hands, bare or tattooed, by colouring each texel from its
 * place on the resting body. Skin comes first, then ink where the chosen design reports a distance
 * near or below zero, and the shade of folds multiplies the result last. Designs work in metres on
 * an unrolled arm, and both arms match because places on the other side are mirrored onto the
 * right. GetTint undoes the same Plain that the skin is painted with.
 */
#include "baker/cast/Arms.h"

#include "baker/cast/AtlasMap.h"
#include "baker/cast/BodyShape.h"
#include "baker/painting/Emblem.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <cmath>

namespace
{
constexpr float Plain    = 0.92f;  // below white, so that palms can be lighter
constexpr float ArmGirth = 0.27f;  // of a forearm
constexpr float InkEdge  = 0.0016f;

// Converts a texel's place to metres around the arm, from its outside, and down from the shoulder.
Vector2 Unroll(const Texel& texel)
{
    const LoftAxes axes   = BodyShape::GetArmAxes();
    const Vector3  offset = OnRightSide(texel.place) - axes.origin;
    // The angle is zero on the back of the hand and jumps between plus and minus half a turn on
    // the palm's side, so x runs from -0.135 to 0.135.
    const float    turn   = std::atan2(glm::dot(offset, axes.side), glm::dot(offset, axes.forward));
    return Vector2(turn / (2 * Pi) * ArmGirth, glm::dot(offset, axes.along));
}

Paint PaintSkin(const Texel& texel)
{
    const Paint   warm(0.96f, 0.77f, 0.74f), palm(1, 0.96f, 0.95f);
    const float   along  = Unroll(texel).y;
    const Vector3 normal = texel.place.x < 0 ? MirrorX(texel.normal) : texel.normal;
    const float   onBack = SmoothStep(-0.3f, 0.3f, glm::dot(normal, Skeleton::GetBackOfHand()));
    const auto    around = [&](float joint, float width) { return std::exp(-std::pow((along - joint) / width, 2.0f)); };

    Paint paint(Plain * (0.94f + 0.10f * CloudNoise(texel.place * 45.0f, 3)));
    // Redder at the elbow and at the knuckles, fading to 37% of that strength one width away from
    // the joint.
    PaintOver(paint, warm, 0.25f * around(Skeleton::UpperArmLength, 0.03f) + 0.3f * around(0.655f, 0.012f));
    PaintOver(paint, palm, (1 - onBack) * SmoothStep(Skeleton::WristAlongArm, 0.58f, along));
    return paint;
}

// Each design returns the distance to its ink, and is continuous around the arm.

float DistanceToBands(Vector2 place)
{
    const auto  ring  = [&](float at, float halfWidth) { return std::abs(place.y - at) - halfWidth; };
    const float tooth = DistanceToStripe(place.x, 10 / ArmGirth) * 2;  // 0 to 1
    // Teeth fill the space from the base to a tip that varies around the arm. A negative length
    // points them towards the shoulder: 0.346 with -0.024 reaches up to 0.322.
    const auto  teeth = [&](float base, float length) {
        const float part = (place.y - base) / length;
        return std::max(-part, part - tooth) * std::abs(length) * 0.5f;
    };
    // The larger of two distances keeps only what is inside both: zigzag stripes, cut to the band
    // from 0.367 to 0.443.
    const float chevrons = std::max(
        DistanceToStripe(place.y + DistanceToStripe(place.x, 4 / ArmGirth) * 0.05f, 55) / 55 - 0.0045f, ring(0.405f, 0.038f));
    return std::min({ ring(0.268f, 0.009f), teeth(0.281f, 0.024f), teeth(0.346f, -0.024f), ring(0.355f, 0.005f), chevrons,
                      ring(0.455f, 0.005f), teeth(0.464f, 0.022f), ring(0.508f, 0.008f), ring(0.523f, 0.002f) });
}

// Rows of arcs, each half behind the row above.
float DistanceToWaves(Vector2 place)
{
    constexpr float Width = ArmGirth / 5, Radius = Width * 0.6f, RowHeight = 0.024f, Top = 0.20f, Line = 0.0024f;
    constexpr int   Rows = 13;
    for (int row = 0; row < Rows; ++row)
    {
        const float across = DistanceToStripe(place.x, 1 / Width, 0.5f * static_cast<float>(row % 2)) * Width;
        const float from   = glm::length(Vector2(across, place.y - Top - RowHeight * static_cast<float>(row)));
        // The first row that reaches the place decides, so upper rows cover lower ones. Lines
        // within an arc are a third of the radius apart, 10.8 mm.
        if (from < Radius + Line + InkEdge)
            return DistanceToStripe(from, 3 / Radius) * Radius / 3 - Line;
    }
    return 1;
}

float DistanceToStars(Vector2 place)
{
    const auto sign = [&](Emblem emblem, Vector2 at, float size) {
        // Flipped because y grows down the arm. Multiplying by the size turns the emblem's
        // distance back into metres.
        return DistanceToEmblem(emblem, Vector2(place.x - at.x, at.y - place.y) / size) * size;
    };
    const float halo = std::abs(glm::distance(place, Vector2(0, 0.375f)) - 0.050f) - 0.0018f;
    const float vine = std::abs(place.y - 0.512f - 0.006f * std::sin(place.x / ArmGirth * 12 * Pi)) - 0.003f;
    return std::min({ sign(Emblem::Sun, { 0, 0.375f }, 0.088f), halo, vine, sign(Emblem::Star, { 0.03f, 0.455f }, 0.046f),
                      sign(Emblem::Star, { -0.025f, 0.478f }, 0.034f), sign(Emblem::Star, { 0.085f, 0.41f }, 0.052f),
                      sign(Emblem::Crescent, { -0.09f, 0.40f }, 0.056f), sign(Emblem::Crown, { 0.02f, 0.285f }, 0.055f),
                      sign(Emblem::Star, { 0.095f, 0.335f }, 0.036f), sign(Emblem::Star, { -0.07f, 0.32f }, 0.04f) });
}
}

ImageData Arms::PaintBare()
{
    return AtlasMap::Get(Atlas::Arms).Paint([](const Texel& texel) { return PaintSkin(texel) * texel.GetShade(); });
}

ImageData Arms::PaintTattooed(Tattoo tattoo)
{
    constexpr std::array Designs{ &DistanceToBands, &DistanceToWaves, &DistanceToStars };
    // This checks only the number of designs. Their order must follow the enum too, and Count
    // itself is no valid argument.
    static_assert(Designs.size() == static_cast<std::size_t>(Tattoo::Count));

    const Paint ink(0.20f, 0.30f, 0.42f);  // blue black, once the skin has tinted it
    return AtlasMap::Get(Atlas::Arms).Paint([&](const Texel& texel) {
        Paint paint = PaintSkin(texel);
        if (texel.surface == Surface::Arm)
            PaintOver(paint, ink, 0.84f * Cover(Designs[static_cast<std::size_t>(tattoo)](Unroll(texel)), InkEdge));
        return paint * texel.GetShade();
    });
}

Color Arms::GetTint(Color skin)
{
    // A skin channel of 0.46 gives a tint of 0.5, and 0.5 * 0.92 is 0.46 again. Channels above
    // 0.92 stop at 1.
    const Paint tint = glm::min(FromColor(skin) / Plain, Paint(1));
    return { tint.r, tint.g, tint.b, 1 };
}
