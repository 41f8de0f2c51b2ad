#include "engine/ui/Figure.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Look.h"

void Figure::Set(std::vector<CanvasVertex> vertices, std::vector<std::uint16_t> indices)
{
    assert(std::all_of(indices.begin(), indices.end(), [&](std::uint16_t index) { return index < vertices.size(); }));
    m_Vertices = std::move(vertices);
    m_Indices  = std::move(indices);
    MarkChanged();
}

void Figure::Draw(Canvas2D& canvas, Vector2 /*size*/)
{
    std::vector<CanvasVertex> tinted = m_Vertices;
    for (CanvasVertex& vertex : tinted)
        vertex.color = vertex.color * m_Color;
    if (!tinted.empty())
        canvas.AddTriangles(tinted, m_Indices);
}

REFLECT(Figure)
{
    Base<Graphic>();
}
