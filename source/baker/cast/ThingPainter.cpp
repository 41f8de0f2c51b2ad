/*
 * Paints bats, balls and stumps by computing each texel's colour from its place on the model, with
 * distances turned into soft edges and noise into grain. Later layers cover earlier ones, so the
 * order of painting matters. The stumps are painted twice into one picture, and the texture
 * positions returned at the end must match that split: the same half-width offset is used for
 * both.
 */
#include "baker/cast/ThingPainter.h"

#include "baker/cast/AtlasMap.h"
#include "baker/cast/Gear.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "baker/painting/StrokeFont.h"
#include "match/ball/Stumps.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float ThingEdge = 0.0015f;  // metres over which two colours meet

Paint GetWillow(const BatLook& look, Vector3 place)
{
    const Paint light = FromColor(look.willow);
    // Fine steps across the blade and coarse ones along it stretch the noise into long fibres; the
    // inner noise bends them sideways.
    const float grain = CloudNoise({ place.x * 160 + CloudNoise(place * 8.0f, 2) * 6, place.y * 3, 1 }, 3);
    return glm::mix(light, light * Paint(0.86f, 0.775f, 0.667f), Clamp01(grain * 1.5f - 0.35f));
}

// The maker's name runs down the blade, its letters' feet towards `side`.
float DistanceToMaker(std::string_view maker, float along, float across, float unitsPerMetre, float weight)
{
    // Distances are measured in font units and turned back into metres, so that ThingEdge fits at
    // each size of text. Half the capital height is added to centre the letters on across = 0.
    const Vector2 place(along * unitsPerMetre, across * unitsPerMetre + StrokeFont::CapitalHeight / 2);
    return (StrokeFont::GetDistance(maker, place) - weight) / unitsPerMetre;
}

void PaintBladeFront(Paint& paint, const BatLook& look, Vector3 place)
{
    constexpr float LabelMiddle = -0.445f, HalfLength = 0.095f, HalfWidth = 0.047f, TextLength = 0.142f;

    const float fromLabel = DistanceToBox({ place.x, place.y }, { 0, LabelMiddle }, { HalfWidth, HalfLength });
    const float fromStripes =
        std::max(std::abs(std::abs(place.y - LabelMiddle) - 0.083f) - 0.005f, std::abs(place.x) - HalfWidth);
    PaintOver(paint, FromColor(look.label), Cover(fromLabel, ThingEdge));
    PaintOver(paint, FromColor(look.accent), Cover(fromStripes, ThingEdge));

    // Names up to 28.4 units wide are fitted to 0.142 m: one of 20 units gets about 141 units per
    // metre. For wider names the limit of 200 stops the letters from shrinking, and the text grows
    // longer instead.
    const float unitsPerMetre = std::min(StrokeFont::GetWidth(look.maker) / TextLength, 200.0f);
    const float textStart     = StrokeFont::GetWidth(look.maker) / unitsPerMetre / 2;
    PaintOver(
        paint, Paint(0.98f),
        Cover(DistanceToMaker(look.maker, textStart - (place.y - LabelMiddle), -place.x, unitsPerMetre, 0.80f), ThingEdge));

    paint *= 1 - 0.10f * Clamp01((0.08f - DistanceToStripe(place.x, 95, 0.5f)) / 0.06f);  // grains run straight down the face
    // A soft spot around one point of the face: 0.02 away from it, the strength has fallen from
    // 0.35 to about 0.13.
    const Vector2 fromMiddle = Vector2(place.x - 0.008f, place.y + 0.70f);
    PaintOver(paint, Paint(0.72f, 0.30f, 0.22f),
              0.35f * std::exp(-glm::dot(fromMiddle, fromMiddle) / 0.0004f));  // marks of the ball
}

void PaintBladeBack(Paint& paint, const BatLook& look, Vector3 place)
{
    constexpr float LettersHigh   = 0.050f;
    const float     unitsPerMetre = StrokeFont::CapitalHeight / LettersHigh;
    // The name starts at y = -0.46 and runs down. Here `across` is x, not -x as on the front,
    // because the blade is seen from the other side.
    PaintOver(paint, FromColor(look.label),
              Cover(DistanceToMaker(look.maker, -place.y - 0.46f, place.x, unitsPerMetre, 0.9f), ThingEdge));
    PaintOver(paint, FromColor(look.accent), Cover(std::abs(place.y + 0.40f) - 0.018f, ThingEdge));
}

Paint PaintBlade(const Texel& texel, const BatLook& look)
{
    constexpr float Toe   = -0.842f;
    Paint           paint = GetWillow(look, texel.place);
    // Normals between the two limits belong to the edges of the blade, which stay plain willow.
    if (texel.normal.z > 0.5f)
        PaintBladeFront(paint, look, texel.place);
    else if (texel.normal.z < -0.2f)
        PaintBladeBack(paint, look, texel.place);
    return texel.place.y < Toe ? Paint(0.12f) : paint;
}

Paint PaintHandle(const Texel& texel, const BatLook& look)
{
    const Vector3 place = texel.place;
    if (place.y > -0.02f)
        return FromColor(look.label);
    if (place.y < -0.262f)
        return Paint(0.12f);  // twine
    // A full turn adds 1 to the position, so the winding climbs as a spiral, about 11 mm each
    // turn, and joins up where the angle jumps from Pi to -Pi.
    const float winding = 0.5f - DistanceToStripe(place.y * 90 + std::atan2(place.z, place.x) / (2 * Pi), 1);
    return FromColor(look.grip) * (0.72f + 0.28f * Clamp01(winding * 4));
}
}

ImageData PaintBat(const BatLook& look)
{
    return AtlasMap::Get(Atlas::Bat).Paint([&](const Texel& texel) {
        return texel.surface == Surface::Handle ? PaintHandle(texel, look) : PaintBlade(texel, look);
    });
}

ImageData PaintBall(Color leather)
{
    const Paint hide    = FromColor(leather);
    // Green tells pale leather from red, so that the thread contrasts with either.
    const bool  isLight = leather.green > 0.5f;
    const Paint thread  = isLight ? Paint(0.25f, 0.35f, 0.30f) : Paint(0.95f, 0.93f, 0.86f);
    return AtlasMap::Get(Atlas::Ball).Paint([&](const Texel& texel) {
        const Vector3 place    = texel.place;
        const float   fromSeam = std::abs(place.y);
        Paint         paint    = hide;
        PaintOver(paint, hide * 0.6f, Cover(fromSeam - 0.0045f, 0.001f));
        const float fromStitch = 0.5f - DistanceToStripe(std::atan2(place.z, place.x), 9);
        // Leaves the middle of the seam free and sets one row of stitches on each side of it.
        if (fromSeam > 0.0012f && fromSeam < 0.0042f && fromStitch < 0.27f)
            paint = thread;
        return paint * (0.94f + 0.1f * CloudNoise(place * 120.0f, 2));
    });
}

ImageData PaintStumps(Color bandOuter, Color bandInner)
{
    constexpr float BandMiddle = 0.50f, Top = 0.680f;

    const auto paint = [&](const Paint& outer, float halfBand, const Paint& inner, float light) {
        return AtlasMap::Get(Atlas::Stumps).Paint([&](const Texel& texel) {
            const Vector3 place = texel.place;
            Paint         wood =
                Paint(0.93f, 0.78f, 0.52f) * (0.90f + 0.16f * CloudNoise({ place.x * 200, place.y * 8, place.z * 200 }, 2));
            // The wood is dimmed before the bands are painted, so `light` doesn't change the
            // colours of the bands.
            wood                 = (place.y > Top ? Paint(0.75f, 0.10f, 0.08f) : wood) * light;
            const float fromBand = std::abs(place.y - BandMiddle);
            PaintOver(wood, outer, Cover(fromBand - halfBand, ThingEdge));
            PaintOver(wood, inner, Cover(fromBand - 0.045f, ThingEdge));
            return wood;
        });
    };
    ImageData       picture = paint(FromColor(bandOuter), 0.070f, FromColor(bandInner), 1);
    // Only the wood is divided by StumpsGlow: a glow of that strength brings it back to its usual
    // brightness, while the band shines.
    const ImageData lit     = paint(Paint(1, 0.17f, 0.07f), 0.165f, Paint(1, 0.55f, 0.30f), 1 / StumpsGlow);
    // Both pictures were painted in the left half, where the stump's patch lies, so the lit one is
    // copied across by half the width.
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width / 2; ++x)
            SetPixel(picture, x + picture.width / 2, y, GetPixel(lit, x, y));
    return picture;
}

std::vector<UVMapping> GetStumpLights()
{
    std::vector<UVMapping> lights{ { "stumps1", {} }, { "stumps2", {} } };
    // One entry for each vertex, in the mesh's order, so these lists fit only the stump sculpted
    // at this same detail.
    for (const MeshVertex& vertex : Gear::SculptStump(Detail::Near).mesh.vertices)
    {
        lights[0]._uv.push_back(vertex.texture);
        lights[1]._uv.push_back(vertex.texture + Vector2(0.5f, 0));
    }
    return lights;
}
