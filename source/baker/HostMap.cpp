// The map of a world cup's host country, on which the screens show the teams' way from ground to ground.

#include "baker/Records.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"

namespace
{
struct LandDisc
{
    Vector2 at{ 0, 0 };
    float   radius = 0;
};

// Positions are those of the canvas: from its middle, y up.
struct HostMap
{
    std::vector<LandDisc>             land;  // circles that blend into each other
    std::vector<std::vector<Vector2>> roads;
};
}

REFLECT(LandDisc)
{
    FIELD(at);
    FIELD(radius);
}

REFLECT(HostMap)
{
    FIELD(land);
    FIELD(roads);
}

namespace
{
// Also for wide phones and for old screens
constexpr float MapWidth = 2560, MapHeight = 1440, PixelsPerUnit = 2.0f / 3;

// Negative on land. Noise adds bays and capes.
float DistanceToLand(const HostMap& map, Vector2 place)
{
    constexpr float Softness = 90;

    // Adding up exponentials joins the discs smoothly. One disc alone gives the plain distance to
    // its circle. Where two circles touch, the sum is 2, which puts the place about 62 units
    // inland and fills the notch between them.
    float sum = 0;
    for (const LandDisc& disc : map.land)
        sum += std::exp((disc.radius - glm::distance(place, disc.at)) / Softness);
    const float rough = CloudNoise({ place.x / 130, place.y / 130, 3 }, 4) - 0.5f;
    // The lower limit keeps the logarithm finite far from land, or without any: the distance then
    // ends near 1865 before the noise. A change of 0.1 in the noise moves the coast by 11 units.
    return -std::log(std::max(sum, 1e-9f)) * Softness - 110 * rough;
}

float DistanceToRoads(const HostMap& map, Vector2 place)
{
    // Without roads this stays far beyond the width of one, so nothing is painted. A road with a
    // single point has no line and doesn't show either.
    float nearest = 1000;
    for (const std::vector<Vector2>& road : map.roads)
        for (std::size_t i = 1; i < road.size(); ++i)
            nearest = std::min(nearest, DistanceToLine(place, road[i - 1], road[i]));
    return nearest;
}

Paint PaintSea(float fromLand, Vector2 place)
{
    const Paint deep = FromHex(0x14506E), shallow = FromHex(0x3FA7B8);
    // The water is shallow at the coast and reaches its deep colour 170 units out.
    Paint       sea = glm::mix(shallow, deep, Clamp01(fromLand / 170));
    PaintOver(sea, Paint(1), 0.5f * Cover(std::abs(fromLand - 16) - 2, 3));  // the surf
    return sea * (0.97f + 0.06f * SoftNoise({ place.x / 60, place.y / 14, 7 }));
}

Paint PaintLand(const HostMap& map, float inland, Vector2 place)
{
    constexpr float BandWidth = 74, Lean = 0.21f;  // the stripes of mown grass, as on the game's screens

    // Stripes left of the middle have negative numbers, and fmod keeps the sign: -3 would give -1
    // and never count as dark. The absolute value makes it 1.
    const bool  isDark = std::fmod(std::abs(std::floor((place.x - Lean * place.y) / BandWidth)), 2.0f) == 1;
    Paint       land   = FromHex(isDark ? 0x5C9C48 : 0x68AA50);
    // One noise for woods and mountains: it thickens the woods, turns to rock from 0.64 and to
    // snow from 0.74. Beach and roads come later, so they stay visible on high ground.
    const float height = CloudNoise({ place.x / 210, place.y / 210, 5 }, 3);
    PaintOver(land, FromHex(0x2F6E3C), Cover(0.42f - SoftNoise({ place.x / 46, place.y / 46, 9 }) * height * 2, 0.06f) * 0.75f);
    PaintOver(land, FromHex(0xA89C7C), Clamp01((height - 0.64f) * 9));
    PaintOver(land, FromHex(0xF2F4F0), Clamp01((height - 0.74f) * 14));
    PaintOver(land, FromHex(0xEEDCA8), Cover(inland - 13, 6));  // the beach

    const float road = DistanceToRoads(map, place);
    // The dark line is 2.5 units wider on each side than the light one on top of it, which leaves
    // a border.
    PaintOver(land, FromHex(0x7A6A4C), Cover(road - 8, 2));
    PaintOver(land, FromHex(0xF0E4C4), Cover(road - 5.5f, 2));
    return land;
}

void BakeHostMap(Baking& baking)
{
    const HostMap map = ReadRecord<HostMap>(baking);
    baking.Write("Textures/WorldCup/Map.png",
                 WritePng(PaintImage(static_cast<int>(MapWidth * PixelsPerUnit), static_cast<int>(MapHeight * PixelsPerUnit),
                                     [&map](Vector2 part) {
                                         const Vector2 place((part.x - 0.5f) * MapWidth, (0.5f - part.y) * MapHeight);
                                         const float   fromLand = DistanceToLand(map, place);
                                         // Under the land the distance is held at 0, so the soft
                                         // coast blends into shallow water. PaintLand also runs
                                         // for places at sea, where the cover hides its result.
                                         Paint         paint    = PaintSea(std::max(fromLand, 0.0f), place);
                                         PaintOver(paint, PaintLand(map, -fromLand, place), Cover(fromLand, 3));
                                         return Vector4(glm::min(paint, Paint(1)), 1);
                                     })));
}

const Recipe s_HostMap({ .files = "WorldCup/HostMap.json", .bake = &BakeHostMap });
}
