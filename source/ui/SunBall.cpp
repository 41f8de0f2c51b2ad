/*
 * Draws a disc with a vertical colour gradient and two curved rows of stitches on it. The rows are
 * walked in small steps in a space where the diameter is 1, and a stitch is added whenever enough
 * length has passed. All stitches collect in one vertex list, which is scaled to the disc at the
 * end and drawn in one call.
 */
#include "ui/SunBall.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Look.h"

REFLECT(SunBall)
{
    Base<Graphic>();
    FIELD(m_TopColor);
    FIELD(m_BottomColor);
    FIELD(m_ThreadColor);
}

namespace
{
// All lengths are parts of the ball's diameter.
constexpr float StitchLength = 0.042f;
constexpr float StitchWidth  = 0.019f;
constexpr float StitchGap    = 0.032f;
constexpr float SoftEdge     = 0.003f;

// One row of stitches on a slightly turned ball, as a curve from its upper end with two handles.
struct Row
{
    Vector2 start;
    float   height;
    float   bulge;
};
constexpr Row Rows[] = { { { 0.245f, 0.13f }, 0.75f, 0.205f }, { { 0.33f, 0.09f }, 0.83f, 0.225f } };

// `part` runs from 0 to 1. Sideways the curve leaves and returns to the start's x, furthest out in
// the middle: 0.75 * 0.205 = 0.154 for the first row. Downwards the shares 0.3 and 0.7 add up to
// the full height at the end.
Vector2 GetPoint(const Row& row, float part)
{
    const float side = 3 * part * (1 - part) * row.bulge;
    return row.start + Vector2(side, row.height * part * part * (3 - 2 * part) * 0.3f + row.height * part * 0.7f);
}

// Transparent towards its edges, because triangles have no smooth edges.
void AddStitch(std::vector<CanvasVertex>& vertices, std::vector<std::uint16_t>& indices, Vector2 middle, Vector2 along,
               const Color& color)
{
    // `along` must have length 1, or the stitch would be scaled with it.
    const Vector2 across(-along.y, along.x);
    // Earlier stitches are in the same list, so the corner numbers below count from here.
    const auto    first = static_cast<std::uint16_t>(vertices.size());
    // Corners 0 to 3 are the solid stitch, and 4 to 7 the same corners a little further out, with
    // no alpha.
    for (const float reach : { 0.f, SoftEdge })
        for (const Vector2 corner : { Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1) })
        {
            CanvasVertex vertex;
            vertex.place =
                middle + along * corner.x * (StitchLength / 2 + reach) + across * corner.y * (StitchWidth / 2 + reach);
            vertex.color = color;
            vertex.color.alpha *= reach > 0 ? 0 : 1;
            vertices.push_back(vertex);
        }
    const auto add = [&](std::initializer_list<int> corners) {
        for (const int corner : corners)
            indices.push_back(static_cast<std::uint16_t>(first + corner));
    };
    add({ 0, 1, 2, 0, 2, 3 });
    // Each side gets a band from solid to transparent. The last one wraps around: 3, 7, 4 and 3,
    // 4, 0.
    for (int side = 0; side < 4; ++side)
    {
        const int next = (side + 1) % 4;
        add({ side, side + 4, next + 4, side, next + 4, next });
    }
}
}

void SunBall::Draw(Canvas2D& canvas, Vector2 size)
{
    // The largest circle that fits, centred along the longer side.
    const float diameter = std::min(size.x, size.y);

    CanvasShape disc;
    disc.place = { (size.x - diameter) / 2, (size.y - diameter) / 2, diameter, diameter };
    disc.radii.fill(diameter / 2);
    disc.SetVerticalFill(m_TopColor * m_Color, m_BottomColor * m_Color);
    canvas.AddShape(disc);

    std::vector<CanvasVertex>  vertices;
    std::vector<std::uint16_t> indices;
    for (const Row& row : Rows)
    {
        constexpr int Steps       = 200;
        // Starts as if a gap had just passed, so the first stitch comes after 0.042 of the curve,
        // and later ones 0.074 apart.
        float         sinceStitch = StitchGap;
        for (int step = 1; step < Steps; ++step)
        {
            const Vector2 before = GetPoint(row, static_cast<float>(step - 1) / Steps);
            const Vector2 here   = GetPoint(row, static_cast<float>(step) / Steps);
            sinceStitch += glm::length(here - before);
            if (sinceStitch < StitchLength + StitchGap)
                continue;
            // The excess over the spacing is dropped; with 200 steps it is less than one step of
            // about 0.004.
            sinceStitch = 0;
            AddStitch(vertices, indices, here, glm::normalize(here - before), m_ThreadColor * m_Color);
        }
    }
    for (CanvasVertex& vertex : vertices)
        vertex.place = Vector2(disc.place.x, disc.place.y) + vertex.place * diameter;
    canvas.AddTriangles(vertices, indices);
}
