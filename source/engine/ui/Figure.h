#pragma once

#include "engine/drawing/Canvas2D.h"
#include "engine/ui/Graphic.h"

// A flat shape of triangles from code, for charts, wagon wheels and split backgrounds.
class Figure final : public Graphic
{
public:
    // In the rect's units from its top left corner, with y down. Colours are multiplied with the graphic's own.
    void Set(std::vector<CanvasVertex> vertices, std::vector<std::uint16_t> indices);

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(Figure);

    std::vector<CanvasVertex>  m_Vertices;
    std::vector<std::uint16_t> m_Indices;
};
