#include "baker/Recipe.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "engine/files/Pictures.h"

namespace
{
// Three values for each place, around 0
Vector3 Stir(Vector3 place, float layer)
{
    return Vector3(CloudNoise(place + layer, 4), CloudNoise(place + layer + 20.0f, 4), CloudNoise(place + layer + 40.0f, 4)) -
           0.5f;
}

// From 0 to 1, where most of the noise lies between 0.3 and 0.7
float Spread(float noise)
{
    return Clamp01((noise - 0.3f) / 0.4f);
}

// The clouds of the whole earth, from the date line to the east and from the north pole down: red is how thick they look from
// space, green from within.
Vector4 GetClouds(Vector2 part)
{
    const float   longitude = part.x * FullTurn, latitude = (0.5f - part.y) * Pi;
    const Vector3 place{ std::cos(latitude) * std::cos(longitude), std::sin(latitude),
                         std::cos(latitude) * std::sin(longitude) };
    // Winds draw them out along the parallels, and tear their edges.
    const Vector3 drawn = place * Vector3(1, 1.7f, 1) + Stir(place * 2.3f, 5) * 0.9f;
    const Vector3 torn  = drawn + Stir(drawn * 7.0f, 105) * 0.16f;
    const float   belts = 0.5f + 0.5f * std::cos(latitude * 7);  // rainy at the equator, dry where the deserts are
    const float above = 0.62f * CloudNoise(torn * 3.4f + 60.0f, 8) + 0.3f * CloudNoise(torn * 11.0f + 80.0f, 7) + 0.08f * belts;
    return { Spread(above), Spread(CloudNoise(place * 7.0f + 90.0f, 4)), 0, 1 };
}

const Recipe s_Clouds({ .names = { "Clouds" }, .bake = [](Baking& baking) {
                           baking.Write("Match/Clouds.png", WritePng(PaintImage(1024, 512, &GetClouds)));
                       } });
}
