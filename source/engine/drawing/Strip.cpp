#include "engine/drawing/Strip.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/View.h"

namespace
{
Vector4 Premultiply(const Color& color)
{
    return Vector4(color.red, color.green, color.blue, 1) * color.alpha;
}

struct Edge
{
    SpriteVertex left;
    SpriteVertex right;
};

Edge MakeEdge(const View& view, std::span<const StripPoint> points, std::size_t index)
{
    const StripPoint& point  = points[index];
    const Vector3     before = points[index > 0 ? index - 1 : 0].place;
    const Vector3     after  = points[std::min(index + 1, points.size() - 1)].place;
    Vector3           side   = glm::cross(after - before, view.eye - point.place);
    const float       length = glm::length(side);
    side                     = length > 1e-6f ? side / length * (point.width / 2) : Zero;

    const float   along = static_cast<float>(index) / static_cast<float>(points.size() - 1);
    const Vector4 color = Premultiply(point.color);
    return { { point.place - side, { along, 0 }, color }, { point.place + side, { along, 1 }, color } };
}
}

void AddStrip(DrawList& list, const View& view, const Material& material, std::span<const StripPoint> points)
{
    if (points.size() < 2)
        return;

    const std::span<SpriteVertex> vertices =
        list.AddSprites(material, (points.size() - 1) * 6, view.GetDistance(points[points.size() / 2].place));
    Edge        last = MakeEdge(view, points, 0);
    std::size_t next = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
    {
        const Edge edge = MakeEdge(view, points, i);
        for (const SpriteVertex& vertex : { last.left, edge.left, edge.right, last.left, edge.right, last.right })
            vertices[next++] = vertex;
        last = edge;
    }
}

const Material& GetPlainStripMaterial()
{
    static const Material material("Sprite");
    return material;
}
