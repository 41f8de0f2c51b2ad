#include "engine/drawing/SkyDome.h"

namespace
{
constexpr float Radius  = 100;
constexpr int   Columns = 48;
constexpr int   Rows    = 12;  // of the panorama itself
// Half a texel of usual panoramas: the repeating texture must not mix its first row with its last.
constexpr float Border = 0.001f;
}

MeshData MakeSkyDome()
{
    std::vector<Vector2> rings{ { 90, Border } };  // degrees above the horizon, row of the panorama
    for (int row = 0; row <= Rows; ++row)
    {
        const float part = static_cast<float>(row) / Rows;
        rings.push_back({ Lerp(SkyTopDegrees, SkyBottomDegrees, part), Lerp(Border, 1 - Border, part) });
    }
    rings.push_back({ -90, 1 - Border });

    MeshData dome;
    for (const Vector2 ring : rings)
        for (int column = 0; column <= Columns; ++column)
        {
            const float part  = static_cast<float>(column) / Columns;
            const float turn  = part * 2 * Pi;
            const float above = ring.x * RadiansPerDegree;
            const float wide  = std::cos(above);
            dome.vertices.push_back(
                { .position = Vector3(std::sin(turn) * wide, std::sin(above), std::cos(turn) * wide) * Radius,
                  .texture  = { part, ring.y } });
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
