#include "baker/cast/Face.h"

#include "baker/cast/AtlasMap.h"
#include "baker/cast/BodyShape.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
// The flat of the face as a portrait painter measures it: to the side from the middle, and up.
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

void PaintLips(Paint& paint, const Tones& tones, Vector2 place)
{
    constexpr float HalfWidth = 0.0245f;
    const Paint     lips      = tones.skin * Paint(0.86f, 0.60f, 0.58f);
    const float     seam      = 1.6368f + place.x * place.x * 5.5f;  // where they meet, up at the corners
    if (place.x < HalfWidth)
    {
        const float swell = 1 - std::pow(place.x / HalfWidth, 2.0f);
        const float dip   = std::max(0.0f, 0.005f - place.x) * 0.22f;
        const float above = place.y - seam - (swell * 0.0058f - dip), below = seam - swell * 0.0078f - place.y;
        PaintOver(paint, lips, 0.80f * Cover(std::max(above, below), 0.0016f));
        PaintOver(paint, lips * 1.18f,
                  0.35f * std::exp(-std::pow((place.y - seam + 0.0042f) / 0.0018f, 2.0f)) * (1 - place.x / HalfWidth));
    }
    const float line = std::abs(place.y - seam) - (place.x < HalfWidth ? 0.00115f : 0);
    if (place.x < HalfWidth + 0.001f)
        PaintOver(paint, tones.skin * Paint(0.30f, 0.16f, 0.15f), 0.92f * Cover(line, 0.0014f));
}

// What reads from afar is a heavy dark upper lid; white and iris matter only up close.
void PaintEye(Paint& paint, const Tones& tones, const FaceLook& look, Vector3 inFace, Vector2 place)
{
    constexpr Vector2 Center(0.0312f, 1.6988f);
    constexpr float   HalfWidth = 0.0158f;

    const Vector2 inEye  = place - Center;
    const float   across = inEye.x / HalfWidth;
    if (std::abs(across) > 1.25f)
        return;
    const float opening = 1 - across * across, slant = inEye.x * 0.05f;
    const float upperLid = 0.0066f * opening + slant, lowerLid = -0.0049f * opening + slant;

    Paint       eye      = Paint(0.93f, 0.91f, 0.89f) * (inEye.y > 0.002f ? 0.80f : 1.0f);
    const float fromIris = glm::length(inEye - Vector2(-0.0003f, 0.0008f));
    PaintOver(eye, FromColor(look.eyes), Cover(fromIris - 0.0061f, 0.0010f));
    PaintOver(eye, Paint(0.03f), Cover(fromIris - 0.0031f, 0.0010f));
    // The spark sits on the same side of both eyes, for there is one sun.
    const float fromMiddle = inFace.x - std::copysign(Center.x, inFace.x);
    PaintOver(eye, Paint(1), 0.9f * Cover(glm::length(Vector2(fromMiddle + 0.0022f, inEye.y - 0.0028f)) - 0.0013f, 0.0008f));

    if (std::abs(across) < 1)
        PaintOver(paint, eye, Cover(std::max(inEye.y - upperLid, lowerLid - inEye.y), 0.0010f));
    if (across > -1.03f && across < 1.12f)
        PaintOver(paint, Paint(0.07f, 0.045f, 0.04f), 0.95f * Cover(std::abs(inEye.y - upperLid) - 0.00135f, 0.0011f));
    if (std::abs(across) < 0.95f)
    {
        PaintOver(paint, tones.dark * 0.7f, 0.55f * Cover(std::abs(inEye.y - lowerLid) - 0.0005f, 0.0012f));
        PaintOver(paint, tones.dark, 0.5f * Cover(std::abs(inEye.y - upperLid - 0.0040f) - 0.0005f, 0.0018f));
    }
}

void PaintBrow(Paint& paint, const Tones& tones, const FaceLook& look, Vector2 place, float fineNoise)
{
    constexpr Vector2 Inner(0.0125f, 1.7135f), Arch(0.034f, 1.7190f), Outer(0.0485f, 1.7120f);
    const float       fromBrow  = place.x < Arch.x ? DistanceToLine(place, Inner, Arch) : DistanceToLine(place, Arch, Outer);
    const float       halfWidth = Lerp(0.0034f, 0.0013f, (place.x - 0.030f) / 0.020f) * look.browWidth;
    PaintOver(paint, tones.hair * 0.8f, 0.92f * Cover(fromBrow - halfWidth, 0.0022f) * (0.85f + 0.3f * fineNoise));
}

Paint PaintFace(const Texel& texel, const FaceLook& look, const Tones& tones)
{
    const Vector3 inFace    = BodyShape::ToFace(texel.place);
    const Vector2 place     = GetPortraitPlace(inFace);
    const bool    isFront   = inFace.z > 0.02f;
    const float   noise     = CloudNoise(inFace * 60.0f, 3);
    const float   fineNoise = CloudNoise(inFace * 420.0f, 2);

    Paint paint = tones.skin * (0.95f + 0.10f * noise);
    if (isFront)
        PaintModelling(paint, tones, look, place);

    const float beard = std::max(Face::GetBeardCover(inFace), Face::GetMoustacheCover(inFace));
    PaintOver(paint, GetHairPaint(tones, inFace), beard * look.stubble * (0.55f + 0.6f * fineNoise));
    if (isFront)
    {
        PaintLips(paint, tones, place);
        PaintEye(paint, tones, look, inFace, place);
        PaintBrow(paint, tones, look, place, fineNoise);
    }

    const float aboveHairline = inFace.y - Face::GetHairline(Face::GetTurn(inFace)) + (noise - 0.5f) * 0.008f;
    PaintOver(paint, GetHairPaint(tones, inFace), look.crop * Clamp01(0.5f + aboveHairline / 0.005f));
    return paint;
}

Paint PaintArm(const Texel& texel, const Tones& tones)
{
    const float along   = BodyShape::GetArmLoft().GetAlong(OnRightSide(texel.place));
    const float noise   = CloudNoise(texel.place * 45.0f, 3);
    const float knuckle = std::exp(-std::pow((along - 0.655f) / 0.012f, 2.0f));
    Paint       paint   = tones.skin * (0.94f + 0.10f * noise);
    PaintOver(paint, tones.warm, 0.25f * std::exp(-std::pow((along - 0.292f) / 0.03f, 2.0f)) + 0.3f * knuckle);
    return paint;
}

Paint PaintFinger(const Texel& texel, const Tones& tones)
{
    const Vector3 normal = texel.place.x < 0 ? MirrorX(texel.normal) : texel.normal;
    const bool    isBack = glm::dot(normal, Skeleton::GetBackOfHand()) > 0;
    Paint         paint  = tones.skin * (0.95f + 0.08f * SoftNoise(texel.place * 120.0f));
    // Palms are lighter, on dark skin much so.
    if (!isBack)
        PaintOver(paint, glm::mix(tones.skin, Paint(0.86f, 0.66f, 0.55f), 0.45f), 0.8f);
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
    // Forehead, temple, sideburn, round the ear, nape.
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

float Face::GetBeardCover(Vector3 inFace)
{
    if (inFace.z < -0.012f)
        return 0;
    const Vector2 place     = GetPortraitPlace(inFace);
    const float   sideburn  = inFace.z < 0.035f ? Clamp01((0.035f - inFace.z) / 0.045f) * 0.022f : 0;
    const float   upperEdge = 1.672f - 0.030f * Clamp01((0.062f - place.x) / 0.034f) + sideburn;
    float cover = Cover(inFace.y - upperEdge, 0.010f) * SmoothStep(1.560f, 1.590f, inFace.y + (inFace.z - 0.05f) * 0.35f);

    const bool isAroundMouth = place.x < 0.031f && place.y > 1.6245f && inFace.z > 0.05f;
    if (isAroundMouth)
        cover *= 1 - Cover(glm::length((place - Vector2(0, 1.6365f)) / Vector2(1, 0.50f)) - 0.0265f, 0.004f);
    return cover;
}

float Face::GetMoustacheCover(Vector3 inFace)
{
    if (inFace.z < 0.02f)
        return 0;
    const Vector2 place = GetPortraitPlace(inFace);
    const float   wider = place.x < 0.012f ? 0.0012f : 0;
    const float   cover = Cover(DistanceToLine(place, { 0, 1.6540f }, { 0.0245f, 1.6435f }) - 0.0046f - wider, 0.003f);
    return place.x < 0.0022f ? cover * 0.6f : cover;
}

float Face::GetChinCover(Vector3 inFace)
{
    return inFace.z > 0.03f ? Cover(std::abs(inFace.x) - 0.030f, 0.006f) : 0;
}

ImageData PaintSkin(const FaceLook& look)
{
    const Tones tones(look);
    return AtlasMap::Get(Atlas::Skin).Paint([&](const Texel& texel) {
        const float shade = 0.55f + 0.45f * std::min(1.0f, texel.openness * 1.12f);
        switch (texel.surface)
        {
        case Surface::Face: return PaintFace(texel, look, tones) * shade;
        case Surface::Arm: return PaintArm(texel, tones) * shade;
        case Surface::Finger: return PaintFinger(texel, tones) * shade;
        default: return tones.warm * shade;
        }
    });
}
