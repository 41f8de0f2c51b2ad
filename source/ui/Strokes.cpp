/*
 * Turns a line of points with widths into a triangle strip with transparent outer edges, and a dot
 * into a rounded shape. For a line, points that nearly coincide are removed first, then each
 * remaining point gets four vertices across the line, which are joined to those of the point
 * before.
 */
#include "ui/Strokes.h"

#include "engine/drawing/Canvas2D.h"

namespace
{
constexpr float FeatherWidth = 1.5f;  // over which an edge fades out
constexpr float LongestMitre = 2;     // in widths: a sharp bend would otherwise grow a spike

// The points must differ, as a zero length can't be normalized; AddStroke makes sure of that.
Vector2 GetNormal(Vector2 from, Vector2 to)
{
    const Vector2 along = glm::normalize(to - from);
    return { -along.y, along.x };
}

// The direction to the edge of the line at a point, for a width of one. At a bend it is longer, so that both segments keep
// their width.
Vector2 GetMitre(std::span<const StrokePoint> points, std::size_t i)
{
    // Needs at least two points. The first and last have one segment, whose normal then counts
    // twice.
    const std::size_t last = points.size() - 1;
    const Vector2     before =
        i > 0 ? GetNormal(points[i - 1].place, points[i].place) : GetNormal(points[0].place, points[1].place);
    const Vector2 after = i < last ? GetNormal(points[i].place, points[i + 1].place) : before;
    // On a straight line this is 2n / 2 = n, and at a right angle its length is 1.41. The lower
    // limit of 0.5 for the divisor keeps the length at 2 or less, and a full reversal gives zero.
    return (before + after) / std::max(1 + glm::dot(before, after), 2 / (LongestMitre * LongestMitre));
}
}

void AddStroke(Canvas2D& canvas, std::span<const StrokePoint> points, Color color)
{
    constexpr std::size_t Across     = 4;  // vertices: faded edge, edge, edge, faded edge
    // Indices have 16 bits: 65535 / 4 allows 16383 points, and those after them are left out.
    constexpr std::size_t MostPoints = std::numeric_limits<std::uint16_t>::max() / Across;

    std::vector<StrokePoint> apart;
    for (const StrokePoint& point : points)
        if (apart.size() < MostPoints && (apart.empty() || glm::distance(apart.back().place, point.place) > 0.25f))
            apart.push_back(point);
    if (apart.size() < 2)
        return;

    const Color                clear{ color.red, color.green, color.blue, 0 };
    std::vector<CanvasVertex>  vertices;
    std::vector<std::uint16_t> indices;
    for (std::size_t i = 0; i < apart.size(); ++i)
    {
        const Vector2 mitre = GetMitre(apart, i);
        // The fade is centred on the nominal edge: a width of 4 is solid up to 1.25 from the
        // middle and fades out at 2.75, with 2 halfway.
        const float   solid = std::max(apart[i].width - FeatherWidth, 0.f) / 2;
        vertices.push_back({ .place = apart[i].place - mitre * (solid + FeatherWidth), .color = clear });
        vertices.push_back({ .place = apart[i].place - mitre * solid, .color = color });
        vertices.push_back({ .place = apart[i].place + mitre * solid, .color = color });
        vertices.push_back({ .place = apart[i].place + mitre * (solid + FeatherWidth), .color = clear });
        // The first point has nothing to join. For the second, band 0 gives the triangles 0, 1, 4
        // and 1, 5, 4.
        for (std::size_t band = 0; i > 0 && band + 1 < Across; ++band)
        {
            const std::size_t here = i * Across + band, before = here - Across;
            for (const std::size_t index : { before, before + 1, here, before + 1, here + 1, here })
                indices.push_back(static_cast<std::uint16_t>(index));
        }
    }
    canvas.AddTriangles(vertices, indices);
}

void AddDot(Canvas2D& canvas, Vector2 center, float radius, Color color, float rimWidth, Color rim)
{
    // Corner radii of half the side turn the square into a circle.
    CanvasShape dot{ .place       = { center.x - radius, center.y - radius, 2 * radius, 2 * radius },
                     .radii       = { radius, radius, radius, radius },
                     .strokeWidth = rimWidth,
                     .strokeColor = rim };
    dot.SetFill(color);
    canvas.AddShape(dot);
}
