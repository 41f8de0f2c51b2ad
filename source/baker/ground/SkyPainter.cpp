#include "baker/ground/GroundPainter.h"
#include "baker/painting/Noise.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float TopDegrees = 66, BottomDegrees = -6;  // of the panorama

// Coordinates for noise that continues without a seam after a full turn.
Vector3 AroundHorizon(float turn, float detail, float layer)
{
    return Vector3(std::cos(turn) * detail, std::sin(turn) * detail, layer);
}

// How much of clouds and stars is left at this height. Above 60 degrees the panorama is stretched, and they would become streaks.
float GetPartBelowTop(float height)
{
    return 1 - SmoothStep(0.74f, 0.86f, height);
}

struct Clouds
{
    float cover = 0, shine = 0;
};

// Cumulus on a flat deck, lit from the sun's side.
Clouds GetClouds(Vector3 direction, Vector3 toSun, const SkyPlan& plan)
{
    const float height  = std::max(0.0f, direction.y);
    const float layer   = static_cast<float>(plan.seed) * 5;
    const auto  density = [layer](Vector2 place) {
        return 0.80f * CloudNoise(Vector3(place * 1.05f + 11.0f, 3 + layer), 6) +
               0.20f * CloudNoise(Vector3(place * 0.42f, 7 + layer), 2);
    };
    const Vector2 place     = Vector2(direction.x, direction.z) / (height + 0.16f) * 1.15f;
    const float   here      = density(place);
    const float   towardSun = density(place + Vector2(toSun.x, toSun.z) * 0.10f);
    const float   threshold = glm::mix(0.66f, 0.37f, plan.clouds);
    return { SmoothStep(threshold, threshold + 0.115f, here) * SmoothStep(0.015f, 0.09f, height) * GetPartBelowTop(height),
             Clamp01(0.62f + (here - towardSun) * 4.5f - (here - 0.55f) * 0.9f) };
}

Paint PaintDay(const SkyPlan& plan, Vector3 direction, Vector3 toSun)
{
    const float height = std::max(0.0f, direction.y);
    Paint       paint  = glm::mix(FromColor(plan.horizon), FromColor(plan.above), std::pow(Clamp01(height * 1.8f), 0.5f));
    const float sun    = std::max(0.0f, glm::dot(direction, toSun));
    paint += Paint(1, 0.86f, 0.6f) * (std::pow(sun, 9.0f) * 0.20f + std::pow(sun, 350.0f) * 0.9f);

    const Clouds clouds = GetClouds(direction, toSun, plan);
    const Paint  lit    = glm::mix(Paint(0.70f, 0.76f, 0.85f), Paint(1.0f, 0.985f, 0.95f), clouds.shine);
    PaintOver(paint, glm::mix(glm::mix(FromColor(plan.horizon), Paint(0.9f), 0.3f), lit, SmoothStep(0.02f, 0.25f, height)),
              clouds.cover * 0.92f);
    return paint;
}

Paint PaintNight(const SkyPlan& plan, Vector3 direction, int x, int y)
{
    const float height = std::max(0.0f, direction.y);
    Paint       paint =
        glm::mix(Paint(0.135f, 0.165f, 0.30f), Paint(0.030f, 0.042f, 0.105f), std::pow(Clamp01(height * 1.5f), 0.55f));

    // The sunset is behind the striker. Its last light is low, and turns violet before it gets dark.
    const float west = 0.7f + 0.3f * direction.z;
    PaintOver(paint, glm::mix(FromColor(plan.dusk), Paint(0.17f, 0.20f, 0.46f), 0.72f), std::exp(-height * 5) * west);
    PaintOver(paint, FromColor(plan.dusk), SmoothStep(0.11f, -0.03f, height) * west);
    const float cloud = CloudNoise(Vector3(Vector2(direction.x, direction.z) / (height + 0.2f) * 1.3f, 3 + plan.seed), 5);
    paint += Paint(0.05f, 0.055f, 0.085f) *
             (SmoothStep(0.5f, 0.75f, cloud) * SmoothStep(0.02f, 0.15f, height) * GetPartBelowTop(height));
    if (RandomAt(x, y, 5) > 0.9996f && height > 0.1f)
        paint += Paint(0.5f) * (RandomAt(x, y, 6) * (1 - SmoothStep(0.5f, 0.6f, cloud)) * GetPartBelowTop(height));
    return paint;
}

// Low, torn and heavy; paler where the rain hangs over the horizon. At night the lamps shine into them.
Paint PaintRainClouds(Vector3 direction, bool isNight)
{
    const float   height = std::max(0.0f, direction.y);
    const Vector2 place  = Vector2(direction.x, direction.z) / (height + 0.13f);
    const float   torn   = SmoothStep(0.32f, 0.68f, CloudNoise(Vector3(place * 0.8f, 13), 5));
    const float   heavy  = glm::mix(0.5f, torn, GetPartBelowTop(height));
    const Paint   clouds = glm::mix(Paint(0.58f, 0.61f, 0.66f), Paint(0.27f, 0.30f, 0.36f), heavy);
    const Paint   paint  = glm::mix(Paint(0.55f, 0.58f, 0.62f), clouds, SmoothStep(0.01f, 0.16f, height));
    return isNight ? paint * Paint(0.40f, 0.42f, 0.52f) : paint;
}

// A row of mountains, trees or houses beyond the ground: its height in this direction, in radians, and its colour by day.
struct Range
{
    float height = 0;
    Paint paint{ 0 };
    bool  isLitAtNight = false;
};

// A position on the panorama.
struct Sight
{
    float turn, elevation;

    float GetOutline(float detail, float layer, int octaves) const
    {
        return CloudNoise(AroundHorizon(turn, detail, layer), octaves);
    }
    float GetPattern(float across, float up, int octaves) const
    {
        return CloudNoise(AroundHorizon(turn, across, elevation * up), octaves);
    }

    // The relief of rock: 1 on the sunny side of a gully, 0 on the other.
    float GetRelief(float across, float up) const
    {
        const Sight beside{ turn + 0.004f, elevation };
        return Clamp01(0.5f + (beside.GetPattern(across, up, 4) - GetPattern(across, up, 4)) * 4);
    }
};

Range GetWoods(const Sight& at)
{
    return { 0.020f + 0.018f * at.GetOutline(14, 1, 4) + 0.010f * at.GetOutline(90, 2, 2),
             glm::mix(FromHex(0x44664C), FromHex(0x74926E), Clamp01(at.GetPattern(120, 260, 3) * 1.5f - 0.3f)) };
}

Range GetHills(const Sight& at)
{
    return { 0.022f + 0.05f * SmoothStep(0.3f, 0.8f, at.GetOutline(3.2f, 3, 4)),
             glm::mix(FromHex(0x4E7E58), FromHex(0x86AC70), at.GetRelief(16, 30)) };
}

Range GetSnowPeaks(const Sight& at)
{
    const float snow = SmoothStep(0.056f, 0.068f, at.elevation + (at.GetPattern(45, 50, 3) - 0.5f) * 0.05f);
    const float sun  = at.GetRelief(24, 26);
    return { 0.045f + 0.055f * Ridge(at.GetOutline(6, 8, 4)),
             glm::mix(glm::mix(FromHex(0x5F7898), FromHex(0x8799B0), sun), glm::mix(FromHex(0xB4C6E4), Paint(1), sun), snow) };
}

// A broad table with steep sides behind the striker, and peaks around. Bushes climb to the foot of the cliffs.
Range GetTableMountain(const Sight& at)
{
    const float aside = std::abs(std::remainder(at.turn - 0.03f, 2 * Pi));
    const float table = 0.060f * SmoothStep(0.36f, 0.16f, aside) + 0.026f * SmoothStep(0.205f, 0.175f, aside) +
                        0.005f * at.GetOutline(40, 2, 3);
    const float peaks = (0.03f + 0.12f * Ridge(at.GetOutline(2.6f, 4, 5))) * SmoothStep(0.14f, 0.55f, aside);
    const float sun   = at.GetRelief(42, 20);
    const Paint rock  = glm::mix(FromHex(0x66708A), FromHex(0xA89F9C), sun) * (0.92f + 0.16f * at.GetPattern(5, 330, 2));
    const float bare  = SmoothStep(0.046f, 0.062f, at.elevation + (at.GetPattern(30, 20, 3) - 0.5f) * 0.04f);
    return { std::max(table, peaks), glm::mix(glm::mix(FromHex(0x55756A), FromHex(0x7C9474), sun), rock, bare) };
}

Range GetSea(const Sight& at)
{
    return { 0.0045f, glm::mix(FromHex(0x1E86B0), FromHex(0x6FD0DA), at.GetPattern(60, 900, 2)) };
}

// `row` 0 is the furthest. Windows are as small as the panorama can show them.
Range GetHouses(const Sight& at, int row)
{
    constexpr float Windows = 2048 / (2 * Pi),
                    Floors  = 640 / (3 * (TopDegrees - BottomDegrees) * RadiansPerDegree);  // in a radian

    const float place    = at.turn * (row == 0 ? 37 : 26);
    const int   block    = static_cast<int>(place);
    const float tall     = std::pow(RandomAt(block, 7, row), 2.0f);
    const auto  column   = static_cast<int>(at.turn * Windows);
    const bool  isWindow = at.elevation > 0 && DistanceToStripe(at.elevation, Floors) > 0.3f;
    const bool  isShaded = place - static_cast<float>(block) > 0.68f;
    const Paint wall     = row == 0 ? glm::mix(FromHex(0x92A6BE), FromHex(0xB4C0CE), RandomAt(block, 9))
                                    : glm::mix(FromHex(0xB89478), FromHex(0xDDD2BC), RandomAt(block, 10));
    return { row == 0 ? 0.045f + 0.085f * tall : 0.032f + 0.035f * tall,
             wall * (isWindow ? 0.9f : 1.0f) * (isShaded ? 0.84f : 1.0f),
             isWindow && RandomAt(column, static_cast<int>(at.elevation * Floors), row) < 0.3f };
}

Range GetDunes(const Sight& at, float layer, float height)
{
    return { height * (0.35f + 0.65f * Ridge(at.GetOutline(4, layer, 2))),
             glm::mix(FromHex(0xC9965C), FromHex(0xEBC88E), at.GetRelief(9, 24)) * (0.86f + height * 3) };
}

// The ranges from far to near.
std::vector<Range> GetRanges(HorizonKind kind, const Sight& at)
{
    switch (kind)
    {
    case HorizonKind::Trees: break;
    case HorizonKind::Hills: return { GetSnowPeaks(at), GetHills(at), GetWoods(at) };
    case HorizonKind::Mountains: return { GetTableMountain(at), GetWoods(at) };
    case HorizonKind::Sea: return { GetSea(at) };
    case HorizonKind::City: return { GetHouses(at, 0), GetHouses(at, 1) };
    case HorizonKind::Dunes: return { GetDunes(at, 6, 0.052f), GetDunes(at, 9, 0.032f) };
    }
    return { GetWoods(at) };
}

// `haze` is how much of the sky's colour covers the land.
ImageData PaintPanorama(const SkyPlan& plan, bool isNight, int width, float haze,
                        const std::function<Paint(Vector3 direction, Vector2 texel)>& paintAir)
{
    constexpr float HighestLand = 0.16f;  // radians

    const int   height       = width * 5 / 16;
    const float texelRadians = (TopDegrees - BottomDegrees) * RadiansPerDegree / static_cast<float>(height);
    return PaintImage(width, height, [&](Vector2 part) {
        const float   turn      = part.x * 2 * Pi;
        const float   elevation = glm::mix(TopDegrees, BottomDegrees, part.y) * RadiansPerDegree;
        const Vector3 direction(std::sin(turn) * std::cos(elevation), std::sin(elevation),
                                std::cos(turn) * std::cos(elevation));

        const Paint air   = paintAir(direction, part * Vector2(width, height));
        Paint       paint = air;
        if (elevation > HighestLand)
            return Vector4(paint, 1);
        for (const Range& land : GetRanges(plan.kind, { turn, elevation }))
        {
            const Paint dark = land.isLitAtNight ? Paint(0.95f, 0.78f, 0.45f) : land.paint * Paint(0.17f, 0.19f, 0.31f);
            PaintOver(paint, glm::mix(isNight ? dark : land.paint, air, haze),
                      Cover(elevation - land.height, 1.5f * texelRadians));
        }
        // The last row is stretched downwards, so it has no pattern.
        PaintOver(paint, isNight ? Paint(0.08f, 0.10f, 0.15f) : Paint(0.40f, 0.50f, 0.44f),
                  SmoothStep(-0.05f, -0.1f, elevation));
        return Vector4(paint, 1);
    });
}
}

ImageData PaintSky(const SkyPlan& plan, bool isNight, Vector3 toSun)
{
    return PaintPanorama(plan, isNight, 2048, isNight ? 0.22f : 0.2f, [&](Vector3 direction, Vector2 texel) {
        return isNight ? PaintNight(plan, direction, static_cast<int>(texel.x), static_cast<int>(texel.y))
                       : PaintDay(plan, direction, toSun);
    });
}

// It has no sharp details, so it needs fewer texels.
ImageData PaintRainSky(const SkyPlan& plan, bool isNight)
{
    return PaintPanorama(plan, isNight, 1024, 0.75f,
                         [&](Vector3 direction, Vector2) { return PaintRainClouds(direction, isNight); });
}
