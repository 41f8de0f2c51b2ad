// Pictures for the legend's campaigns, one for each part of his career.

#include "baker/Records.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"

namespace
{
enum class Thing { Roofs, Stands, Lights, Tree };

// In `sun`, x and y are parts of the picture with y counted from the bottom. PaintEraAt stretches
// x by Wide before it measures, so 0.5 is the middle whatever the picture's shape.
struct EraLook
{
    Color              high, low;  // of the sky
    Vector2            sun = Vector2(0.5f);
    Color              ground, shade;
    std::vector<Thing> things;
};
}

REFLECT_ENUM(Thing, Roofs, Stands, Lights, Tree)

REFLECT(EraLook)
{
    FIELD(high);
    FIELD(low);
    FIELD(sun);
    FIELD(ground);
    FIELD(shade);
    FIELD(things);
}

namespace
{
constexpr int   Width = 480, Height = 320;
// 480 / 320 gives 1.5: places run from 0 to 1.5 across and from 0 to 1 upwards, so a circle stays
// round.
constexpr float Wide    = static_cast<float>(Width) / Height;  // the width, measured in heights
constexpr float Horizon = 0.30f;
constexpr float EraEdge = 1.5f / Height;

// Like the other distances here, it is negative inside the shape. The smallest of several
// distances joins their shapes into one.
float DistanceToWicket(Vector2 place)
{
    constexpr float Middle = 0.78f, Gap = 0.035f, Foot = 0.14f, Top = 0.44f;
    const float     across = place.x - Middle;
    // Rounding picks the nearest of three stumps, and the clamp stops at the outer ones. With
    // `across` at 0.04, 0.04 / 0.035 rounds to 1, which leaves 0.005 to that stump's middle:
    // inside its half width of 0.007.
    const float     stumps = std::max(std::abs(across - Gap * std::clamp(std::round(across / Gap), -1.0f, 1.0f)) - 0.007f,
                                      std::abs(place.y - (Foot + Top) / 2) - (Top - Foot) / 2);
    const float     bails  = DistanceToLine(place, { Middle - Gap, Top + 0.006f }, { Middle + Gap, Top + 0.006f }) - 0.005f;
    const float     bat    = DistanceToLine(place, { Middle + 0.16f, Foot }, { Middle + 0.09f, 0.30f }) - 0.021f;
    const float     handle = DistanceToLine(place, { Middle + 0.09f, 0.30f }, { Middle + 0.055f, 0.38f }) - 0.007f;
    return std::min({ stumps, bails, bat, handle });
}

// The number of the house seeds its wall height, so the height stays the same across one house and
// changes at the next. The roof rises 0.06 from the walls to its ridge. Measured straight up, the
// distance to a sloping roof comes out too long, hence the factor at the end.
float DistanceToRoofs(Vector2 place)
{
    constexpr float HouseWidth = 0.19f;
    const float     house      = std::floor(place.x / HouseWidth);
    const float     fromMiddle = std::abs(place.x / HouseWidth - house - 0.5f);
    const float     walls      = Horizon + 0.03f + 0.05f * RandomAt(static_cast<int>(house));
    return (place.y - walls - (0.5f - fromMiddle) * 0.12f) * 0.8f;
}

// The upper edge is a bowl: 0.05 above the horizon in the middle of the picture, 0.17 at both
// sides.
float DistanceToStands(Vector2 place)
{
    const float fromMiddle = std::abs(place.x / Wide - 0.5f) * 2;
    return place.y - Horizon - 0.05f - 0.12f * fromMiddle * fromMiddle;
}

float DistanceToLights(Vector2 place)
{
    // Folding the picture at its middle makes two masts out of one: 0.58 to either side of 0.75
    // puts their feet at 0.17 and 1.33.
    const Vector2 folded(std::abs(place.x - Wide / 2), place.y);
    const float   mast = DistanceToLine(folded, { 0.58f, Horizon }, { 0.56f, 0.78f }) - 0.008f;
    return std::min(mast, DistanceToBox(folded, { 0.55f, 0.82f }, { 0.075f, 0.045f }));
}

float DistanceToTree(Vector2 place)
{
    const float trunk = DistanceToLine(place, { 0.33f, 0.2f }, { 0.35f, 0.55f }) - 0.018f;
    float       crown = 1;
    for (const Vector2 leaves : { Vector2(0.22f, 0.6f), Vector2(0.36f, 0.7f), Vector2(0.5f, 0.61f), Vector2(0.36f, 0.58f) })
        crown = std::min(crown, glm::distance(place, leaves) - 0.11f);
    // Noise frays only the crown; the trunk keeps its straight edges.
    return std::min(trunk, crown - 0.03f * SoftNoise(Vector3(place * 28.0f, 1)));
}

float GetDistance(Thing thing, Vector2 place)
{
    switch (thing)
    {
    case Thing::Roofs: return DistanceToRoofs(place);
    case Thing::Stands: return DistanceToStands(place);
    case Thing::Lights: return DistanceToLights(place);
    case Thing::Tree: return DistanceToTree(place);
    }
    // For a value outside the enum: a distance this far outside paints nothing.
    return 1;
}

// Paints from back to front: sky, glow, sun, distant things, grass, trees, wicket. Later layers
// hide earlier ones, so the order decides what stands in front.
Paint PaintEraAt(const EraLook& look, Vector2 place)
{
    const float fromSun = glm::distance(place, look.sun * Vector2(Wide, 1));
    const float glow    = std::exp(-fromSun * 3);
    // The sky has its low colour up to the horizon and reaches the high one at 0.30 + 1 / 1.5,
    // just below the upper edge.
    Paint       paint   = glm::mix(FromColor(look.low), FromColor(look.high), Clamp01((place.y - Horizon) * 1.5f));
    PaintOver(paint, glm::mix(FromColor(look.low), Paint(1), 0.5f), 0.7f * glow);
    PaintOver(paint, Paint(1, 0.97f, 0.88f), Cover(fromSun - 0.075f, 4 * EraEdge));

    // Haze covers everything except the wicket. The trees stand in front of the horizon.
    const Paint shade = FromColor(look.shade), hazy = glm::mix(shade, FromColor(look.low), 0.18f + 0.3f * glow);
    const auto  paintThings = [&](bool isNear) {
        for (const Thing thing : look.things)
            if ((thing == Thing::Tree) == isNear)
                PaintOver(paint, hazy, Cover(GetDistance(thing, place), EraEdge));
    };
    // Noise changes faster upwards than across, which draws the grass out into flat streaks.
    const Paint grass = FromColor(look.ground) * (0.75f + 0.9f * glow + 0.2f * SoftNoise({ place.x * 60, place.y * 160, 2 }));
    paintThings(false);
    PaintOver(paint, grass, Cover(place.y - Horizon - 0.012f * std::sin(place.x * 5), EraEdge));
    paintThings(true);
    PaintOver(paint, shade, Cover(DistanceToWicket(place), EraEdge));
    // Near the sun the grass can get brighter than 1, which a picture can't hold.
    return glm::min(paint, Paint(1));
}

void BakeEras(Baking& baking)
{
    for (const auto& [name, look] : ReadRecord<std::map<std::string, EraLook>>(baking))
        baking.Write("Textures/LegendCampaign/" + name + ".png",
                     WritePng(PaintImage(Width, Height, [&look = look](Vector2 part) {
                         // Rows of the picture count from the top, but heights here count from the
                         // ground.
                         return Vector4(PaintEraAt(look, { part.x * Wide, 1 - part.y }), 1);
                     })));
}

const Recipe s_Eras({ .files = "Cast/Eras.json", .bake = &BakeEras });
}
