#include "baker/cast/Face.h"

#include "baker/cast/AtlasMap.h"
#include "baker/cast/BodyShape.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace
{
// The position on a flat picture of the face: to the side from its middle, and up.
Vector2 GetPortraitPlace(Vector3 inFace)
{
    return Vector2(std::abs(inFace.x), inFace.y);
}

float SoftSpot(Vector2 place, Vector2 center, Vector2 radii)
{
    const Vector2 offset = (place - center) / radii;
    return std::exp(-glm::dot(offset, offset));
}

struct Tones
{
    explicit Tones(const FaceLook& look)
        : skin(FromColor(look.skin))
        , warm(skin * Paint(1.04f, 0.84f, 0.80f))
        , dark(skin * Paint(0.70f, 0.62f, 0.62f))
        , hair(FromColor(look.hair))
    {}
    Paint skin, warm, dark, hair;
};

// How an expression changes a face, in metres.
struct Grimace
{
    float                mouthHalfWidth = 0.0245f;
    std::optional<float> corners;  // how much the mouth curves up; none: as in the face's own smile
    float                gap = 0, teeth = 0;
    float                upperLid = 1, lowerLid = 1;  // parts of their usual curves
    float                innerBrow = 0, outerBrow = 0;
    float                cheeks = 0, furrows = 0;  // how dark their creases are
};

// By Expression
constexpr std::array<Grimace, ExpressionEndings.size()> Grimaces{
    Grimace{},
    //       mouth    corners  gap      teeth    upper  lower  inner     outer     cheeks furrows
    Grimace{ 0.0285f, 10.0f, 0.0100f, 0.0052f, 0.90f, 0.30f, 0.0022f, 0.0022f, 0.65f, 0 },
    Grimace{ 0.0235f, -13.0f, 0, 0, 0.55f, 0.80f, 0.0062f, -0.0030f, 0.30f, 0.7f },
    Grimace{ 0.0225f, -1.0f, 0.0150f, 0.0034f, 1.20f, 1.05f, -0.0020f, 0.0050f, 0.60f, 0.6f },
    Grimace{ 0.0215f, 3.0f, 0.0062f, 0.0030f, 1.00f, 1.00f, 0.0015f, 0.0010f, 0.15f, 0 },
};

Paint GetHairPaint(const Tones& tones, Vector3 inFace)
{
    return tones.hair * (0.72f + 0.75f * CloudNoise({ inFace.x * 280, inFace.y * 50, inFace.z * 170 }, 2));
}

void PaintModelling(Paint& paint, const Tones& tones, const FaceLook& look, Vector2 place)
{
    PaintOver(paint, tones.warm, 0.55f * SoftSpot(place, { 0.040f, 1.668f }, { 0.021f, 0.015f }));  // cheeks
    PaintOver(paint, tones.warm, 0.50f * SoftSpot(place, { 0, 1.674f }, { 0.013f, 0.012f }));       // tip of the nose
    PaintOver(paint, tones.dark, 0.45f * SoftSpot(place, { 0.031f, 1.700f }, { 0.022f, 0.013f }));  // hollows of the eyes
    PaintOver(paint, tones.dark,
              0.60f * Cover(DistanceToLine(place, { 0.0135f, 1.684f }, { 0.0175f, 1.671f }) - 0.0012f, 0.004f));
    PaintOver(paint, tones.dark * 0.6f,
              0.85f * Cover(glm::length((place - Vector2(0.0072f, 1.6640f)) / Vector2(1.35f, 0.8f)) - 0.0030f, 0.002f));

    const float smileLine = DistanceToLine(place, { 0.0205f, 1.662f }, { 0.0285f, 1.642f });
    PaintOver(paint, tones.dark, (0.35f + 0.4f * look.age) * Cover(smileLine - 0.0008f, 0.004f));
    for (const float height : { 1.735f, 1.744f, 1.753f })
        PaintOver(paint, tones.dark,
                  0.45f * look.age * Cover(std::abs(place.y - height) - 0.0004f, 0.0018f) * Cover(place.x - 0.030f, 0.02f));
}

// Open mouths are painted smaller, because the opening jaw stretches them.
void PaintLips(Paint& paint, const Tones& tones, const FaceLook& look, const Grimace& grimace, Vector2 place)
{
    const float halfWidth = grimace.mouthHalfWidth, across = place.x / halfWidth;
    const Paint lips = glm::mix(tones.skin * Paint(0.82f, 0.60f, 0.60f), Paint(0.46f, 0.05f, 0.10f), look.makeUp * 0.9f);
    const float seam = 1.6368f + place.x * place.x * grimace.corners.value_or(Lerp(-0.5f, 7.0f, look.smile));
    const float gap  = grimace.gap * std::sqrt(std::max(0.0f, 1 - across * across));
    const float top = seam + gap * 0.28f, bottom = seam - gap * 0.72f;
    if (across < 1)
    {
        const float swell = (1 - across * across) * look.lips * (gap > 0 ? 0.7f : 1);
        const float dip   = std::max(0.0f, 0.005f - place.x) * 0.22f;
        const float above = place.y - top - (swell * 0.0058f - dip), below = bottom - swell * 0.0078f - place.y;
        PaintOver(paint, lips, 0.80f * Cover(std::max(above, below), 0.0016f));
        PaintOver(paint, lips * 1.18f,
                  0.35f * std::exp(-std::pow((place.y - bottom + 0.0042f) / 0.0018f, 2.0f)) * (1 - across));
    }
    if (place.x > halfWidth + 0.001f)
        return;

    const float outside = std::max(place.y - top, bottom - place.y) - (across < 1 ? 0.0009f : 0);
    PaintOver(paint, gap > 0 ? Paint(0.13f, 0.03f, 0.04f) : tones.skin * Paint(0.30f, 0.16f, 0.15f),
              (gap > 0 ? 1 : 0.92f) * Cover(outside, 0.0014f));
    if (gap <= 0)
        return;
    const float inside = Cover(outside + 0.0012f, 0.001f);
    PaintOver(paint, Paint(0.55f, 0.18f, 0.20f),
              inside * SoftSpot(place, { 0, bottom + 0.0015f }, { 0.011f, 0.003f }));  // tongue
    PaintOver(paint, Paint(0.90f, 0.88f, 0.82f) * (1 - 0.5f * across * across),
              inside * Cover(top - grimace.teeth - place.y, 0.0008f));
}

// Creases beside a wide mouth, and between brows that are drawn together.
void PaintCreases(Paint& paint, const Tones& tones, const Grimace& grimace, Vector2 place)
{
    const float beside = grimace.mouthHalfWidth + 0.006f;
    const float cheek  = std::min(DistanceToLine(place, { 0.019f, 1.667f }, { beside, 1.650f }),
                                  DistanceToLine(place, { beside, 1.650f }, { beside, 1.636f }));
    PaintOver(paint, tones.dark * 0.85f, grimace.cheeks * Cover(cheek - 0.0008f, 0.0035f));
    PaintOver(paint, tones.dark * 0.85f,
              grimace.furrows * Cover(DistanceToLine(place, { 0.005f, 1.712f }, { 0.007f, 1.724f }) - 0.0005f, 0.002f));
    for (const float height : { 1.735f, 1.743f })
        PaintOver(paint, tones.dark,
                  grimace.furrows * Cover(std::abs(place.y - height + place.x * 0.1f) - 0.0005f, 0.002f) *
                      Cover(place.x - 0.026f, 0.02f));
}

// From a distance only the dark upper lid is visible; the white and the iris matter in close pictures.
void PaintEye(Paint& paint, const Tones& tones, const FaceLook& look, const Grimace& grimace, Vector2 place)
{
    constexpr Vector2 Center(0.0312f, 1.6988f);
    constexpr float   HalfWidth = 0.0158f;

    const Vector2 inEye  = place - Center;
    const float   across = inEye.x / HalfWidth;
    if (std::abs(across) > 1.25f)
        return;
    const float opening = (1 - across * across) * look.eyeHeight, slant = inEye.x * 0.05f;
    const float upperLid = 0.0060f * opening * grimace.upperLid + slant,
                lowerLid = -0.0044f * opening * grimace.lowerLid + slant;

    Paint       eye      = glm::mix(Paint(0.84f, 0.82f, 0.80f), tones.skin, 0.15f);
    const float fromIris = glm::length(inEye - Vector2(-0.0003f, 0.0008f));
    PaintOver(eye, FromColor(look.eyes) * Lerp(1.15f, 0.55f, SmoothStep(0.004f, 0.0064f, fromIris)),
              Cover(fromIris - 0.0064f, 0.0010f));
    PaintOver(eye, Paint(0.03f), Cover(fromIris - 0.0031f, 0.0010f));
    eye *= Lerp(0.6f, 1.0f, SmoothStep(0, 0.004f, upperLid - inEye.y));  // the shadow of the lid
    PaintOver(eye, Paint(1), 0.9f * Cover(glm::length(inEye - Vector2(0, 0.0026f)) - 0.0009f, 0.0008f));

    if (std::abs(across) < 1)
        PaintOver(paint, eye, Cover(std::max(inEye.y - upperLid, lowerLid - inEye.y), 0.0010f));
    if (std::abs(across) < 1.04f)
        PaintOver(paint, tones.skin * 0.16f,
                  0.9f * Cover(std::abs(inEye.y - upperLid) - 0.0009f - 0.0008f * look.makeUp, 0.0011f));
    if (std::abs(across) < 0.95f)
    {
        PaintOver(paint, tones.dark * 0.7f, 0.55f * Cover(std::abs(inEye.y - lowerLid) - 0.0005f, 0.0012f));
        PaintOver(paint, tones.dark, 0.5f * Cover(std::abs(inEye.y - upperLid - 0.0040f) - 0.0005f, 0.0018f));
    }
}

void PaintBrow(Paint& paint, const Tones& tones, const FaceLook& look, const Grimace& grimace, Vector2 place, float fineNoise)
{
    const Vector2 inner(0.0125f, 1.7125f + grimace.innerBrow), outer(0.0505f, 1.7115f + grimace.outerBrow);
    const Vector2 arch(0.036f, Lerp(1.7138f, 1.7185f, look.browArch) + Lerp(grimace.innerBrow, grimace.outerBrow, 0.8f));
    const float   fromBrow  = std::min(DistanceToLine(place, inner, arch), DistanceToLine(place, arch, outer));
    const float   halfWidth = Lerp(0.0034f, 0.0013f, (place.x - 0.030f) / 0.020f) * look.browWidth;
    PaintOver(paint, tones.hair * 0.8f,
              0.9f * Cover(fromBrow - halfWidth + (fineNoise - 0.5f) * 0.003f, 0.003f) * (0.7f + 0.5f * fineNoise));
}

Paint PaintSkull(const Texel& texel, const FaceLook& look, const Grimace& grimace, const Tones& tones)
{
    const Vector3 inFace    = OnRightSide(BodyShape::ToFace(texel.place));
    const Vector2 place     = GetPortraitPlace(inFace);
    const bool    isFront   = inFace.z > 0.02f;
    const float   noise     = CloudNoise(inFace * 60.0f, 3);
    const float   fineNoise = CloudNoise(inFace * Vector3(620, 380, 620), 2);

    Paint paint = tones.skin * (0.95f + 0.10f * noise);
    if (isFront)
        PaintModelling(paint, tones, look, place);

    const float beard = std::max(Face::GetBeardCover(inFace), Face::GetMoustacheCover(inFace));
    PaintOver(paint, GetHairPaint(tones, inFace), beard * look.stubble * (0.55f + 0.6f * fineNoise));
    if (isFront)
    {
        PaintCreases(paint, tones, grimace, place);
        PaintLips(paint, tones, look, grimace, place);
        PaintEye(paint, tones, look, grimace, place);
        PaintBrow(paint, tones, look, grimace, place, fineNoise);
    }

    // Hair gets thinner towards its edge: quickly on the forehead, slowly at the sides and the back.
    const float turn          = Face::GetTurn(inFace);
    const float aboveHairline = inFace.y - Face::GetHairline(turn) + (fineNoise - 0.5f) * 0.010f;
    const float fade          = Lerp(0.007f, 0.020f, SmoothStep(45, 75, turn));
    PaintOver(paint, GetHairPaint(tones, inFace), look.crop * Clamp01(0.6f + aboveHairline / fade));
    return paint;
}

// Darker in the groove inside the rim, and in the middle.
Paint PaintEar(const Texel& texel, const Tones& tones)
{
    const float fromMiddle = glm::length(Vector2((texel.place.z + 0.010f) / 0.0172f, (texel.place.y - 1.692f) / 0.029f));
    Paint       paint      = glm::mix(tones.skin, tones.warm, 0.55f);
    PaintOver(paint, tones.dark, 0.55f * Cover(std::abs(fromMiddle - 0.66f) - 0.04f, 0.2f));
    PaintOver(paint, tones.dark * 0.7f,
              0.8f * SoftSpot({ texel.place.z, texel.place.y }, { -0.004f, 1.686f }, { 0.006f, 0.009f }));
    return paint;
}
}

float Face::GetTurn(Vector3 inFace)
{
    return std::atan2(std::abs(inFace.x), inFace.z) * DegreesPerRadian;
}

float Face::GetHairline(float turnDegrees)
{
    struct Point
    {
        float turn, height;
    };
    // The hairline: forehead, temple, sideburn, around the ear, nape.
    constexpr std::array Line{
        Point{ 0, 1.772f },   Point{ 25, 1.776f },  Point{ 42, 1.764f },  Point{ 55, 1.742f },
        Point{ 64, 1.722f },  Point{ 70, 1.690f },  Point{ 82, 1.686f },  Point{ 90, 1.712f },
        Point{ 104, 1.712f }, Point{ 116, 1.672f }, Point{ 140, 1.643f }, Point{ 180, 1.640f },
    };
    std::size_t next = 1;
    while (next + 1 < Line.size() && Line[next].turn < turnDegrees)
        ++next;
    return glm::mix(Line[next - 1].height, Line[next].height, SmoothStep(Line[next - 1].turn, Line[next].turn, turnDegrees));
}

float Face::GetBeardCover(Vector3 inFace, float shavedDown)
{
    const Vector2 place = GetPortraitPlace(inFace);
    const float   turn  = GetTurn(inFace);

    // From the corner of the mouth over the cheek into the sideburn, and back below the jaw to the throat
    const float upperEdge = 1.646f + 0.016f * SmoothStep(22, 55, turn) + 0.040f * SmoothStep(55, 78, turn);
    const float lowerEdge = 1.583f + 0.030f * SmoothStep(0.035f, -0.010f, inFace.z);
    const float cheeks    = Cover(inFace.y - upperEdge + shavedDown * SmoothStep(82, 62, turn), 0.016f);
    const float cover     = cheeks * Cover(lowerEdge - inFace.y, 0.018f) * Cover(turn - 86, 10);

    const float mouth = Cover((glm::length((place - Vector2(0, 1.6365f)) / Vector2(0.0265f, 0.0125f)) - 1) * 0.0125f, 0.005f);
    const float bare  = 0.75f * SoftSpot(place, { 0.016f, 1.6225f }, { 0.008f, 0.005f });  // beside the tuft below the lip
    return inFace.z > 0.05f
               ? cover * (1 - mouth) * (1 - bare) * (1 - Cover(place.x - 0.02f, 0.008f) * Cover(1.64f - place.y, 0.004f))
               : cover;
}

float Face::GetMoustacheCover(Vector3 inFace)
{
    if (inFace.z < 0.02f)
        return 0;
    const Vector2 place  = GetPortraitPlace(inFace);
    const float   middle = DistanceToLine(place, { 0.004f, 1.6505f }, { 0.018f, 1.6480f }) - 0.0050f;
    const float   tip    = DistanceToLine(place, { 0.018f, 1.6480f }, { 0.028f, 1.6410f }) - 0.0036f;
    return Cover(std::min(middle, tip), 0.004f);
}

float Face::GetChinCover(Vector3 inFace)
{
    return inFace.z > 0.03f ? Cover(std::abs(inFace.x) - 0.031f, 0.012f) : 0;
}

ImageData PaintFace(const FaceLook& look, Expression expression)
{
    const Grimace& grimace = Grimaces[static_cast<std::size_t>(expression)];
    const Tones    tones(look);
    return AtlasMap::Get(Atlas::Face).Paint([&](const Texel& texel) {
        return (texel.surface == Surface::Ear ? PaintEar(texel, tones) : PaintSkull(texel, look, grimace, tones)) *
               texel.GetShade();
    });
}
