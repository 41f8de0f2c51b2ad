/*
 * Paints a suit by computing a colour for each texel from its surface and its place on the model.
 * The jacket's front is built in layers on a place folded at the middle, so one calculation serves
 * both halves: lapels first, then the front edge, buttons and pockets, and last the shirt and tie.
 * Lapel and shirt both start from the same opening width, which keeps them joined at each height.
 */
#include "baker/cast/Suit.h"

#include "baker/cast/AtlasMap.h"
#include "baker/cast/Body.h"
#include "baker/cast/BodyShape.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SuitEdge     = 0.0025f;  // metres over which two colours meet
constexpr float ButtonHeight = 1.13f;    // where the lapels meet
constexpr float CollarFoot   = 1.538f;   // above this height the shirt is visible on all sides

void PaintStitch(Paint& paint, float distance, float darkness = 0.5f)
{
    paint *= 1 - darkness * Cover(std::abs(distance) - 0.0012f, SuitEdge);
}

// Half of the gap between the lapels.
float GetOpening(float height)
{
    // Closed up to the button and widest from the collar's foot upwards; halfway between them it
    // is about 0.038. The clamp also keeps a negative number out of the power, which would give
    // NaN.
    return 0.066f * std::pow(Clamp01((height - ButtonHeight) / (CollarFoot - ButtonHeight)), 0.8f);
}

// `place` is from the middle to either side, and up.
Paint PaintShirtFront(const Suit& suit, Vector2 place)
{
    constexpr float KnotFoot = 1.498f, KnotTop = 1.532f;

    Paint paint = FromColor(suit.shirt);
    if (!suit.hasTie)
        return paint;
    // The knot widens upwards and the tie below it widens downwards, from 9 mm to 30 mm over 0.22
    // m: at a height of 1.388 the half width is 19.5 mm.
    const float halfWidth = place.y > KnotFoot ? Lerp(0.008f, 0.016f, Clamp01((place.y - KnotFoot) / (KnotTop - KnotFoot)))
                                               : Lerp(0.009f, 0.030f, Clamp01((KnotFoot - place.y) / 0.22f));
    Paint       tie       = FromColor(suit.tie) * (0.82f + 0.36f * DistanceToStripe(place.y + place.x * 0.7f, 45));
    PaintStitch(tie, place.y - KnotFoot, 0.4f);
    PaintOver(paint, tie, Cover(std::max(place.x - halfWidth, place.y - KnotTop), SuitEdge));
    PaintStitch(paint, DistanceToLine(place, { 0.008f, KnotTop + 0.004f }, { 0.046f, 1.484f }), 0.35f);  // the collar's wing
    return paint;
}

void PaintLapel(Paint& paint, Vector2 place)
{
    constexpr float NotchHeight = 1.455f, Widest = 0.062f;

    // The sudden drop from 62 mm to 24 mm at NotchHeight is what draws the notch. Halfway up to
    // it, at 1.2925, the lapel is 31 mm wide and the opening about 32 mm, so its outer edge lies
    // about 63 mm from the middle.
    const float width  = place.y < NotchHeight ? Widest * Clamp01((place.y - ButtonHeight) / (NotchHeight - ButtonHeight))
                                               : Lerp(0.024f, 0.044f, Clamp01((place.y - NotchHeight) / 0.015f));
    const float beyond = place.x - GetOpening(place.y) - width;
    if (place.y < ButtonHeight)
        return;
    paint *= 1 + 0.22f * Cover(beyond, SuitEdge);
    paint *= 1 - 0.45f * Cover(std::abs(beyond - 0.003f) - 0.002f, 2 * SuitEdge);  // its shadow
}

void PaintJacketFront(Paint& paint, const Suit& suit, Vector3 onBody)
{
    const Vector2 place(std::abs(onBody.x), onBody.y);
    PaintLapel(paint, place);
    // Below the last button the two halves curve apart.
    if (place.y < ButtonHeight)
        PaintStitch(paint, place.x - 0.05f * std::pow(SmoothStep(1.04f, 0.86f, place.y), 2.0f));
    for (const float height : { ButtonHeight - 0.015f, ButtonHeight - 0.095f })
        PaintOver(paint, Paint(0.04f), Cover(glm::distance(place, Vector2(0, height)) - 0.008f, SuitEdge));
    PaintStitch(paint, DistanceToBox(place, { 0.125f, 1.0f }, { 0.045f, 0.016f }), 0.35f);  // pocket flaps
    // Needs the unfolded x, because `place` has lost the side and would put a handkerchief on
    // both.
    if (onBody.x < 0 && suit.hasTie)
        PaintOver(paint, FromColor(suit.tie), Cover(DistanceToBox(place, { 0.132f, 1.335f }, { 0.026f, 0.006f }), SuitEdge));

    // Comes last because the lapel has also brightened the gap itself, which the shirt must now
    // cover. The shirt darkens to 0.7 over the last centimetre before the lapel.
    const float fromOpening = place.x - GetOpening(place.y);
    if (place.y > ButtonHeight)
        PaintOver(paint, PaintShirtFront(suit, place) * Lerp(1.0f, 0.7f, SmoothStep(-0.01f, 0, fromOpening)),
                  Cover(fromOpening, SuitEdge));
}

Paint PaintSuitTexel(const Texel& texel, const Suit& suit)
{
    const Vector3 place = texel.place;
    Paint         paint = FromColor(suit.cloth) * (0.96f + 0.08f * SoftNoise(place * 300.0f));
    switch (texel.surface)
    {
    case Surface::Shirt:
        if (place.z > 0)
            PaintJacketFront(paint, suit, place);
        else
            PaintStitch(paint, place.x, 0.25f);
        PaintOver(paint, FromColor(suit.shirt), (place.y - CollarFoot - 0.012f) / SuitEdge);
        return paint;
    case Surface::Sleeve:
    {
        const float along = BodyShape::GetArmLoft().GetAlong(OnRightSide(place));
        PaintOver(paint, FromColor(suit.shirt), (along - BodyShape::JacketCuff + 0.014f) / SuitEdge);
        return paint;
    }
    case Surface::Legs: PaintStitch(paint, std::abs(place.x) - 0.108f, 0.2f); return paint;  // the crease
    case Surface::Shoe: return FromColor(suit.shoes) * (place.y < 0.014f ? 0.5f : 1.0f);
    case Surface::Sole: return Paint(0.08f);
    case Surface::Lining: return (place.y > 1 ? FromColor(suit.shirt) : paint) * 0.6f;
    default: return paint;
    }
}
}

ImageData PaintSuit(const Suit& suit)
{
    // Built on the first call and kept for later suits: they share one shape and differ only in
    // what the painter reads from `suit`.
    static const AtlasMap map(Atlas::Kit, { Body::SculptSuit(Detail::Near) });
    return map.Paint([&](const Texel& texel) { return PaintSuitTexel(texel, suit) * texel.GetShade(); });
}
