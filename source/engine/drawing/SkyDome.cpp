#include "engine/drawing/SkyDome.h"

#include "engine/drawing/BoundsBuilder.h"
#include "engine/drawing/View.h"

namespace
{
constexpr float Radius  = 100;
constexpr int   Columns = 48;
constexpr int   Rows    = 12;  // of the panorama itself
// Half a texel, because the repeating texture must not mix its first row with its last.
constexpr float Border = 0.001f;

// Rings below the panorama. The ground usually hides most of them.
constexpr std::array RingsBelow{ -9.0f, -13.0f, -19.0f, -28.0f, -42.0f, -90.0f };

// Grounds are round, but their edge isn't exact.
constexpr float SurelyGround = 0.9f;

Vector3 FindDirection(int column, float degrees)
{
    const float turn  = static_cast<float>(column) / Columns * 2 * Pi;
    const float above = degrees * RadiansPerDegree;
    return { std::sin(turn) * std::cos(above), std::sin(above), std::cos(turn) * std::cos(above) };
}

bool GetIsOnGround(Vector3 eye, Vector3 direction, const Bounds& ground)
{
    const float height = eye.y - (ground.center.y - ground.extents.y);
    if (height <= 0 || direction.y >= 0 || ground.extents.x <= 0)
        return false;
    const Vector3 place = eye - direction * (height / direction.y) - ground.center;
    return glm::length(Vector2(place.x / ground.extents.x, place.z / ground.extents.z)) < SurelyGround;
}
}

MeshData MakeSkyDome()
{
    std::vector<Vector2> rings;  // degrees above the horizon, and the row of the panorama
    // Without its first row: around the zenith the texture's smaller sizes are seen, which mix that with the last one.
    for (int row = 1; row <= Rows; ++row)
    {
        const float part = static_cast<float>(row) / Rows;
        rings.push_back({ Lerp(SkyTopDegrees, SkyBottomDegrees, part), Lerp(Border, 1 - Border, part) });
    }
    rings.insert(rings.begin(), { 90, rings.front().y });
    for (const float degrees : RingsBelow)
        rings.push_back({ degrees, 1 - Border });

    MeshData dome;
    for (const Vector2 ring : rings)
        for (int column = 0; column <= Columns; ++column)
        {
            dome.vertices.push_back({ .position = FindDirection(column, ring.x) * Radius,
                                      .texture  = { static_cast<float>(column) / Columns, ring.y } });
        }
    for (std::uint32_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (std::uint32_t column = 0; column < Columns; ++column)
        {
            const std::uint32_t corner = ring * (Columns + 1) + column;
            for (const std::uint32_t next : { 0u, 1u, Columns + 2u, 0u, Columns + 2u, Columns + 1u })
                dome.indices.push_back(corner + next);
        }
    return dome;
}

std::uint32_t CountSkyInSight(const View& view, const Bounds& ground)
{
    constexpr std::uint32_t IndicesPerRing = Columns * 6;

    const auto isSeen = [&](float upper, float lower) {
        for (int column = 0; column < Columns; ++column)
        {
            const Vector3 left  = FindDirection(column, upper);
            const Vector3 right = FindDirection(column + 1, upper);
            // Further down, the ground is nearer and hides the rest too.
            if (GetIsOnGround(view.eye, left, ground) && GetIsOnGround(view.eye, right, ground))
                continue;
            BoundsBuilder piece;
            for (const Vector3& corner : { left, right, FindDirection(column, lower), FindDirection(column + 1, lower) })
                piece.Include(view.eye + corner * Radius);
            if (view.GetSees(piece.Get()))
                return true;
        }
        return false;
    };
    std::size_t ringsBelow = RingsBelow.size();
    while (ringsBelow > 0 &&
           !isSeen(ringsBelow > 1 ? RingsBelow[ringsBelow - 2] : SkyBottomDegrees, RingsBelow[ringsBelow - 1]))
        --ringsBelow;
    return static_cast<std::uint32_t>(Rows + ringsBelow) * IndicesPerRing;
}
