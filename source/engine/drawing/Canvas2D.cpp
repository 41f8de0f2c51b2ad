/*
 * Turns flat shapes, glyphs and triangles into vertices and indices, and draws them with one GPU
 * call per batch. The adding methods apply the current transform, opacity, brightness and grey at
 * once, so changing these later has no effect on what was added before. They then append indices
 * and call Continue, which records them as a run and lets FindBatch pick a batch that keeps
 * overlapping shapes in order. Both Draw methods go through DrawBatches, where Upload first sorts
 * the indices by batch, but only if something changed since the last upload.
 */
#include "engine/drawing/Canvas2D.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/Texture.h"
#include "engine/time/SlowFrames.h"

#include <GLES3/gl3.h>
#include <fmt/format.h>

namespace
{
constexpr float EdgeMargin    = 2;      // room for a smooth edge beyond the shape, in canvas units
// Compared with the area inside the rim, not with that of the whole shape.
constexpr float PlainFromArea = 4000;   // from this size on a faster shader for the inside pays for its extra corners
// For shapes without any edge work: 200 x 99 units still get the smooth edge, 200 x 100 the plain
// shader.
constexpr float SharpFromArea = 20000;  // smaller moving bars would visibly jump from pixel to pixel

// The number of earlier batches that are checked for each new shape, to limit the time for long lists.
constexpr std::size_t MostOpenRuns = 100;

// Clockwise from the top left, like the colours and radii of CanvasShape. AddQuad, AddRim and the
// choice of the radius in the shader rely on this order.
constexpr std::array QuadCorners{ Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1) };

// The locations follow the order of the attribute list in Upload, so change both together. The
// flat values are equal at all corners of a shape, including both rings of a rim, so nothing is
// lost without interpolation.
constexpr std::string_view VertexText = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec2 fromCenter;
layout(location = 3) in vec2 halfSize;
layout(location = 4) in vec4 radii;
layout(location = 5) in vec4 color;
layout(location = 6) in vec4 strokeColor;
layout(location = 7) in vec3 style;
uniform mat4 toScreen;
out vec2 vTexture;
out vec2 vFromCenter;
out vec4 vColor;
flat out vec2 vHalfSize;
flat out vec4 vRadii;
flat out vec4 vStrokeColor;
flat out vec3 vStyle;
void main()
{
    vTexture     = texturePlace;
    vFromCenter  = fromCenter;
    vColor       = color;
    vHalfSize    = halfSize;
    vRadii       = radii;
    vStrokeColor = strokeColor;
    vStyle       = style;
    gl_Position  = toScreen * vec4(place, 0.0, 1.0);
}
)";

// How the shader must treat a texture. These values are added.
constexpr float MultipliedByAlpha = 1;  // for pictures from cameras
// Together with MultipliedByAlpha this gives 3. The shader separates them again: an odd value
// means multiplied, and one above 1.5 means grey.
constexpr float Grey              = 2;

// Goes in front of both fragment texts, which use vStyle without declaring it. Colours that were
// already multiplied by alpha are divided by it here, because the shaders multiply at their end,
// and doing it twice would darken translucent parts. Alpha 0 is left out to avoid a division by
// zero.
constexpr std::string_view TreatedText = R"(
flat in vec3 vStyle;
vec4 Treated(vec4 texel)
{
    if (vStyle.z < 0.5)
        return texel;
    if (mod(vStyle.z, 2.0) > 0.5 && texel.a > 0.0)
        texel.rgb /= texel.a;
    return vStyle.z > 1.5 ? vec4(vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), texel.a) : texel;
}
)";

constexpr std::string_view FragmentText = R"(
in vec2 vTexture;
in vec2 vFromCenter;
in vec4 vColor;
flat in vec2 vHalfSize;
flat in vec4 vRadii;
flat in vec4 vStrokeColor;
uniform sampler2D picture;
out vec4 result;

vec4 Premultiplied(vec4 color, float coverage)
{
    return vec4(color.rgb, 1.0) * (color.a * coverage);
}

#ifdef GLYPHS
vec4 DrawGlyph(float field)
{
    // The field's own change wouldn't do: it is 0 between two pixels on both sides of a thin stroke, which would then vanish.
    vec2  texels   = fwidth(vTexture) * vec2(textureSize(picture, 0));
    float pixel    = 0.35 * (texels.x + texels.y) / RANGE_TEXELS + vStyle.y + 0.0001;
    float distance = field - 0.5 + vStyle.z;
    vec4  inner    = Premultiplied(vColor, smoothstep(-pixel, pixel, distance));
    if (vStyle.x <= 0.0)
        return inner;
    // A wider one would reach the end of the field, and fill the letter's whole rectangle.
    float width   = min(vStyle.x, 0.5 - pixel);
    vec4  outline = Premultiplied(vStrokeColor, smoothstep(-pixel, pixel, distance + width));
    return inner + outline * (1.0 - inner.a);
}
#endif

vec4 DrawShape(vec4 fill)
{
    float radius = vFromCenter.x < 0.0 ? (vFromCenter.y < 0.0 ? vRadii.x : vRadii.w)
                                       : (vFromCenter.y < 0.0 ? vRadii.y : vRadii.z);
    vec2  corner   = abs(vFromCenter) - vHalfSize + radius;
    float distance = min(max(corner.x, corner.y), 0.0) + length(max(corner, 0.0)) - radius;
    float pixel    = 0.5 * (fwidth(vFromCenter.x) + fwidth(vFromCenter.y));
    float coverage = vStyle.y > 0.0 ? 1.0 - smoothstep(-vStyle.y, vStyle.y, distance) : clamp(0.5 - distance / pixel, 0.0, 1.0);
    vec4  inner    = Premultiplied(fill, 1.0);
    if (vStyle.x > 0.0)
    {
        vec4 stroke = Premultiplied(vStrokeColor, clamp(0.5 + (distance + vStyle.x) / pixel, 0.0, 1.0));
        inner       = stroke + inner * (1.0 - stroke.a);
    }
    return inner * coverage;
}

void main()
{
#if defined(GLYPHS)
    result = DrawGlyph(texture(picture, vTexture).a);
#elif defined(TEXTURED)
    result = DrawShape(vColor * Treated(texture(picture, vTexture)));
#else
    result = DrawShape(vColor);
#endif
}
)";

// For the inside of large shapes and for AddTriangles. It computes no coverage, so edges are as
// hard as the triangles themselves.
constexpr std::string_view PlainFragmentText = R"(
in vec2 vTexture;
in vec4 vColor;
uniform sampler2D picture;
out vec4 result;
void main()
{
    vec4 color = vColor;
#ifdef TEXTURED
    color *= Treated(texture(picture, vTexture));
#endif
    // Without the clamp Mesa 22 takes a short cut for shaders that only multiply, which gets this one wrong.
    float alpha = clamp(color.a, 0.0, 1.0);
    result      = vec4(color.rgb * alpha, alpha);
}
)";

// The width of the border in which the edge can be visible. A round corner needs 1 - 1 / sqrt(2) of its radius.
float FindRimWidth(const CanvasShape& shape)
{
    // Limits the radius to half of the shorter side, as AddCorners does for the shader.
    const float radius = std::min(std::ranges::max(shape.radii), std::min(shape.place.width, shape.place.height) / 2);
    // With radius 10, a stroke of 2 and no softness: 2 + 0 + 2 + 2.93 = 6.93 units on each side.
    return shape.strokeWidth + shape.softness + EdgeMargin + 0.293f * radius;
}

// Blends along the top edge (corners 0 and 1) and the bottom edge (3 and 2), and then between the
// two. The swapped order of 3 and 2 comes from counting clockwise.
Color FindFill(const CanvasShape& shape, Vector2 part)
{
    return Lerp(Lerp(shape.corners[0], shape.corners[1], part.x), Lerp(shape.corners[3], shape.corners[2], part.x), part.y);
}

// Parts below 0 or above 1 give places outside the area, which AddCorners needs for corners beyond
// the shape's edge.
Vector2 FindPlaceIn(const Rectangle& area, Vector2 part)
{
    return Vector2(area.x, area.y) + part * Vector2(area.width, area.height);
}

// Rounds to the nearest step, so 0.5 becomes 128. The clamp is needed because a brightness above 1
// can exceed the range, and converting such a float to a byte is undefined.
std::uint8_t ToByte(float value)
{
    return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
}
}

// Each program only contains what its batches need, because without a GPU every branch costs time for every pixel.
Program& Canvas2D::GetProgram(const Batch& batch)
{
    const bool  hasTexture = batch.texture != nullptr;
    // Five names for five different texts. A new variant needs its own name.
    const char* name       = batch.fill == Fill::Glyphs  ? "Glyphs"
                             : batch.fill == Fill::Plain ? (hasTexture ? "PlainTexturedCanvas" : "PlainCanvas")
                                                         : (hasTexture ? "TexturedCanvas" : "Canvas");
    return Device::Get().GetProgram(name, [&] {
        // The format writes 16.0 rather than 16, since GLSL ES doesn't convert integers in a
        // division by itself. The definitions must come before the text that tests them.
        std::string text = batch.fill == Fill::Glyphs
                               ? fmt::format("#define GLYPHS\n#define RANGE_TEXELS {:.1f}\n", CanvasGlyph::RangeTexels)
                           : hasTexture ? "#define TEXTURED\n"
                                        : "";
        text.append(TreatedText).append(batch.fill == Fill::Plain ? PlainFragmentText : FragmentText);
        return std::make_unique<Program>(name, VertexText, text);
    });
}

// Also resets the transform, opacity, brightness, grey and clip, so set them again before adding.
// The vectors keep their memory, which saves allocations when a canvas is refilled often.
void Canvas2D::Clear()
{
    m_Vertices.clear();
    m_Indices.clear();
    m_Runs.clear();
    m_Batches.clear();
    m_FirstOpenRun   = 0;
    m_FirstOpenBatch = 0;
    m_Transform      = {};
    m_Opacity        = 1;
    m_Brightness     = 1;
    m_IsGrey         = false;
    m_Clip.reset();
    m_IsCardOld = true;
}

// Draws a small shape as one quad with the edge shader. A large one is split into a plain inside
// and a rim: 200 x 100 units with radius 10 have a rim of 4.93, which leaves 190.14 x 90.14, far
// more than PlainFromArea.
void Canvas2D::AddShape(const CanvasShape& shape)
{
    const Vector2 half      = Vector2(shape.place.width, shape.place.height) * 0.5f;
    const Vector2 outer     = half + EdgeMargin + shape.softness;
    // The sides of a slanted rectangle cross pixels, so it needs smoothing even without round
    // corners or a stroke.
    const bool    isSlanted = m_Transform.right.y != 0 || m_Transform.down.x != 0;
    const bool    hasEdge   = isSlanted || shape.strokeWidth > 0 || shape.softness > 0 || shape.radii != std::array<float, 4>{};
    // The limit of 0 is for shapes narrower than two rims. Their inner area is then 0, so they
    // become a single quad.
    const Vector2 inner     = hasEdge ? glm::max(half - FindRimWidth(shape), 0.0f) : half;
    if (4 * inner.x * inner.y < (hasEdge ? PlainFromArea : SharpFromArea))
        return AddQuad(AddCorners(shape, outer), shape.texture, Fill::Shapes);

    // Only the border of a large shape needs edge computations; the inside of a frame isn't drawn at all.
    const std::uint32_t inside = AddCorners(shape, inner);
    // The inner corners are added even if this quad isn't, because the rim uses them too.
    if (std::ranges::any_of(shape.corners, [](const Color& color) { return color.alpha > 0; }))
        AddQuad(inside, shape.texture, Fill::Plain);
    // Without an edge the inner corners are those of the shape itself, so the quad above already
    // covers it.
    if (hasEdge)
        AddRim(inside, AddCorners(shape, outer), shape.texture);
}

std::uint32_t Canvas2D::AddCorners(const CanvasShape& shape, Vector2 reach)
{
    const Vector2 size{ shape.place.width, shape.place.height };
    const Vector2 half   = size * 0.5f;
    const Vector2 middle = Vector2(shape.place.x, shape.place.y) + half;

    // A larger radius than half of the shape would be wrong.
    std::array<float, 4> radii = shape.radii;
    // The shader needs this limit for its distance; FindRimWidth applies the same one.
    for (float& radius : radii)
        radius = std::min(radius, std::min(half.x, half.y));

    const PackedColor stroke = Fade(shape.strokeColor);
    const auto        first  = static_cast<std::uint32_t>(m_Vertices.size());
    for (std::size_t corner = 0; corner < QuadCorners.size(); ++corner)
    {
        const Vector2 fromCenter = (QuadCorners[corner] * 2.0f - 1.0f) * reach;
        // Corners beyond the edge get parts outside 0 to 1, for example 1.02 for a reach of 52
        // with a width of 100, so the texture keeps its scale. An empty shape uses the middle, to
        // avoid a division by zero.
        const Vector2 part       = size.x > 0 && size.y > 0 ? 0.5f + fromCenter / size : Vector2(0.5f);
        // Corners inside the shape need the gradient's colour at their place, or the inside and
        // the rim would show a different gradient than a single quad. Outer corners take the given
        // colours directly.
        m_Vertices.push_back({
            .place       = m_Transform * (middle + fromCenter),
            .texture     = FindPlaceIn(shape.texturePart, part),
            .fromCenter  = fromCenter,
            .halfSize    = half,
            .radii       = radii,
            .color       = Fade(reach.x < half.x ? FindFill(shape, part) : shape.corners[corner]),
            .strokeColor = stroke,
            .style       = { shape.strokeWidth, shape.softness, FindTreatment(shape.texture) },
        });
    }
    return first;
}

// The image is a shape without radii or stroke, so a large upright one is drawn by the plain
// shader in a single quad.
void Canvas2D::AddImage(const Rectangle& place, const Texture& texture, Color color, const Rectangle& texturePart)
{
    CanvasShape shape{ .place = place, .texture = &texture, .texturePart = texturePart };
    shape.SetFill(color);
    AddShape(shape);
}

// The members that describe a shape's edge are left out, because DrawGlyph only reads the field.
// The style's third number is the boldness here, so FindTreatment must not be used.
void Canvas2D::AddGlyph(const CanvasGlyph& glyph)
{
    const PackedColor color   = Fade(glyph.color);
    const PackedColor outline = Fade(glyph.outlineColor);
    const auto        first   = static_cast<std::uint32_t>(m_Vertices.size());
    for (const Vector2 corner : QuadCorners)
        m_Vertices.push_back({
            .place       = m_Transform * FindPlaceIn(glyph.place, corner),
            .texture     = FindPlaceIn(glyph.texturePart, corner),
            .color       = color,
            .strokeColor = outline,
            .style       = { glyph.outlineWidth, glyph.softness, glyph.boldness },
        });
    AddQuad(first, glyph.texture, Fill::Glyphs);
}

void Canvas2D::AddTriangles(std::span<const CanvasVertex> vertices, std::span<const std::uint16_t> indices,
                            const Texture* texture)
{
    const auto first = static_cast<std::uint32_t>(m_Vertices.size());
    for (const CanvasVertex& vertex : vertices)
    {
        Vertex& added = m_Vertices.emplace_back();
        added.place   = m_Transform * vertex.place;
        added.texture = vertex.texture;
        added.style   = { 0, 0, FindTreatment(texture) };
        added.color   = Fade(vertex.color);
    }
    // The given indices count from this call's first vertex, while those of the canvas count from
    // its very first.
    for (const std::uint16_t index : indices)
        m_Indices.push_back(first + index);
    Continue(texture, Fill::Plain, indices.size());
}

void Canvas2D::AddQuad(std::uint32_t corners, const Texture* texture, Fill fill)
{
    // Two triangles that share the diagonal from the top left to the bottom right.
    for (const std::uint32_t corner : { 0u, 1u, 2u, 0u, 2u, 3u })
        m_Indices.push_back(corners + corner);
    Continue(texture, fill, 6);
}

void Canvas2D::AddRim(std::uint32_t inside, std::uint32_t outside, const Texture* texture)
{
    // Four strips, each between an outer side and the inner side next to it. Side 0 is the top
    // one: outer left, outer right, inner right, then outer left, inner right, inner left. Side 3
    // wraps around to corner 0. Both sets of corners must start at the top left.
    for (std::uint32_t side = 0; side < 4; ++side)
    {
        const std::uint32_t next = (side + 1) % 4;
        m_Indices.insert(m_Indices.end(),
                         { outside + side, outside + next, inside + next, outside + side, inside + next, inside + side });
    }
    Continue(texture, Fill::Shapes, 24);
}

// Call this directly after appending exactly indexCount indices, since the run is taken from the
// end of m_Indices.
void Canvas2D::Continue(const Texture* texture, Fill fill, std::size_t indexCount)
{
    Run run{ .firstIndex = static_cast<std::uint32_t>(m_Indices.size() - indexCount),
             .indexCount = static_cast<std::uint32_t>(indexCount) };
    for (std::size_t i = run.firstIndex; i < m_Indices.size(); ++i)
        run.Include(m_Vertices[m_Indices[i]].place);
    // Must happen before the run is stored, as FindBatch compares it with the earlier ones.
    run.batch   = FindBatch({ .texture = texture, .clip = m_Clip, .fill = fill }, run);
    m_IsCardOld = true;

    // Runs with the same batch directly after each other have adjoining indices, so the last one
    // can simply grow. This keeps the list that FindBatch searches short.
    if (m_Runs.empty() || m_Runs.back().batch != run.batch)
    {
        m_Runs.push_back(run);
        return;
    }
    Run& last = m_Runs.back();
    last.Include(run.lowest);
    last.Include(run.highest);
    last.indexCount += run.indexCount;
}

// Finds an earlier batch for a shape, so that for example all faces of neighbouring buttons are drawn together, and then all
// their letters. Shapes that overlap keep their order.
std::uint32_t Canvas2D::FindBatch(const Batch& wanted, const Run& run)
{
    const auto fits = [&](const Batch& batch) {
        return batch.fill == wanted.fill && batch.texture == wanted.texture && batch.clip == wanted.clip;
    };
    const auto count = static_cast<std::uint32_t>(m_Batches.size());
    // The last batch is drawn after all others, so adding to it can't put the shape below an
    // earlier one.
    if (count > 0 && fits(m_Batches.back()))
        return count - 1;

    // The earlier runs are no longer compared from here on, so their batches must be closed too.
    // Otherwise a shape could slip into one of them and below something it overlaps.
    if (m_Runs.size() - m_FirstOpenRun >= MostOpenRuns)
    {
        m_FirstOpenRun   = m_Runs.size();
        m_FirstOpenBatch = count;
    }
    // Ends as the latest batch with a run that touches the new shape. That batch itself is still
    // allowed, because its triangles keep the order of adding. If a button's face overlaps letters
    // in batch 1, it can't join the faces in batch 0, and gets a new batch 2. Areas are upright
    // rectangles around the triangles, so slanted shapes may be separated without need, but never
    // wrongly joined.
    std::uint32_t lowest = m_FirstOpenBatch;
    for (std::size_t i = m_FirstOpenRun; i < m_Runs.size(); ++i)
        if (m_Runs[i].batch > lowest && m_Runs[i].GetTouches(run))
            lowest = m_Runs[i].batch;
    for (std::uint32_t batch = lowest; batch < count; ++batch)
        if (fits(m_Batches[batch]))
            return batch;
    m_Batches.push_back(wanted);
    return count;
}

// Opacity only changes alpha; the shader multiplies the colour by it later. In grey, pure red
// becomes 76 in all three channels, with the same weights as for textures in the shader.
Canvas2D::PackedColor Canvas2D::Fade(const Color& color) const
{
    const std::uint8_t alpha = ToByte(color.alpha * m_Opacity);
    if (m_IsGrey)
    {
        const std::uint8_t light = ToByte((color.red * 0.299f + color.green * 0.587f + color.blue * 0.114f) * m_Brightness);
        return { light, light, light, alpha };
    }
    return { ToByte(color.red * m_Brightness), ToByte(color.green * m_Brightness), ToByte(color.blue * m_Brightness), alpha };
}

float Canvas2D::FindTreatment(const Texture* texture) const
{
    // The vertex colour is already grey if needed, so only a texture needs further treatment.
    if (!texture)
        return 0;
    return (texture->GetIsPremultiplied() ? MultipliedByAlpha : 0) + (m_IsGrey ? Grey : 0);
}

void Canvas2D::Draw(float width, float height)
{
    if (m_Batches.empty() || !Device::Get().GetCanDraw())
        return;

    glDisable(GL_DEPTH_TEST);
    const DrawingTarget& target = Device::Get().GetTarget();
    // Canvas positions go down, but those of OpenGL go up. For 800 x 600 units on an upright
    // target, (0, 0) becomes (-1, 1) and (800, 600) becomes (1, -1). A target that is upside down
    // isn't flipped.
    const float          upward = target.isUpsideDown ? 1.0f : -1.0f;
    Matrix4              toScreen{ 1 };
    toScreen[0][0] = 2 / width;
    toScreen[1][1] = upward * 2 / height;
    toScreen[3]    = { -1, -upward, 0, 1 };

    const Vector2 pixels{ static_cast<float>(target.width) / width, static_cast<float>(target.height) / height };
    DrawBatches(toScreen, [&](const Batch& batch) {
        // An earlier batch may have left its clip switched on.
        if (!batch.clip)
        {
            glDisable(GL_SCISSOR_TEST);
            return;
        }
        // Rounds the edges rather than the size, so clips that adjoin in the canvas also do in
        // pixels. At 1.5 pixels per unit, one from 1 to 2 covers pixels 2 to 3, and the next
        // begins at 3.
        const auto left   = static_cast<GLint>(std::lround(batch.clip->x * pixels.x));
        const auto right  = static_cast<GLint>(std::lround((batch.clip->x + batch.clip->width) * pixels.x));
        const auto top    = static_cast<GLint>(std::lround(batch.clip->y * pixels.y));
        const auto bottom = static_cast<GLint>(std::lround((batch.clip->y + batch.clip->height) * pixels.y));
        glEnable(GL_SCISSOR_TEST);
        // OpenGL counts the scissor's rows from the bottom, hence the height minus the bottom edge
        // on an upright target. A negative size would be an error that leaves the previous
        // rectangle in force.
        glScissor(left, target.isUpsideDown ? top : target.height - bottom, std::max(right - left, 0),
                  std::max(bottom - top, 0));
    });
    // The scissor would also limit a later glClear.
    glDisable(GL_SCISSOR_TEST);
}

void Canvas2D::Draw(const Matrix4& toScreen)
{
    if (m_Batches.empty() || !Device::Get().GetCanDraw())
        return;

    // Nearer objects in the scene hide the canvas, but it leaves no distances itself. Its shapes
    // lie in one plane, where small rounding differences would otherwise let them hide each other.
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    DrawBatches(toScreen, [](const Batch&) {});
    // With the mask off, a later glClear wouldn't reset the distances either.
    glDepthMask(GL_TRUE);
}

void Canvas2D::DrawBatches(const Matrix4& toScreen, const std::function<void(const Batch&)>& clip)
{
    // Mirrored transforms and the two directions of y change which way the triangles turn, so
    // culling could remove them.
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // The shaders' colours are already multiplied by alpha, hence GL_ONE.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);
    // Must come before the loop, because it sets the index ranges of the batches.
    Upload();
    m_Geometry.Bind();

    const Program* inUse = nullptr;
    for (const Batch& batch : m_Batches)
    {
        const SlowFrames::Work work("flat draw", batch.texture ? "with a picture" : "without a picture");
        Program&               program = GetProgram(batch);
        // Uniforms belong to a program, so the matrix is set after every change of program, but
        // not between batches that share one.
        if (inUse != &program)
        {
            program.Use();
            program.Set("toScreen", toScreen);
            inUse = &program;
        }
        clip(batch);
        glBindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture->GetCardId() : 0);
        m_Geometry.Draw(batch.firstIndex, batch.indexCount);
    }
    glBindVertexArray(0);
    glDisable(GL_BLEND);
}

void Canvas2D::Upload()
{
    // Clear and Continue set this flag, so an unchanged canvas reuses its geometry.
    if (!m_IsCardOld)
        return;
    m_IsCardOld = false;

    m_Geometry.SetVertices(std::span<const Vertex>(m_Vertices),
                           {
                               VertexAttribute::Of(&Vertex::place),
                               VertexAttribute::Of(&Vertex::texture),
                               VertexAttribute::Of(&Vertex::fromCenter),
                               VertexAttribute::Of(&Vertex::halfSize),
                               VertexAttribute::Of(&Vertex::radii),
                               VertexAttribute::Of(&Vertex::color),
                               VertexAttribute::Of(&Vertex::strokeColor),
                               VertexAttribute::Of(&Vertex::style),
                           },
                           Geometry::Use::OneFrame);

    // By batch, and within each in the order of adding
    std::uint32_t first = 0;
    // The counts still hold the values of the previous upload.
    for (Batch& batch : m_Batches)
        batch.indexCount = 0;
    for (const Run& run : m_Runs)
        m_Batches[run.batch].indexCount += run.indexCount;
    // Gives each batch its start, and sets its count back to 0 to serve as the writing position
    // below. Counts of 6, 24 and 6 lead to starts at 0, 6 and 30.
    for (Batch& batch : m_Batches)
        batch.firstIndex = std::exchange(first, first + std::exchange(batch.indexCount, 0));
    // A separate list, because the runs refer to places in m_Indices, and more shapes may be added
    // after a draw.
    std::vector<std::uint32_t> indices(m_Indices.size());
    for (const Run& run : m_Runs)
    {
        Batch& batch = m_Batches[run.batch];
        std::copy_n(&m_Indices[run.firstIndex], run.indexCount, &indices[batch.firstIndex + batch.indexCount]);
        // Once all runs are copied, this is the full count again, which DrawBatches reads.
        batch.indexCount += run.indexCount;
    }
    m_Geometry.SetIndices(indices, Geometry::Use::OneFrame);
}
