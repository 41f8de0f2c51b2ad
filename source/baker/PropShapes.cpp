// Simple shapes that content/Props scales and combines, and the cups of all tournaments.

#include "baker/Records.h"
#include "baker/Turner.h"
#include "engine/drawing/MeshFile.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>
#include <glm/gtx/spline.hpp>

namespace
{
// The shape of a cup in content/Cast/Trophies.json. The recipe for its pictures checks the other fields.
struct CupShape
{
    // Each of these gets its own mesh, named after it, with the same shape.
    std::vector<std::string> tournaments;
    // The first two points belong to the foot and the rest to the metal. BakeCups skips a shape
    // with fewer than four.
    std::vector<Vector2>     profile;  // height and radius, from the foot up
    // Height of the middle of both handles; at 0 the cup has none.
    float                    handles = 0;
};
}

REFLECT(CupShape)
{
    FIELD(tournaments);
    FIELD(profile);
    FIELD(handles);
}

namespace
{
MeshData TurnShape(std::span<const ProfilePoint> profile, int sides)
{
    Turner turner;
    turner.AddTurned(profile, sides);
    turner.EndPart();
    return turner.Finish();
}

// A sheet of `columns` by `rows` quads, visible from both sides. `place` gets a position as parts of its width and height.
MeshData MakeSheet(int columns, int rows, const std::function<Vector3(Vector2)>& place)
{
    constexpr float Nearby = 0.01f;

    MeshData mesh;
    // Each side has its own vertices, because their normals are opposite.
    for (const float side : { 1.0f, -1.0f })
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column)
            {
                const Vector2 part   = Vector2(column, row) / Vector2(columns, rows);
                const Vector3 at     = place(part);
                // The slope comes from two points 0.01 further on, so `place` is also asked for
                // parts up to 1.01 and must work there. Its two directions must not be parallel,
                // or the normal has no length.
                const Vector3 normal = glm::cross(place(part + Vector2(0, Nearby)) - at, place(part + Vector2(Nearby, 0)) - at);
                const auto    here   = static_cast<std::uint32_t>(mesh.vertices.size());
                mesh.vertices.push_back(
                    { .position = at, .normal = side * glm::normalize(normal), .texture = { part.x, 1 - part.y } });
                // A quad is added at its last corner, when its other three vertices exist. The
                // first row and column only supply vertices.
                if (row == 0 || column == 0)
                    continue;
                // The vertex one row down: each row has columns + 1 of them, so with 16 columns it
                // is 17 back.
                const std::uint32_t below = here - static_cast<std::uint32_t>(columns) - 1;
                // Swapping these two corners reverses the winding for the other side, in step with
                // its normal.
                const std::uint32_t first = side > 0 ? here - 1 : below, second = side > 0 ? below : here - 1;
                mesh.indices.insert(mesh.indices.end(), { below - 1, first, here, below - 1, here, second });
            }
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}

MeshData MakeUnitBox()
{
    MeshData mesh;
    for (const Vector3 normal : { Right, -Right, Up, -Up, Forward, -Forward })
    {
        // `up` must not be parallel to the normal, or the cross product is zero; the top and
        // bottom therefore use Forward.
        const Vector3 up = normal.y == 0 ? Up : Forward, across = glm::cross(normal, up);
        const auto    first = static_cast<std::uint32_t>(mesh.vertices.size());
        // Each face has four vertices of its own, 24 in all, so that the edges stay sharp. Halving
        // the sums puts every corner at 0.5 or -0.5 on each axis.
        for (const Vector2 corner : { Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1) })
            mesh.vertices.push_back({ .position = (normal + across * corner.x + up * corner.y) / 2.0f, .normal = normal });
        mesh.indices.insert(mesh.indices.end(), { first, first + 1, first + 2, first, first + 2, first + 3 });
    }
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}

// A net, visible from both sides. It stands upright, with its middle at 0.
MeshData MakeNet(Vector2 size)
{
    constexpr float Cell = 0.14f, Cord = 0.012f, Hem = 0.05f;

    MeshData   mesh;
    // `from` is the lower left corner and `to` the upper right one; with only one axis exchanged,
    // the winding would no longer fit the normals.
    const auto addCord = [&mesh](Vector2 from, Vector2 to) {
        for (const float side : { 1.0f, -1.0f })
        {
            const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
            for (const Vector2 corner : { from, Vector2(from.x, to.y), to, Vector2(to.x, from.y) })
                mesh.vertices.push_back({ .position = Vector3(corner, 0), .normal = -Forward * side });
            if (side > 0)
                mesh.indices.insert(mesh.indices.end(), { first, first + 1, first + 2, first, first + 2, first + 3 });
            else
                mesh.indices.insert(mesh.indices.end(), { first, first + 2, first + 1, first, first + 3, first + 2 });
        }
    };
    const Vector2 half  = size / 2.0f;
    // Rounds down, and the cords are then spread over the whole size, so cells are never smaller
    // than Cell: 3.2 / 0.14 gives 22 cells of about 0.145. Each side must be at least 0.14 long,
    // or the loops divide by zero.
    const auto    count = glm::ivec2(size / Cell);
    for (int column = 0; column <= count.x; ++column)
    {
        const float x     = -half.x + size.x * static_cast<float>(column) / static_cast<float>(count.x);
        // The outer cords are centred on the border, so the hem reaches 0.025 beyond `size` on
        // each side.
        const float width = column == 0 || column == count.x ? Hem : Cord;
        addCord({ x - width / 2, -half.y }, { x + width / 2, half.y });
    }
    for (int row = 0; row <= count.y; ++row)
    {
        const float y     = -half.y + size.y * static_cast<float>(row) / static_cast<float>(count.y);
        const float width = row == 0 || row == count.y ? Hem : Cord;
        addCord({ -half.x, y - width / 2 }, { half.x, y + width / 2 });
    }
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}

// The nets around the batsman's end of a practice pitch
void BakeNets(Baking& baking)
{
    constexpr float Length = 17, Width = 4.4f, Height = 3.2f;

    baking.Write("Models/Props/NetSide.mesh", WriteMesh(MakeNet({ Length, Height })));
    baking.Write("Models/Props/NetBack.mesh", WriteMesh(MakeNet({ Width, Height })));
    // Made upright like the others, with Length as its height, so it has to be laid flat where it
    // is placed.
    baking.Write("Models/Props/NetRoof.mesh", WriteMesh(MakeNet({ Width, Length })));
}

// All are one metre wide.
void BakePropShapes(Baking& baking)
{
    constexpr ProfilePoint Cylinder[] = { { -0.5f, 0 },   { -0.5f, 0.5f }, { -0.5f, 0.5f },
                                          { 0.5f, 0.5f }, { 0.5f, 0.5f },  { 0.5f, 0 } };
    // The underside from the middle out to the edge, then the top back to the middle, 0.02 higher
    // there: a thin shell.
    constexpr ProfilePoint Canopy[]   = { { 0.22f, 0 },     { 0.16f, 0.3f }, { 0, 0.5f }, { 0, 0.5f },
                                          { 0.11f, 0.41f }, { 0.2f, 0.22f }, { 0.24f, 0 } };
    constexpr int          SphereRows = 10;

    std::vector<ProfilePoint> sphere;
    for (int row = 0; row <= SphereRows; ++row)
    {
        const float angle = Pi * (static_cast<float>(row) / SphereRows - 0.5f);
        sphere.push_back({ std::sin(angle) / 2, std::cos(angle) / 2 });
    }
    // The edge at x = 0 is straight and still, as if tied to a pole. Towards the free end the
    // cloth sags by up to 0.12 and its waves grow up to 0.07; the share of y in the sine makes the
    // folds slant.
    const auto cloth = [](Vector2 part) {
        return Vector3(part.x, part.y - 0.5f - 0.12f * part.x * part.x, 0.07f * part.x * std::sin(9 * part.x + 2.5f * part.y));
    };
    baking.Write("Models/Props/Box.mesh", WriteMesh(MakeUnitBox()));
    baking.Write("Models/Props/Cylinder.mesh", WriteMesh(TurnShape(Cylinder, 48)));
    baking.Write("Models/Props/Sphere.mesh", WriteMesh(TurnShape(sphere, 16)));
    baking.Write("Models/Props/Canopy.mesh", WriteMesh(TurnShape(Canopy, 8)));
    baking.Write("Models/Props/Cloth.mesh", WriteMesh(MakeSheet(16, 6, cloth)));
}

// Adds points to a profile, because corners would be visible in close pictures.
std::vector<ProfilePoint> SmoothProfile(std::span<const Vector2> points)
{
    constexpr int Steps = 4;

    std::vector<ProfilePoint> smooth;
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        for (int step = 0; step < Steps; ++step)
        {
            // The curve passes through each given point at step 0. At both ends the missing
            // neighbour is replaced by the end point itself.
            const Vector2 place = glm::catmullRom(points[i > 0 ? i - 1 : 0], points[i], points[i + 1],
                                                  points[std::min(i + 2, points.size() - 1)], static_cast<float>(step) / Steps);
            // The curve can swing past its points, and a radius below 0 would turn the surface
            // inside out.
            smooth.push_back({ place.x, std::max(place.y, 0.0f) });
        }
    // The steps stop at 3/4 of the last stretch, so the end is added here: 5 points become 17.
    // `points` must not be empty.
    smooth.push_back({ points.back().x, points.back().y });
    return smooth;
}

// A metre high, metal on a foot.
MeshData MakeCup(const CupShape& shape)
{
    constexpr int   Sides = 32, HandlePoints = 12;
    constexpr float HandleRadius = 0.13f;

    const Vector2             bottom = shape.profile[0], foot = shape.profile[1], rim = shape.profile.back();
    std::vector<ProfilePoint> metal = SmoothProfile(std::span(shape.profile).subspan(2));
    // Closes the cup with a shallow cone inside: from the rim down to the axis, half the rim's
    // radius deeper. A rim at height 1 with radius 0.2 ends at 0.9.
    metal.insert(metal.end(), { { rim.x, rim.y }, { rim.x - rim.y / 2, 0 } });

    Turner turner;
    turner.AddTurned(metal, Sides);
    for (const float side : { -1.f, 1.f })
    {
        std::vector<Vector3> handle;
        // Without handles this adds no points, and AddRod gets an empty path.
        for (int i = 0; i <= HandlePoints && shape.handles > 0; ++i)
        {
            // Covers 234 degrees, more than a half circle, so both ends bend back to about 0.06
            // inside 0.9 of the rim's radius and meet the cup there.
            const float angle = 1.3f * Pi * (static_cast<float>(i) / HandlePoints - 0.5f);
            handle.emplace_back(side * (0.9f * rim.y + HandleRadius * std::cos(angle)),
                                shape.handles + HandleRadius * std::sin(angle), 0);
        }
        turner.AddRod(handle, 0.016f, 8);
    }
    turner.EndPart();
    // Starts at height 0, whatever height the first point has, and closes at the height where the
    // metal begins.
    const ProfilePoint base[] = { { 0, 0 },           { 0, bottom.y },    { 0, bottom.y },
                                  { foot.x, foot.y }, { foot.x, foot.y }, { shape.profile[2].x, 0 } };
    turner.AddTurned(base, Sides);
    turner.EndPart();
    return turner.Finish();
}

void BakeCups(Baking& baking)
{
    std::vector<CupShape>               shapes;
    // Drops only what ReadJson finds; ReadText itself still reports a missing file.
    [[maybe_unused]] const TextProblems others = ReadJson(baking.ReadText("Cast/Trophies.json"), shapes);  // ignores others
    for (const CupShape& shape : shapes)
        for (const std::string& tournament : shape.tournaments)
            if (shape.profile.size() > 3)
                baking.Write(fmt::format("Models/Props/Cups/{}.mesh", tournament), WriteMesh(MakeCup(shape)));
}

// Separate jobs, so a change in Trophies.json makes only the cups again.
const Recipe s_PropShapes({ .names = { "PropShapes" }, .bake = &BakePropShapes });
const Recipe s_PracticeNets({ .names = { "PracticeNets" }, .bake = &BakeNets });
const Recipe s_Cups({ .names = { "Cups" }, .bake = &BakeCups });
}
