// Objects for showcases, for cards in the menus and for the store: a trophy, a ball as seen from very near, money and tickets.

#include "baker/Recipe.h"
#include "baker/Turner.h"
#include "baker/painting/Painting.h"
#include "engine/drawing/MeshFile.h"
#include "engine/files/Pictures.h"

#include <algorithm>
#include <array>

namespace
{
// 40 cm high: gold on a dark wooden foot.
MeshData MakeTrophy()
{
    // Points are height and radius. The line climbs the outside to the lip at 0.402, then goes
    // down inside to the axis at 0.235, which makes the bowl hollow. Its open lower end, 0.062
    // wide at height 0.09, stands on the foot's top, which has a radius of 0.07 there and hides
    // the opening.
    constexpr ProfilePoint Cup[]  = { { 0.09f, 0.062f },  { 0.1f, 0.062f },   { 0.108f, 0.045f }, { 0.12f, 0.024f },
                                      { 0.145f, 0.016f }, { 0.165f, 0.027f }, { 0.178f, 0.027f }, { 0.195f, 0.018f },
                                      { 0.215f, 0.034f }, { 0.24f, 0.068f },  { 0.275f, 0.092f }, { 0.32f, 0.104f },
                                      { 0.385f, 0.112f }, { 0.396f, 0.118f }, { 0.402f, 0.116f }, { 0.396f, 0.106f },
                                      { 0.32f, 0.094f },  { 0.26f, 0.07f },   { 0.235f, 0 } };
    constexpr ProfilePoint Foot[] = { { 0, 0.09f }, { 0.072f, 0.08f }, { 0.072f, 0.08f }, { 0.09f, 0.07f }, { 0.09f, 0 } };

    Turner turner;
    turner.AddTurned(Cup, 40);
    for (const float side : { -1.f, 1.f })
    {
        std::vector<Vector3> handle;
        for (int i = 0; i <= 16; ++i)
        {
            // Runs from -90 to 90 degrees. Both ends are 0.098 from the axis, at heights 0.245 and
            // 0.365, and the middle is 0.173 away.
            const float angle = Pi * (static_cast<float>(i) / 16 - 0.5f);
            handle.emplace_back(side * (0.098f + 0.075f * std::cos(angle)), 0.305f + 0.06f * std::sin(angle), 0);
        }
        turner.AddRod(handle, 0.009f, 10);
    }
    // The handles are added before this call, so they share the cup's part; the foot becomes the
    // second one.
    turner.EndPart();
    turner.AddTurned(Foot, 40);
    turner.EndPart();
    return turner.Finish();
}

// 7.2 cm across, with every stitch of its seam.
MeshData MakeNearBall()
{
    constexpr float Radius   = 0.036f;
    constexpr int   Rows     = 32;
    constexpr int   Stitches = 48;  // in each row
    // Thicker than in reality, so that it is visible in small pictures.
    constexpr float ThreadRadius = 0.0011f;

    std::vector<ProfilePoint> profile;
    for (int row = 0; row <= Rows; ++row)
    {
        // From pole to pole: row 0 is at height -0.036 with radius 0, and row 16 is the equator
        // with the full radius.
        const float angle = Pi * (static_cast<float>(row) / Rows - 0.5f);
        profile.push_back({ Radius * std::sin(angle), Radius * std::cos(angle) });
    }
    Turner turner;
    turner.AddTurned(profile, 64);
    turner.EndPart();

    for (const float height : { -0.0062f, -0.0022f, 0.0022f, 0.0062f })
        for (int stitch = 0; stitch < Stitches; ++stitch)
        {
            // The ball's radius at this height, about 0.0355 for 0.0062. The thread's middle line
            // thus lies on the leather, and about half of its thickness stands out.
            const float          radius = std::sqrt(Radius * Radius - height * height);
            std::vector<Vector3> thread;
            for (const float part : { 0.1f, 0.35f, 0.65f })
            {
                // A stitch fills 0.1 to 0.65 of its step of 7.5 degrees, and the rest of the step
                // separates it from the next one.
                const float angle = 2 * Pi * (static_cast<float>(stitch) + part) / Stitches;
                // Above the equator a stitch climbs from -0.00075 to 0.0009, and below it falls by
                // as much, so the rows mirror each other.
                const float lean  = (height > 0 ? 1.f : -1.f) * (part - 0.35f) * 0.003f;
                thread.emplace_back(std::cos(angle) * radius, height + lean, std::sin(angle) * radius);
            }
            turner.AddRod(thread, ThreadRadius, 6);
        }
    turner.EndPart();
    return turner.Finish();
}

// A metre across, with a raised rim and two slanted strokes on each face.
MeshData MakeCoin()
{
    constexpr float        Face = 0.035f, Rim = 0.055f, RimStart = 0.42f;
    // From the middle of the lower face around the edge to the middle of the upper one. The rim
    // stands 0.02 above the faces, and the edge bulges to 0.5 at height 0, which gives the full
    // metre.
    constexpr ProfilePoint Profile[] = {
        { -Face, 0 },     { -Face, RimStart },       { -Face, RimStart }, { -Rim, RimStart + 0.02f },
        { -Rim, 0.485f }, { -Rim, 0.485f },          { 0, 0.5f },         { Rim, 0.485f },
        { Rim, 0.485f },  { Rim, RimStart + 0.02f }, { Face, RimStart },  { Face, RimStart },
        { Face, 0 }
    };
    Turner turner;
    turner.AddTurned(Profile, 48);
    turner.EndPart();
    // The middle line of each rod lies in the face itself, so one half is sunk and the other
    // stands out as a ridge. Both faces get the same x and z.
    for (const float side : { -1.f, 1.f })
        for (const float x : { -0.1f, 0.1f })
            turner.AddRod(std::vector{ Vector3(x - 0.05f, side * Face, -0.2f), Vector3(x + 0.05f, side * Face, 0.2f) }, 0.045f,
                          8);
    turner.EndPart();
    return turner.Finish();
}

// A metre wide, and cut like a brilliant. Each facet is flat, and every second one has the light material.
MeshData MakeGem()
{
    constexpr int   Sides = 8;
    constexpr float Table = 0.3f, TableHeight = 0.26f, GirdleHeight = 0.06f, Point = -0.46f;

    MeshData                   mesh;
    std::vector<std::uint32_t> lightIndices;
    // One `side` is 45 degrees. Halves are allowed: they put the table's corners midway between
    // those of the girdle.
    const auto                 corner = [](float radius, float height, float side) {
        const float angle = 2 * Pi * side / Sides;
        return Vector3(radius * std::sin(angle), height, radius * std::cos(angle));
    };
    const auto add = [&](Vector3 a, Vector3 b, Vector3 c, bool isLight) {
        // The gem is convex and has 0 inside, so a normal that points towards 0 is turned round,
        // and b and c change places to keep the winding in step. Callers can therefore pass
        // corners in either order, but the three must not lie on one line, or there is no normal.
        Vector3 normal = glm::normalize(glm::cross(b - a, c - a));
        if (glm::dot(normal, a + b + c) < 0)
        {
            std::swap(b, c);
            normal = -normal;
        }
        for (const Vector3 place : { a, b, c })
        {
            (isLight ? lightIndices : mesh.indices).push_back(static_cast<std::uint32_t>(mesh.vertices.size()));
            // Corners are not shared between triangles; shared ones would need one normal for
            // several facets, and the gem would look round.
            mesh.vertices.push_back({ .position = place, .normal = normal });
        }
    };
    for (int i = 0; i < Sides; ++i)
    {
        const auto    side  = static_cast<float>(i);
        const bool    isOdd = i % 2 == 1;
        const Vector3 left = corner(0.5f, GirdleHeight, side), right = corner(0.5f, GirdleHeight, side + 1);
        const Vector3 upper = corner(Table, TableHeight, side + 0.5f), before = corner(Table, TableHeight, side - 0.5f);
        // Each side adds a wedge of the table, two crown triangles and one down to the point. All
        // wedges are light, so that the table looks like one facet. Of the 32 triangles, 16 are
        // light: 8 wedges and 2 on each of the 4 odd sides.
        add({ 0, TableHeight, 0 }, before, upper, true);
        add(left, right, upper, false);
        add(left, upper, before, isOdd);
        add(left, right, { 0, Point, 0 }, isOdd);
    }
    // Both counts are taken before the light indices are appended, as `dark` is also where they
    // start: { 0, 48 } and { 48, 48 }. The indices stay right, because both lists refer to the
    // same vertices.
    const auto dark  = static_cast<std::uint32_t>(mesh.indices.size());
    const auto light = static_cast<std::uint32_t>(lightIndices.size());
    mesh.indices.insert(mesh.indices.end(), lightIndices.begin(), lightIndices.end());
    mesh.subMeshes = { { 0, dark }, { dark, light } };
    return mesh;
}

// An upright plate from depth `back` to `front`. Every point of its outline must be visible from the middle.
void AddPlate(MeshData& mesh, std::span<const Vector2> outline, float back, float front)
{
    const auto add = [&mesh](std::initializer_list<Vector3> corners, Vector3 normal) {
        const auto start = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const Vector3 corner : corners)
            mesh.vertices.push_back({ .position = corner, .normal = normal });
        // A fan around the first corner: four corners give 0 1 2 and 0 2 3.
        for (std::uint32_t i = 2; i < corners.size(); ++i)
            mesh.indices.insert(mesh.indices.end(), { start, start + i - 1, start + i });
    };
    for (std::size_t i = 0; i < outline.size(); ++i)
    {
        const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
        // The edge turned to the right, which points outwards only if the outline runs
        // counterclockwise, with x to the right and y up. From (1, -1) to (1, 1) it gives (1, 0).
        // Two equal neighbours would leave nothing to normalize.
        const Vector2 outward = glm::normalize(Vector2(b.y - a.y, a.x - b.x));
        // The faces are fans around (0, 0), so the outline has to surround that point. `front` is
        // the smaller z, since its face looks along -z.
        add({ { 0, 0, front }, { b, front }, { a, front } }, { 0, 0, -1 });
        add({ { 0, 0, back }, { a, back }, { b, back } }, { 0, 0, 1 });
        add({ { a, front }, { b, front }, { b, back }, { a, back } }, { outward, 0 });
    }
}

// 1.3 m wide, with a bite out of each end, a star and a row of holes to tear it along.
MeshData MakeTicket()
{
    constexpr float HalfWidth = 0.65f, HalfHeight = 0.36f, Bite = 0.13f, Back = 0.025f, Front = -0.025f, Print = -0.035f;
    constexpr int   BiteSteps = 10, StarPoints = 5;

    std::vector<Vector2> paper;
    for (const float side : { -1.f, 1.f })
    {
        // Side -1 makes the right end from the bottom up, and side 1 the left end from the top
        // down, so the outline is counterclockwise as AddPlate needs it.
        paper.emplace_back(-side * HalfWidth, side * HalfHeight);
        paper.emplace_back(-side * HalfWidth, side * Bite);
        // Leaves out 0 and BiteSteps: those points are the bite's corners, added before and after
        // the loop, and doubling them would make edges without length. Step 5 is the deepest, at
        // 0.52 from the middle.
        for (int i = 1; i < BiteSteps; ++i)
        {
            const float angle = Pi * static_cast<float>(i) / BiteSteps;
            paper.emplace_back(-side * (HalfWidth - Bite * std::sin(angle)), side * Bite * std::cos(angle));
        }
        paper.emplace_back(-side * HalfWidth, -side * Bite);
        paper.emplace_back(-side * HalfWidth, -side * HalfHeight);
    }

    std::vector<Vector2> star;
    for (int i = 0; i < 2 * StarPoints; ++i)
    {
        // Ten points, 36 degrees apart, counterclockwise from the tip at the top; the odd ones are
        // the notches.
        const float angle  = Pi * static_cast<float>(i) / StarPoints;
        const float radius = i % 2 == 0 ? 0.2f : 0.09f;
        star.emplace_back(-radius * std::sin(angle), radius * std::cos(angle));
    }

    MeshData mesh;
    // Keeps `start` from call to call, so each part begins where the last one ended. Call it once
    // after each part's plates.
    auto     endPart = [&mesh, start = std::uint32_t{ 0 }]() mutable {
        const auto end = static_cast<std::uint32_t>(mesh.indices.size());
        mesh.subMeshes.push_back({ start, end - start });
        start = end;
    };
    // AddPlate needs the outline around 0, so the plate is made there and only its new vertices
    // are moved. It reaches from the paper's front to 0.01 before it: the star and the holes are
    // raised plates in the second part, not openings.
    const auto addMoved = [&mesh](std::span<const Vector2> outline, Vector2 move) {
        const std::size_t first = mesh.vertices.size();
        AddPlate(mesh, outline, Front, Print);
        for (std::size_t i = first; i < mesh.vertices.size(); ++i)
            mesh.vertices[i].position += Vector3(move, 0);
    };
    AddPlate(mesh, paper, Back, Front);
    endPart();
    constexpr Vector2 Hole[] = { { -0.018f, 0.04f }, { -0.018f, -0.04f }, { 0.018f, -0.04f }, { 0.018f, 0.04f } };
    addMoved(star, { -0.12f, 0 });
    for (const float y : { -0.27f, -0.135f, 0.f, 0.135f, 0.27f })
        addMoved(Hole, { 0.3f, y });
    endPart();
    return mesh;
}

// The ground as polished metal reflects it, from top to bottom: the sky, brightest above the stands, their dark roofs, and the
// grass.
ImageData PaintReflection()
{
    struct Band
    {
        float at, light;
    };
    constexpr std::array Bands{ Band{ 0, 0.80f },     Band{ 0.30f, 0.86f }, Band{ 0.43f, 1.0f },  Band{ 0.47f, 1.0f },
                                Band{ 0.51f, 0.60f }, Band{ 0.58f, 0.68f }, Band{ 0.76f, 0.94f }, Band{ 1.01f, 0.60f } };
    return PaintImage(4, 128, [&](Vector2 part) {
        // Finds the first band below this height. The first band is at 0 and the last at 1.01, so
        // for heights from 0 to 1 there is one on either side. At 0.49, halfway between 0.47 and
        // 0.51, the light is 0.8. Keep `at` rising, as the search and the division rely on it.
        const auto  next  = std::ranges::find_if(Bands, [&](const Band& band) { return band.at > part.y; });
        const Band &below = *next, &above = *std::prev(next);
        const float way = (part.y - above.at) / (below.at - above.at);
        return Vector4(Paint(Lerp(above.light, below.light, way)), 1);
    });
}

// Reads no sources, so only a change of code makes this job run again.
void BakePrizes(Baking& baking)
{
    baking.Write("Textures/Prizes/Reflection.png", WritePng(PaintReflection()));
    baking.Write("Models/Prizes/Ticket.mesh", WriteMesh(MakeTicket()));
    baking.Write("Models/Prizes/Coin.mesh", WriteMesh(MakeCoin()));
    baking.Write("Models/Prizes/Gem.mesh", WriteMesh(MakeGem()));
    baking.Write("Models/Prizes/Trophy.mesh", WriteMesh(MakeTrophy()));
    baking.Write("Models/Prizes/NearBall.mesh", WriteMesh(MakeNearBall()));
}

const Recipe s_Prizes({ .names = { "Prizes" }, .bake = &BakePrizes });
}
