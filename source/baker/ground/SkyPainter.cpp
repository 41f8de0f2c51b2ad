#include "baker/ground/GroundPainter.h"
#include "baker/painting/Noise.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float TopDegrees = 66, BottomDegrees = -6;  // of the panorama

// A pattern that meets itself after a full turn.
Vector3 AroundHorizon(float turn, float detail, float layer)
{
    return Vector3(std::cos(turn) * detail, std::sin(turn) * detail, layer);
}

struct Clouds
{
    float cover = 0, shine = 0;
};

// Cumulus on a flat deck, lit from the sun's side.
Clouds GetClouds(Vector3 direction, Vector3 toSun, float amount)
{
    const float height  = std::max(0.0f, direction.y);
    const auto  density = [](Vector2 place) {
        return 0.80f * CloudNoise(Vector3(place * 1.05f + 11.0f, 3), 6) + 0.20f * CloudNoise(Vector3(place * 0.42f, 7), 2);
    };
    const Vector2 place     = Vector2(direction.x, direction.z) / (height + 0.16f) * 1.15f;
    const float   here      = density(place);
    const float   towardSun = density(place + Vector2(toSun.x, toSun.z) * 0.10f);
    const float   threshold = glm::mix(0.66f, 0.37f, amount);
    return { SmoothStep(threshold, threshold + 0.115f, here) * SmoothStep(0.015f, 0.09f, height),
             Clamp01(0.62f + (here - towardSun) * 4.5f - (here - 0.55f) * 0.9f) };
}

Paint PaintDay(const SkyPlan& plan, Vector3 direction, Vector3 toSun)
{
    const float height = std::max(0.0f, direction.y);
    Paint       paint  = glm::mix(FromColor(plan.horizon), FromColor(plan.above), std::pow(Clamp01(height * 1.55f), 0.62f));
    const float sun    = std::max(0.0f, glm::dot(direction, toSun));
    paint += Paint(1, 0.86f, 0.6f) * (std::pow(sun, 9.0f) * 0.20f + std::pow(sun, 350.0f) * 0.9f);

    const Clouds clouds = GetClouds(direction, toSun, plan.clouds);
    const Paint  lit    = glm::mix(Paint(0.70f, 0.76f, 0.85f), Paint(1.0f, 0.985f, 0.95f), clouds.shine);
    PaintOver(paint, glm::mix(glm::mix(FromColor(plan.horizon), Paint(0.9f), 0.3f), lit, SmoothStep(0.02f, 0.25f, height)),
              clouds.cover * 0.92f);
    return paint;
}

Paint PaintNight(Vector3 direction, int x, int y)
{
    const float height = std::max(0.0f, direction.y);
    Paint       paint =
        glm::mix(Paint(0.135f, 0.165f, 0.30f), Paint(0.030f, 0.042f, 0.105f), std::pow(Clamp01(height * 1.5f), 0.55f));
    const float cloud = CloudNoise(Vector3(Vector2(direction.x, direction.z) / (height + 0.2f) * 1.3f, 3), 5);
    paint += Paint(0.05f, 0.055f, 0.085f) * (SmoothStep(0.5f, 0.75f, cloud) * SmoothStep(0.02f, 0.15f, height));
    if (RandomAt(x, y, 5) > 0.9996f && height > 0.1f)
        paint += Paint(0.5f) * (RandomAt(x, y, 6) * (1 - SmoothStep(0.5f, 0.6f, cloud)));
    return paint;
}

// Low, torn and heavy; paler where the rain hangs over the horizon. At night the lamps shine into them.
Paint PaintRainClouds(Vector3 direction, bool isNight)
{
    const float   height = std::max(0.0f, direction.y);
    const Vector2 place  = Vector2(direction.x, direction.z) / (height + 0.13f);
    const float   heavy  = SmoothStep(0.32f, 0.68f, CloudNoise(Vector3(place * 0.8f, 13), 5));
    const Paint   clouds = glm::mix(Paint(0.58f, 0.61f, 0.66f), Paint(0.27f, 0.30f, 0.36f), heavy);
    const Paint   paint  = glm::mix(Paint(0.55f, 0.58f, 0.62f), clouds, SmoothStep(0.01f, 0.16f, height));
    return isNight ? paint * Paint(0.40f, 0.42f, 0.52f) : paint;
}

// What is seen beyond the ground: how high it stands there, in radians, and its colour by day.
struct Horizon
{
    float height = 0;
    Paint paint{ 0 };
    bool  isLitAtNight = false;
};

Horizon GetHorizon(HorizonKind kind, float turn, float elevation)
{
    const float rough = CloudNoise(AroundHorizon(turn, 14, 1), 4), fine = CloudNoise(AroundHorizon(turn, 90, 2), 2);
    const float leaves =
        Clamp01(CloudNoise(Vector3(std::cos(turn) * 120, std::sin(turn) * 120, elevation * 260), 3) * 1.5f - 0.3f);
    const Horizon trees{ 0.020f + 0.018f * rough + 0.010f * fine, glm::mix(FromHex(0x54735C), FromHex(0x809980), leaves) };
    const auto    ridge = [&](float detail, float layer, int octaves) {
        return CloudNoise(AroundHorizon(turn, detail, layer), octaves);
    };
    switch (kind)
    {
    case HorizonKind::Trees: break;
    case HorizonKind::Hills:
    {
        const float far   = 0.035f + 0.13f * SmoothStep(0.3f, 0.8f, ridge(2.2f, 3, 4));
        const float shade = ridge(30, elevation * 40, 3);
        if (elevation > trees.height)
            return { far, glm::mix(FromHex(0x5F8A5E), FromHex(0x8FB07A), shade) };
        break;
    }
    case HorizonKind::Mountains:
    {
        // A broad table with steep sides, and lower peaks around.
        const float table   = 0.17f * SmoothStep(0.62f, 0.48f, std::abs(turn - 0.9f * Pi)) * (0.97f + 0.05f * fine);
        const float peaks   = 0.03f + 0.14f * Ridge(ridge(2.6f, 4, 5)) * SmoothStep(0.2f, 0.9f, std::abs(turn - 0.9f * Pi));
        const float gullies = CloudNoise(Vector3(std::cos(turn) * 22 + elevation * 30, std::sin(turn) * 22, elevation * 55), 5);
        if (elevation > trees.height)
            return { std::max(table, peaks), glm::mix(FromHex(0x6E7F93), FromHex(0x9BA7B0), gullies) };
        break;
    }
    case HorizonKind::Sea:
    {
        const float glitter = CloudNoise(Vector3(turn * 60, elevation * 900, 1), 2);
        return { 0.0045f, glm::mix(FromHex(0x2E8FB0), FromHex(0x7FD0DA), glitter) };
    }
    case HorizonKind::City:
    {
        const int       block  = static_cast<int>(std::floor(turn * 28));
        const float     height = 0.025f + 0.11f * std::pow(RandomAt(block, 7), 3.0f) + 0.02f * RandomAt(block, 8);
        // As small as the panorama can show them
        constexpr float Windows = 95, Floors = 130;  // in a radian
        const bool      isWindow = DistanceToStripe(turn, Windows) > 0.25f && DistanceToStripe(elevation, Floors) > 0.22f;
        if (elevation > 0.018f + 0.006f * fine)
            return { height, glm::mix(FromHex(0x93A0AE), FromHex(0xB9BFC4), RandomAt(block, 9)) * (isWindow ? 0.82f : 1.0f),
                     isWindow && RandomAt(static_cast<int>(turn * Windows), static_cast<int>(elevation * Floors)) < 0.3f };
        break;
    }
    case HorizonKind::Dunes:
    {
        const float height = 0.012f + 0.05f * SmoothStep(0.35f, 0.75f, ridge(3.5f, 6, 3));
        return { height, glm::mix(FromHex(0xD9BE8C), FromHex(0xEAD7AE), SoftNoise(AroundHorizon(turn, 20, elevation * 60))) };
    }
    }
    return trees;
}

// `haze` is how much of the sky lies over the land.
ImageData PaintPanorama(const SkyPlan& plan, bool isNight, int width, float haze,
                        const std::function<Paint(Vector3 direction, Vector2 texel)>& paintAir)
{
    const int height = width * 5 / 16;
    return PaintImage(width, height, [&](Vector2 part) {
        const float   turn      = part.x * 2 * Pi;
        const float   elevation = glm::mix(TopDegrees, BottomDegrees, part.y) * RadiansPerDegree;
        const Vector3 direction(std::sin(turn) * std::cos(elevation), std::sin(elevation),
                                std::cos(turn) * std::cos(elevation));

        Paint         paint  = paintAir(direction, part * Vector2(width, height));
        const Horizon beyond = GetHorizon(plan.kind, turn, elevation);
        if (elevation < beyond.height)
        {
            const Paint dark = beyond.isLitAtNight ? Paint(0.85f, 0.68f, 0.38f) : beyond.paint * Paint(0.14f, 0.16f, 0.28f);
            paint            = glm::mix(isNight ? dark : beyond.paint, paint, haze);
        }
        return Vector4(paint, 1);
    });
}
}

ImageData PaintSky(const SkyPlan& plan, bool isNight, Vector3 toSun)
{
    return PaintPanorama(plan, isNight, 2048, isNight ? 0.1f : 0.35f, [&](Vector3 direction, Vector2 texel) {
        return isNight ? PaintNight(direction, static_cast<int>(texel.x), static_cast<int>(texel.y))
                       : PaintDay(plan, direction, toSun);
    });
}

// Nothing is sharp in it, so it needs fewer texels.
ImageData PaintRainSky(const SkyPlan& plan, bool isNight)
{
    return PaintPanorama(plan, isNight, 1024, 0.75f,
                         [&](Vector3 direction, Vector2) { return PaintRainClouds(direction, isNight); });
}
