#pragma once

#include "engine/Math.h"
#include "engine/drawing/Geometry.h"

#include <array>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class Program;
class Texture;

// Positions count from the canvas's top left corner, x to the right and y down. Draw defines the size of a unit. Corners are in
// clockwise order from the top left.
struct CanvasShape
{
    Rectangle            place;
    std::array<Color, 4> corners{};  // colours at the corners, with a gradient in between; for a single colour call SetFill
    std::array<float, 4> radii{};    // how round each corner is
    float                strokeWidth = 0;  // inside the edge
    Color                strokeColor;
    float                softness = 0;        // the edge fades over this distance to both sides: shadows and glows
    const Texture*       texture  = nullptr;  // multiplied with the fill, and cut to the shape
    Rectangle            texturePart{ 0, 0, 1, 1 };

    void SetFill(Color color) { corners.fill(color); }
    void SetVerticalFill(Color top, Color bottom) { corners = { top, top, bottom, bottom }; }
};

// A letter or icon from a distance field, in which 0.5 is the outline, and the inside has higher values.
struct CanvasGlyph
{
    static constexpr float RangeTexels = 16;  // on which the field rises from 0 to 1

    Rectangle      place;
    const Texture* texture = nullptr;
    Rectangle      texturePart{ 0, 0, 1, 1 };
    Color          color;
    Color          outlineColor;
    float          outlineWidth = 0;  // in units of the field, whose whole range is 0.5
    float          softness     = 0;  // in the same units
    float          boldness     = 0;  // moves the outline outwards
};

struct CanvasVertex
{
    Vector2 place{ 0, 0 };
    Vector2 texture{ 0, 0 };
    Color   color;
};

// Transforms an element's coordinates to those of its canvas.
struct CanvasTransform
{
    Vector2 right{ 1, 0 };
    Vector2 down{ 0, 1 };
    Vector2 offset{ 0, 0 };

    Vector2         operator*(Vector2 point) const { return right * point.x + down * point.y + offset; }
    bool            operator==(const CanvasTransform&) const = default;
    CanvasTransform operator*(const CanvasTransform& inner) const
    {
        return { right * inner.right.x + down * inner.right.y, right * inner.down.x + down * inner.down.y,
                 *this * inner.offset };
    }
};

// Collects flat shapes, and draws them in the order of adding, with few GPU calls. The shapes stay until Clear, so an unchanged
// canvas can be drawn again. Textures must exist until the last draw. Without a GPU, it draws nothing.
class Canvas2D
{
public:
    void Clear();

    // Applies to everything that is added from now on.
    void SetTransform(const CanvasTransform& transform) { m_Transform = transform; }
    void SetOpacity(float opacity) { m_Opacity = opacity; }
    void SetBrightness(float brightness) { m_Brightness = brightness; }  // 1 is unchanged, 0 black
    void SetIsGrey(bool isGrey) { m_IsGrey = isGrey; }
    // Limits drawing to this rectangle, in canvas units. None: no limit.
    void SetClip(std::optional<Rectangle> clip) { m_Clip = clip; }

    void AddShape(const CanvasShape& shape);
    void AddImage(const Rectangle& place, const Texture& texture, Color color = {},
                  const Rectangle& texturePart = { 0, 0, 1, 1 });
    void AddGlyph(const CanvasGlyph& glyph);
    // Three indices per triangle, for these vertices. Without a texture, only the colours are drawn.
    void AddTriangles(std::span<const CanvasVertex> vertices, std::span<const std::uint16_t> indices,
                      const Texture* texture = nullptr);

    // Draws onto the whole current picture, which has width x height units.
    void Draw(float width, float height);
    // Draws into a 3D scene. The matrix converts canvas positions, with z 0, to the screen. Clips have no effect there.
    void Draw(const Matrix4& toScreen);

    bool GetIsEmpty() const { return m_Batches.empty(); }

private:
    using PackedColor = std::array<std::uint8_t, 4>;

    struct Vertex
    {
        Vector2              place;
        Vector2              texture;
        Vector2              fromCenter;
        Vector2              halfSize;
        std::array<float, 4> radii;
        PackedColor          color;
        PackedColor          strokeColor;
        std::array<float, 3> style;  // stroke width, softness, and boldness or treatment
    };

    enum class Fill {
        Plain,   // without edges, for a faster shader
        Shapes,  // with round corners, strokes, soft edges
        Glyphs,
    };

    // Triangles that are drawn in one call.
    struct Batch
    {
        const Texture*           texture = nullptr;
        std::optional<Rectangle> clip;
        Fill                     fill       = Fill::Plain;
        std::uint32_t            firstIndex = 0;  // set before the upload
        std::uint32_t            indexCount = 0;
    };

    // Consecutive triangles of one batch, and their area.
    struct Run
    {
        Vector2       lowest{ std::numeric_limits<float>::max() };
        Vector2       highest{ std::numeric_limits<float>::lowest() };
        std::uint32_t batch      = 0;
        std::uint32_t firstIndex = 0;  // of those in the order of adding
        std::uint32_t indexCount = 0;

        void Include(Vector2 place)
        {
            lowest  = glm::min(lowest, place);
            highest = glm::max(highest, place);
        }
        bool GetTouches(const Run& other) const
        {
            return lowest.x < other.highest.x && highest.x > other.lowest.x && lowest.y < other.highest.y &&
                   highest.y > other.lowest.y;
        }
    };

    static Program& GetProgram(const Batch& batch);

    // Adds four vertices at this distance from the shape's middle, clockwise from the top left. Returns the first one's index.
    std::uint32_t AddCorners(const CanvasShape& shape, Vector2 reach);
    void          AddQuad(std::uint32_t corners, const Texture* texture, Fill fill);
    void          AddRim(std::uint32_t inside, std::uint32_t outside, const Texture* texture);
    void          Continue(const Texture* texture, Fill fill, std::size_t indexCount);
    std::uint32_t FindBatch(const Batch& wanted, const Run& run);
    PackedColor   Fade(const Color& color) const;
    float         FindTreatment(const Texture* texture) const;
    void          Upload();
    void          DrawBatches(const Matrix4& toScreen, const std::function<void(const Batch&)>& clip);

    CanvasTransform          m_Transform;
    float                    m_Opacity    = 1;
    float                    m_Brightness = 1;
    bool                     m_IsGrey     = false;
    std::optional<Rectangle> m_Clip;

    std::vector<Vertex>        m_Vertices;
    std::vector<std::uint32_t> m_Indices;  // in the order of adding
    std::vector<Run>           m_Runs;
    std::vector<Batch>         m_Batches;
    std::size_t                m_FirstOpenRun   = 0;  // only later ones may still get more shapes
    std::uint32_t              m_FirstOpenBatch = 0;

    Geometry m_Geometry;
    bool     m_IsCardOld = true;
};
