/*
 * Builds the land beyond the stands as one simple mesh. GetCountry picks colours, numbers of
 * houses and trees, and roads or a beach for the horizon of the plan; MakeCountry then lays rings
 * of land, adds roads with lamps, and scatters houses and trees clear of them. All random choices
 * come from one generator with a fixed seed, in this order, so the day and night meshes have the
 * same layout and differ only in light. Changing how many numbers an early step draws moves
 * everything after it.
 */
#include "baker/ground/Site.h"

#include <algorithm>
#include <array>
#include <cmath>

// The land around a ground is only seen from above, so it is simple, and low enough to be hidden by the stands for cameras on
// the field.
namespace
{
// Nine edges make eight rings, which get wider with the distance.
constexpr std::array RingEdges{ 100.0f, 150.0f, 205.0f, 270.0f, 350.0f, 460.0f, 640.0f, 900.0f, 1500.0f };
// The first of these is also where the streets begin.
constexpr std::array RingRoads{ 152.0f, 268.0f, 430.0f };
// The streets end where the houses and trees do, too. Steps of 36 degrees make ten streets, each 9
// m wide.
constexpr float      StreetsTo = 640, DegreesBetweenStreets = 36, HalfRoad = 4.5f;
constexpr float      OnLand   = 0.35f;   // metres: roads must not flicker
constexpr float      Spill    = 0.22f;   // the light that reaches it from the floodlights
// At 200 m, walls may be 7 m high. A pitched roof still comes on top of that.
constexpr float      MostRise = 0.035f;  // of a house, by its distance from the pitch

// What GetCountry doesn't set keeps the defaults here, which suit meadows.
struct Country
{
    std::array<Paint, 4> land;
    std::array<Paint, 3> walls, roofs;
    // These are attempts: Scatter drops the ones that would stand on a road.
    int                  houses = 170, trees = 220;
    bool                 hasRoads = true, hasFlatRoofs = false;
    // 0 means no sea. It should be one of RingEdges, because a ring is either all land or all
    // water: with 180, sand would still reach to 205.
    float                beachTo = 0;  // beyond lies the sea
};

Country GetCountry(HorizonKind kind)
{
    const std::array<Paint, 4> meadows{ FromHex(0x5F8A4C), FromHex(0x769A57), FromHex(0x4F7A4A), FromHex(0x8A9E60) };
    const std::array<Paint, 4> sand{ FromHex(0xDDBE88), FromHex(0xD2AF78), FromHex(0xE6CC9C), FromHex(0xC9A56C) };
    const std::array<Paint, 3> plaster{ Paint(0.90f, 0.87f, 0.80f), Paint(0.84f, 0.80f, 0.74f), Paint(0.93f) };
    const std::array<Paint, 3> tiles{ FromHex(0xA8563E), FromHex(0x8A4A3A), FromHex(0x5C6470) };
    switch (kind)
    {
    case HorizonKind::City:
        return { .land         = { FromHex(0x8C948C), FromHex(0x7F8A80), FromHex(0x5F8A4C), FromHex(0x999A92) },
                 .walls        = { FromHex(0xC8B49C), FromHex(0xB8BEC8), FromHex(0xD8D0C0) },
                 .roofs        = tiles,
                 .houses       = 230,
                 .trees        = 120,
                 .hasFlatRoofs = true };
    // Without roads, because the land ends at 205 m, but streets would run on to 640 m over the
    // water.
    case HorizonKind::Sea:
        return { .land     = sand,
                 .walls    = { FromHex(0xF0A8A0), FromHex(0xF0DC8C), FromHex(0x9CD0D0) },
                 .roofs    = { FromHex(0x2E8FA8), FromHex(0xD8704C), Paint(0.93f) },
                 .houses   = 26,
                 .trees    = 0,
                 .hasRoads = false,
                 .beachTo  = 205 };
    case HorizonKind::Dunes:
        return { .land         = sand,
                 .walls        = { Paint(0.95f, 0.92f, 0.85f), FromHex(0xE8D8B8), Paint(0.95f) },
                 .roofs        = tiles,
                 .houses       = 130,
                 .trees        = 0,
                 .hasFlatRoofs = true };
    default: return { .land = meadows, .walls = plaster, .roofs = tiles };
    }
}

template <std::size_t Count>
Paint Choose(const std::array<Paint, Count>& paints, Random& random)
{
    // The upper limit of Int is exclusive, so the index stays within the array. The factor varies
    // the brightness, so that equal paints don't look like copies.
    return paints[static_cast<std::size_t>(random.Int(0, Count))] * random.Float(0.93f, 1.05f);
}

// The paint is chosen anew for each of the 24 sectors: land becomes patchy, while roads pass a
// function that returns the same paint each time.
void AddRing(Masonry& masonry, float from, float to, float height, const std::function<Paint()>& choosePaint)
{
    constexpr float Step = 15;
    for (float turn = 0; turn < 360; turn += Step)
        masonry.AddArc(turn, turn + Step, { from, height }, { to, height }, { .paint = choosePaint(), .lamps = Spill });
}

void AddLand(Masonry& masonry, const Country& country, Random& random)
{
    const Paint shallow = FromHex(0x62C4CC), deep = FromHex(0x1E86B0);
    for (std::size_t i = 0; i + 1 < RingEdges.size(); ++i)
    {
        // Without the first test, a country with no sea would be all water, as every edge is
        // beyond 0.
        const bool  isSea = country.beachTo > 0 && RingEdges[i] >= country.beachTo;
        // The water gets deeper by its distance from the beach: with a beach to 205, the ring from
        // 350 has 145 / 300, about 0.48 of the deep colour, and those from 640 on have all of it.
        const Paint water = glm::mix(shallow, deep, Clamp01((RingEdges[i] - country.beachTo) / 300));
        AddRing(masonry, RingEdges[i], RingEdges[i + 1], 0, [&] { return isSea ? water : Choose(country.land, random); });
    }
}

void AddStreetLamp(Masonry& masonry, Vector3 place)
{
    constexpr float HalfSize = 0.9f;
    const auto      at       = [&](float x, float z) { return place + Vector3(x, 0, z) * HalfSize; };
    // A flat patch that glows only at night, since the land is seen from above.
    masonry.AddQuad(at(-1, -1), at(1, -1), at(1, 1), at(-1, 1), { .paint = Paint(0.6f), .glow = { 0, 1, LampLight } });
}

void AddRoads(Masonry& masonry)
{
    constexpr float MetresBetweenLamps = 42;
    const Paint     asphalt(0.50f, 0.51f, 0.52f);

    for (const float radius : RingRoads)
    {
        masonry.SetPlace();
        AddRing(masonry, radius - HalfRoad, radius + HalfRoad, OnLand, [&] { return asphalt; });
        // The same distance in metres needs a smaller angle on a larger circle: about 15.8 degrees
        // at 152 m, but 9 at 268 m. The last gap of a circle may be shorter.
        const float step = MetresBetweenLamps / radius * DegreesPerRadian;
        for (float turn = 0; turn < 360; turn += step)
            AddStreetLamp(masonry, AtTurn(turn, radius, 2 * OnLand));
    }
    // GetIsOnRoad repeats the start at 20 degrees; the two must change together.
    for (float turn = 20; turn < 360; turn += DegreesBetweenStreets)
    {
        // Turns the place, so that the street can be drawn straight along z. The ring roads above
        // set it back for themselves.
        masonry.SetPlace(turn);
        masonry.AddQuad({ -HalfRoad, OnLand, RingRoads.front() }, { HalfRoad, OnLand, RingRoads.front() },
                        { HalfRoad, OnLand, StreetsTo }, { -HalfRoad, OnLand, StreetsTo },
                        { .paint = asphalt, .lamps = Spill });
        for (float along = RingRoads.front() + 20; along < StreetsTo; along += MetresBetweenLamps)
            AddStreetLamp(masonry, { 0, 2 * OnLand, along });
    }
}

bool GetIsOnRoad(float turn, float radius, float clear)
{
    // The distance along the circle to the nearest street. At 57 degrees and 200 m, the remainder
    // is 1 degree or about 3.5 m, so a house that needs 9 m clear of the road's edge is refused.
    const float aside = std::remainder(turn - 20, DegreesBetweenStreets) * RadiansPerDegree * radius;
    return std::abs(aside) < clear + HalfRoad ||
           std::ranges::any_of(RingRoads, [&](float road) { return std::abs(radius - road) < clear + HalfRoad; });
}

void AddHouse(Masonry& masonry, const Country& country, float radius, Random& random)
{
    constexpr float LitShare = 0.45f, Lit = 0.15f, RoofRise = 0.55f, Eaves = 1.12f;

    const float   wide = country.hasFlatRoofs ? random.Float(5, 13) : random.Float(4, 6.5f);
    // Half sizes, as AddBox takes them. The smaller of the two limits wins: at 163 m no wall is
    // higher than about 5.7 m, even in a city.
    const Vector3 half(wide, std::min(radius * MostRise, random.Float(5, country.hasFlatRoofs ? 22.0f : 8.0f)) / 2,
                       wide * random.Float(0.6f, 1));
    const Finish  wall{ .paint = Choose(country.walls, random),
                        .lamps = Spill,
                        .glow  = { 0, random.Part() < LitShare ? Lit : 0, LampLight } };
    // Raised by half its height, so that it stands on the land.
    masonry.AddBox({ 0, half.y, 0 }, half, wall);
    if (country.hasFlatRoofs)
        return;

    const Finish roof{ .paint = Choose(country.roofs, random), .lamps = Spill };
    // The roof rises by 1.1 times half.z, so 4.4 m for a half depth of 4 m, and reaches 12 % past
    // the walls on all sides.
    const float  eaves = 2 * half.y, ridge = eaves + half.z * RoofRise * 2, x = half.x * Eaves, z = half.z * Eaves;
    masonry.AddQuad({ -x, eaves, -z }, { x, eaves, -z }, { x, ridge, 0 }, { -x, ridge, 0 }, roof);
    masonry.AddQuad({ x, eaves, z }, { -x, eaves, z }, { -x, ridge, 0 }, { x, ridge, 0 }, roof);
    // The gables close the roof at its outer edge and share the finish of the walls, so a lit
    // house glows there as well.
    masonry.AddTriangle({ x, eaves, -z }, { x, eaves, z }, { x, ridge, 0 }, wall);
    masonry.AddTriangle({ -x, eaves, z }, { -x, eaves, -z }, { -x, ridge, 0 }, wall);
}

// A cone with soft light looks like a tree from a distance.
void AddFarTree(Masonry& masonry, Random& random)
{
    constexpr int Sides  = 5;
    const float   radius = random.Float(3, 5.5f), height = random.Float(6, 10);
    const Paint   leaves = glm::mix(FromHex(0x33602F), FromHex(0x5F8C3E), random.Part());
    const Vector3 top(0, height, 0), middle(0, height * 0.2f, 0);
    for (int side = 0; side < Sides; ++side)
    {
        const auto at = [&](int corner) { return AtTurn(360.0f * static_cast<float>(corner) / Sides, radius, 0); };
        masonry.AddTriangle(at(side + 1), at(side), top, { .paint = leaves, .lamps = Spill, .middle = middle });
    }
}

// Evenly over the land near the ground, clear of the roads.
void Scatter(Masonry& masonry, const Country& country, int count, float clear, Random& random,
             const std::function<void(float radius)>& add)
{
    constexpr float From = 163;
    // On a beach, things keep `clear` metres from the water, as they do from roads.
    const float     to   = country.beachTo > 0 ? country.beachTo - clear : StreetsTo;
    for (int i = 0; i < count; ++i)
    {
        // Drawing the square of the radius spreads things evenly by area. The middle of the range
        // from 163 to 640 m becomes about 467 m rather than 401 m, as outer rings have more room.
        const float turn = random.Float(0, 360), radius = std::sqrt(random.Float(From * From, to * to));
        if (country.hasRoads && GetIsOnRoad(turn, radius, clear))
            continue;
        // `add` builds around its own origin; this moves it out to the chosen spot.
        masonry.SetPlace(turn, radius);
        add(radius);
    }
}
}

MeshData MakeCountry(const GroundPlan& plan, bool isNight)
{
    const Country country = GetCountry(plan.sky.kind);
    Masonry       masonry;
    Random        random(21);
    AddLand(masonry, country, random);
    if (country.hasRoads)
        AddRoads(masonry);
    Scatter(masonry, country, country.houses, 9, random, [&](float radius) { AddHouse(masonry, country, radius, random); });
    Scatter(masonry, country, country.trees, 4, random, [&](float) { AddFarTree(masonry, random); });

    constexpr float SectionMetres = 300;  // a quarter of it is in sight at once

    MeshData mesh      = masonry.Build(GetSiteLight(isNight));
    mesh.sectionMetres = SectionMetres;
    mesh.subMeshes.resize(1);
    return mesh;
}
