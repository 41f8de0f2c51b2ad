/*
 * Builds two meshes from the plan of a room: one to look at, with light stored in its corners, and
 * a coarse one for touching. BakeRoom first expands the plan into a flat list of solids and lamps,
 * because the light must know all solids before the first vertex is made. RoomMesher then cuts the
 * solids into sheets of cells and asks RoomLight for the brightness at each corner that doesn't
 * glow. Sizes are checked in between, since an empty side would give a sheet without cells.
 */
#include "baker/Records.h"
#include "baker/rooms/RoomLight.h"
#include "engine/drawing/MeshData.h"
#include "engine/drawing/MeshFile.h"
#include "engine/reflection/Reflect.h"

#include <cmath>

REFLECT_ENUM(RoomSurface, Plain, Wood, Carpet, Brick, Net)

REFLECT(RoomSolid)
{
    FIELD(at);
    FIELD(size);
    FIELD(yaw);
    FIELD(color);
    FIELD(isRound);
    FIELD(glow);
    FIELD(surface);
}

REFLECT(RoomRepeat)
{
    FIELD(count);
    FIELD(step);
}

REFLECT(RoomPlacement)
{
    FIELD(thing);
    FIELD(at);
    FIELD(yaw);
    FIELD(repeats);
}

REFLECT(RoomLamp)
{
    FIELD(at);
    FIELD(towards);
    FIELD(coneDegrees);
    FIELD(color);
    FIELD(strength);
    FIELD(repeats);
}

REFLECT(RoomPlan)
{
    FIELD(ambient);
    FIELD(cellMetres);
    FIELD(solids);
    FIELD(things);
    FIELD(placements);
    FIELD(lamps);
}

namespace
{
// Returns the first place and all its repetitions. Counts multiply: 4 seats and then 3 rows give
// 12 places. A count of 1 or less adds nothing.
std::vector<Vector3> Repeat(Vector3 first, const std::vector<RoomRepeat>& repeats)
{
    std::vector<Vector3> places{ first };
    for (const RoomRepeat& repeat : repeats)
    {
        // A copy, because places grows in the loop below. It also makes each repeat build on the
        // finished result of the one before.
        const std::vector<Vector3> row = places;
        for (int i = 1; i < repeat.count; ++i)
            for (const Vector3 place : row)
                places.push_back(place + repeat.step * static_cast<float>(i));
    }
    return places;
}

// Puts things into the room as plain solids, after those that the plan lists directly.
std::vector<RoomSolid> Furnish(Baking& baking, const RoomPlan& plan)
{
    std::vector<RoomSolid> solids = plan.solids;
    for (const RoomPlacement& placement : plan.placements)
    {
        const auto thing = plan.things.find(placement.thing);
        if (thing == plan.things.end())
        {
            baking.Fail("There is no thing \"" + placement.thing + "\". Add it to \"things\", or correct the name.");
            // Goes on after a wrong name, so that one run reports all of them.
            continue;
        }
        for (const Vector3 place : Repeat(placement.at, placement.repeats))
            for (RoomSolid solid : thing->second)
            {
                // The offset within the thing is turned before it is moved, so the whole thing
                // turns about its own origin. The solid is a copy, and the next placement starts
                // from the unchanged thing.
                solid.at = place + FromEulerDegrees({ 0, placement.yaw, 0 }) * solid.at;
                solid.yaw += placement.yaw;
                solids.push_back(solid);
            }
    }
    return solids;
}

std::vector<RoomLamp> HangLamps(const RoomPlan& plan)
{
    std::vector<RoomLamp> lamps;
    for (const RoomLamp& lamp : plan.lamps)
        for (const Vector3 place : Repeat(lamp.at, lamp.repeats))
            lamps.emplace_back(lamp).at = place;
    // Each lamp is now a separate one at its final place. The copies still carry their repeats,
    // which must not be applied again.
    return lamps;
}

// Cuts the faces of solids into cells. Their corners store the light.
class RoomMesher
{
public:
    RoomMesher(const RoomLight& light, float cellMetres)
        : m_Light(light)
        , m_CellMetres(cellMetres)
    {}

    void AddBox(const RoomSolid& solid)
    {
        for (int axis = 0; axis < 3; ++axis)
            for (const float sign : { -1.0f, 1.0f })
            {
                // The two other axes, in turn: for y, which is 1, they are z and x. The sheet's
                // parts from 0 to 1 become -0.5 to 0.5 on them.
                const int across = (axis + 1) % 3, along = (axis + 2) % 3;
                AddSheet(solid, CountCells(solid.size[across]), CountCells(solid.size[along]), [&](Vector2 part) {
                    Point point;
                    point.normal[axis]  = sign;
                    point.place[axis]   = sign / 2;
                    point.place[across] = part.x - 0.5f;
                    point.place[along]  = part.y - 0.5f;
                    return point;
                });
            }
    }

    void AddCylinder(const RoomSolid& solid)
    {
        constexpr int FewestSides = 10;

        // Even the coarsest cells leave 12 sides, so that it still looks round. A width of 0.5
        // metres with cells of 0.2 gives 10 + 2 * 8 = 26.
        const int  sides    = FewestSides + 2 * CountCells(Pi * solid.size.x);
        const auto getSpoke = [](float part) { return Vector3(std::cos(2 * Pi * part), 0, std::sin(2 * Pi * part)); };
        AddSheet(solid, sides, CountCells(solid.size.y),
                 [&](Vector2 part) { return Point{ getSpoke(part.x) / 2.0f + Up * (part.y - 0.5f), getSpoke(part.x) }; });
        // The lids: rows run from the middle to the rim, so the first row lies entirely in the
        // middle.
        for (const Vector3 end : { Up, -Up })
            AddSheet(solid, sides, CountCells(solid.size.x / 2),
                     [&](Vector2 part) { return Point{ (getSpoke(part.x) * part.y + end) / 2.0f, end }; });
    }

    // With a part for each surface
    MeshData Finish()
    {
        // Joins the triangles into one list, with those of a surface next to each other. A surface
        // without triangles gets an empty part, so that the number of a part stays the number of
        // its surface. Call it once, at the end, as it gives the mesh away.
        for (const std::vector<std::uint32_t>& triangles : m_Triangles)
        {
            m_Mesh.subMeshes.push_back(
                { static_cast<std::uint32_t>(m_Mesh.indices.size()), static_cast<std::uint32_t>(triangles.size()) });
            m_Mesh.indices.insert(m_Mesh.indices.end(), triangles.begin(), triangles.end());
        }
        return std::move(m_Mesh);
    }

private:
    // A point on a solid that is one metre wide, relative to its middle.
    struct Point
    {
        Vector3 place = Zero, normal = Zero;
    };

    // Rounds up, so cells are at most as large as asked for, and any size above 0 gives at least
    // one.
    int CountCells(float metres) const { return static_cast<int>(std::ceil(metres / m_CellMetres)); }

    // The shader "Baked" draws both sides, so the order of corners doesn't matter.
    void AddSheet(const RoomSolid& solid, int columns, int rows, const std::function<Point(Vector2 part)>& getPoint)
    {
        std::vector<std::uint32_t>& triangles = m_Triangles[static_cast<std::size_t>(solid.surface)];
        // A row of cells has one more corner than cells.
        const auto                  width     = static_cast<std::uint32_t>(columns + 1);
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column)
            {
                const auto last = static_cast<std::uint32_t>(m_Mesh.vertices.size());
                m_Mesh.vertices.push_back(MakeVertex(solid, getPoint(Vector2(column, row) / Vector2(columns, rows))));
                // A corner closes a cell if it has neighbours before it in both directions. With 4
                // columns, width is 5, and corner 6 adds the triangles 6, 5, 1 and 5, 0, 1. Sheets
                // share no corners, so edges stay sharp in normal and light.
                if (row > 0 && column > 0)
                    triangles.insert(triangles.end(),
                                     { last, last - 1, last - width, last - 1, last - width - 1, last - width });
            }
    }

    MeshVertex MakeVertex(const RoomSolid& solid, const Point& point) const
    {
        const Quaternion turn  = FromEulerDegrees({ 0, solid.yaw, 0 });
        // Moves the origin from the middle to the lower side, where a solid's own place is, and
        // then scales to metres.
        const Vector3    local = (point.place + Up / 2.0f) * solid.size, facing = glm::abs(point.normal);
        const bool       isLevel = facing.y > 0.5f;
        MeshVertex       vertex{ .position = solid.at + turn * local, .normal = turn * point.normal };
        // Picture coordinates are metres on the solid before it is turned, so the picture turns
        // with it and isn't stretched by its size. Upright faces use the horizontal axis that they
        // face least.
        vertex.texture = isLevel ? Vector2(local.x, local.z) : Vector2(facing.x > facing.z ? local.z : local.x, local.y);

        // The shader squares a vertex's colour and multiplies it by four.
        const Vector3 light = solid.glow > 0 ? Vector3(solid.glow) : m_Light.GetAt(vertex.position, vertex.normal);
        // Half of the colour times the root of the light: squared and times four, that is the
        // squared colour times the light. White in light of 1 is stored as about 128, and
        // brightness above 4 is cut off at 255.
        const Vector3 seen  = Vector3(solid.color.red, solid.color.green, solid.color.blue) * glm::sqrt(light) / 2.0f;
        const auto    bytes = glm::vec<3, std::uint8_t>(glm::round(glm::min(seen, 1.0f) * 255.0f));
        vertex.color        = { bytes.r, bytes.g, bytes.b, 0 };
        return vertex;
    }

    // A reference, so the light must outlive the mesher.
    const RoomLight&                                     m_Light;
    float                                                m_CellMetres;
    MeshData                                             m_Mesh;
    std::array<std::vector<std::uint32_t>, RoomSurfaces> m_Triangles;  // of each surface
};

MeshData MakeRoom(const std::vector<RoomSolid>& solids, const RoomLight& light, float cellMetres)
{
    RoomMesher mesher(light, cellMetres);
    for (const RoomSolid& solid : solids)
        solid.isRound ? mesher.AddCylinder(solid) : mesher.AddBox(solid);
    return mesher.Finish();
}

void BakeRoom(Baking& baking)
{
    // A limit for the plan's cells, since halving them makes about four times as many corners,
    // each with its own light.
    constexpr float FinestCell = 0.05f;

    const RoomPlan               plan   = ReadRecord<RoomPlan>(baking);
    const std::vector<RoomSolid> solids = Furnish(baking, plan);
    if (std::ranges::any_of(solids, [](const RoomSolid& solid) { return glm::any(glm::lessThanEqual(solid.size, Zero)); }))
        return baking.Fail("A solid has no width, height or depth. Give each a \"size\" of three numbers above 0.");

    constexpr float WholeFaces = 1000;  // faces for touching needn't be cut, because they have no light

    // Uses the furnished list, so furniture casts shadows too.
    const RoomLight light(solids, HangLamps(plan), plan.ambient);
    baking.Write("Models/Rooms/" + baking.GetName() + ".mesh",
                 WriteMesh(MakeRoom(solids, light, std::max(plan.cellMetres, FinestCell))));
    baking.Write("Models/Rooms/" + baking.GetName() + "_Solid.mesh", WriteMesh(MakeRoom(solids, light, WholeFaces)));
}

const Recipe s_Rooms({ .files = "Rooms/*.json", .bake = &BakeRoom });
}
