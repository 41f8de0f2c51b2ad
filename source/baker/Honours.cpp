// Pictures of leagues' badges and tournaments' trophies, for the menus.

#include "baker/Records.h"
#include "baker/painting/Emblem.h"
#include "baker/painting/Painting.h"
#include "baker/painting/StrokeFont.h"
#include "core/defines/TournamentType.h"
#include "data/tables/GameDataReader.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>
#include <set>

namespace
{
constexpr int   PictureSize = 256;
constexpr float Edge        = 1.5f / PictureSize;  // softness of outlines, in parts of the picture

// A trophy has a round cross-section. The profile says how wide it is at each height, from the foot up, in parts of the
// picture.
struct TrophyLook
{
    std::vector<TournamentType> tournaments;
    // Heights must rise from point to point: GetRadius searches them as a sorted list, and slopes
    // are divided by the step between them.
    std::vector<Vector2>        profile;  // height and radius
    Color                       metal{ 0.95f, 0.72f, 0.25f, 1 };
    Color                       foot{ 0.22f, 0.12f, 0.08f, 1 };
    float                       footHeight = 0.12f;
    float                       handles    = 0;  // the height of their middle; 0: no handles
    Emblem                      emblem     = Emblem::Star;
    float                       emblemAt   = 0;  // the height of its middle; 0: no emblem
};
}

REFLECT(TrophyLook)
{
    FIELD(tournaments);
    FIELD(profile);
    FIELD(metal);
    FIELD(foot);
    FIELD(footHeight);
    FIELD(handles);
    FIELD(emblem);
    FIELD(emblemAt);
}

namespace
{
// What has been painted at one point so far. A cover of 0 means that nothing is there yet, and the
// final cover becomes the picture's alpha.
struct Layer
{
    Paint paint = Paint(0);
    float cover = 0;
};

void Put(Layer& below, Paint paint, float cover)
{
    // The first paint on an empty layer goes on in full, or its soft outline would mix with the
    // black beneath. With a cover of 0.4 it keeps its pure colour and only the alpha is 0.4. Over
    // something solid, the same cover mixes in 40 % and the alpha stays 1.
    PaintOver(below.paint, paint, below.cover > 0 ? cover : 1);
    below.cover = std::max(below.cover, cover);
}

// The brightness of polished metal, by the direction of its surface: it reflects a window on the left, dark walls, and some
// light on the right.
Paint Polish(Paint metal, Vector3 normal)
{
    // A soft vertical band of light, brightest where the normal's x is -0.42. At 0.16 to either
    // side it has fallen to about 0.37.
    const float window  = std::exp(-std::pow((normal.x + 0.42f) / 0.16f, 2.0f));
    const float glimpse = std::exp(-std::pow((normal.x - 0.68f) / 0.09f, 2.0f));
    const float light   = 0.30f + 0.42f * Clamp01(normal.z) + 0.22f * Clamp01(normal.y);
    return glm::min(metal * light + glm::mix(metal, Paint(1), 0.6f) * (0.62f * window + 0.30f * glimpse), Paint(1));
}

// How fast the radius grows at a point of the profile. 0 where it changes direction, so that the curve stays within the points.
float GetGrowth(const std::vector<Vector2>& profile, std::size_t point)
{
    // The curve is level at both ends of the profile, which also spares the slopes a neighbour
    // that doesn't exist.
    if (point == 0 || point + 1 >= profile.size())
        return 0;
    const auto  getSlope = [](Vector2 step) { return step.y / step.x; };
    const float before = getSlope(profile[point] - profile[point - 1]), after = getSlope(profile[point + 1] - profile[point]);
    // The harmonic mean stays close to the gentler slope: 1 and 3 give 1.5, not 2. The test for
    // the sign also keeps the sum from being 0 in the division.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

// A smooth curve through the points of the profile. Below the first point, and from the last one
// upwards, the radius is 0, which callers take as "no trophy here".
float GetRadius(const std::vector<Vector2>& profile, float height)
{
    const auto next = std::ranges::upper_bound(profile, height, {}, [](Vector2 point) { return point.x; });
    if (next == profile.begin() || next == profile.end())
        return 0;
    const auto    to    = static_cast<std::size_t>(next - profile.begin());
    const Vector2 step  = profile[to] - profile[to - 1];
    const float   t     = (height - profile[to - 1].x) / step.x;
    // Both terms vanish at t = 0 and t = 1, so growth bends the curve between the points but never
    // moves it off them. Without growth, halfway between radii of 0.10 and 0.20 it gives 0.15.
    const float   grown = GetGrowth(profile, to - 1) * t * (1 - t) * (1 - t) - GetGrowth(profile, to) * t * t * (1 - t);
    return profile[to - 1].y + step.y * t * t * (3 - 2 * t) + step.x * grown;
}

// Paints the handles first and the body over them, so that the body hides the inner part of their
// rings.
Vector4 PaintTrophyAt(const TrophyLook& look, Vector2 part)
{
    const Vector2 place(part.x - 0.5f, 1 - part.y);
    const Paint   metal = FromColor(look.metal);
    Layer         layer;
    if (look.handles > 0)
    {
        constexpr float Reach = 0.115f, Rod = 0.018f;
        // The ring's middle lies just outside the body at that height, so handles follow the
        // profile when it changes. Taking the absolute x below mirrors one handle to the other
        // side.
        const Vector2   middle(GetRadius(look.profile, look.handles) + 0.02f, look.handles);
        const Vector2   from    = Vector2(std::abs(place.x), place.y) - middle;
        const float     outside = glm::length(from) - Reach;
        // Runs from -1 at the rod's inner side to 1 at its outer side. The clamp keeps the root
        // below from getting a negative number.
        const float     across  = std::clamp(outside / Rod, -1.0f, 1.0f);
        Put(layer, Polish(metal, { across, 0.3f, std::sqrt(1 - across * across) }), Cover(std::abs(outside) - Rod, Edge));
    }

    const float radius = GetRadius(look.profile, place.y);
    const float inside = Cover(std::abs(place.x) - radius, Edge);
    // Beside, above and below the body only handles can show. Leaving here also protects the
    // division by the radius.
    if (radius <= 0 || inside <= 0)
        return { layer.paint, layer.cover };

    // A body that widens upwards turns its surface down, and one that narrows turns it up. Just
    // under the top the radius above is already 0, so the rim faces steeply upwards.
    const float   slope  = (GetRadius(look.profile, place.y + Edge) - radius) / Edge;
    const float   across = std::clamp(place.x / radius, -1.0f, 1.0f);
    const Vector3 normal = glm::normalize(Vector3(across, -slope * 0.6f, std::sqrt(1 - across * across) + 0.05f));
    Paint         paint  = Polish(place.y < look.footHeight ? FromColor(look.foot) : metal, normal);
    if (look.emblemAt > 0)
    {
        constexpr float Size   = 0.17f;
        // The arcsine measures along the round surface instead of straight across, so the emblem
        // wraps around the body. At half of a radius of 0.2, that is 0.105 instead of 0.1.
        const Vector2   around = Vector2(std::asin(across) * radius, place.y - look.emblemAt) / Size;
        // Distances are in sizes of the emblem here, so the softness has to be divided by the
        // size, too.
        PaintOver(paint, paint * 0.45f, Cover(DistanceToEmblem(look.emblem, around), Edge / Size));
    }
    Put(layer, paint, inside);
    return { layer.paint, layer.cover };
}

void BakeTrophies(Baking& baking)
{
    baking.DependOnTypes();  // on the tournaments' names, which content can add
    // NONE counts as known from the start, because it needs no trophy.
    std::set<TournamentType> known{ TournamentType::NONE };
    for (const TrophyLook& look : ReadRecord<std::vector<TrophyLook>>(baking))
    {
        // With fewer than two points GetRadius finds 0 at any height, and the body would be
        // invisible.
        if (look.profile.size() < 2)
            baking.Fail("A trophy has no profile. Give it the radius at two heights at least.");
        // Tournaments that share a look get the same picture, so it is painted once for all of
        // them.
        const ImageData picture = PaintImage(PictureSize, PictureSize, [&](Vector2 part) { return PaintTrophyAt(look, part); });
        for (const TournamentType tournament : look.tournaments)
        {
            known.insert(tournament);
            baking.Write("Textures/Trophy/" + ToText(tournament) + ".png", WritePng(picture));
        }
    }
    for (const EnumValue& tournament : Type::Of<TournamentType>().GetEnumValues())
        if (!known.contains(static_cast<TournamentType>(tournament.value)))
            baking.Fail("Nobody can win " + tournament.name + ": it has no trophy. Name it with one of them.");
}

// A shield in its league's colour. The strokes on it count down to the next league.
Vector4 PaintBadgeAt(Paint color, std::string_view strokes, Vector2 part)
{
    constexpr float RimWidth = 0.05f;
    const Vector2   place(part.x - 0.5f, 0.5f - part.y);
    const float     toEdge = DistanceToEmblem(Emblem::Shield, place);
    // Rounds the rim: 1 at the shield's outer edge, 0 in the middle of the rim and -1 at its inner
    // edge, 0.05 further in.
    const float     slant  = std::clamp((toEdge + RimWidth / 2) / (RimWidth / 2), -1.0f, 1.0f);

    const Paint steel  = glm::mix(color, Paint(0.85f), 0.55f);
    Paint       ground = color * (0.75f + 0.6f * part.x * (1 - part.y));
    PaintOver(ground, ground * 1.25f, 0.5f * Cover(place.y - place.x * 0.5f, Edge));
    PaintOver(ground, Polish(steel, glm::normalize(Vector3(slant * 0.8f, place.y, 0.7f))), Cover(-toEdge - RimWidth, Edge));

    constexpr float LetterHeight = 0.38f, Weight = 0.62f;
    // How many units of the stroke font fit into the whole picture. Places are multiplied by it to
    // get onto the text, and the distance found there is divided by it to get back.
    const float     unit = StrokeFont::CapitalHeight / LetterHeight;
    const Vector2   onText((place.x * unit) + StrokeFont::GetWidth(strokes) / 2,
                           (place.y - 0.03f) * unit + StrokeFont::CapitalHeight / 2);
    if (!strokes.empty())
        PaintOver(ground, Paint(0.98f), Cover((StrokeFont::GetDistance(strokes, onText) - Weight) / unit, Edge));
    else  // the lowest league has no strokes, only a ball
        PaintOver(ground, Paint(0.90f), Cover(DistanceToEmblem(Emblem::Ring, place / 0.42f) * 0.42f, Edge));
    // The rim was painted beyond the shield as well; the alpha cuts it off at the outline.
    return { glm::min(ground, Paint(1)), Cover(toEdge, Edge) };
}

void BakeBadges(Baking& baking)
{
    for (const EnumValue& value : Type::Of<MPPlayerRank>().GetEnumValues())
    {
        const auto        rank    = static_cast<MPPlayerRank>(value.value);
        // The last character of a rank's name is its number of strokes: a name that ends in 3 gets
        // "III". Ranks other than Gully therefore need a digit from 1 to 9 at the end.
        const std::string strokes = rank == MPPlayerRank::Gully ? "" : std::string(value.name.back() - '0', 'I');
        const Paint       color   = FromColor(GameDataReader::GetColor(rank));
        baking.Write("LeagueIcons/" + value.name + ".png", WritePng(PaintImage(PictureSize, PictureSize, [&](Vector2 part) {
                         return PaintBadgeAt(color, strokes, part);
                     })));
    }
}

const Recipe s_Trophies({ .files = "Cast/Trophies.json", .bake = &BakeTrophies });
const Recipe s_Badges({ .names = { "league badges" }, .bake = &BakeBadges });
}
