/*
 * Turns a named set of drawing settings into shapes and triangles on a canvas. FindLook reads the
 * table of looks on its first call and hands out references into it. Look::Draw then takes one of
 * two ways: a look with bands goes to DrawBands, which builds its own triangles from the corners,
 * the fill colours and the bands; other looks are stacked from back to front as shadow, sole,
 * bright edge, glow and body. Positions grow downwards, and colours are tinted by the caller
 * through Use.
 */
#include "engine/ui/Look.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

namespace
{
constexpr std::string_view LooksFile = "UI/Looks.json";

using Looks = std::map<std::string, Look>;

// Read once, because they don't change while the game runs.
Looks ReadLooks()
{
    Looks looks;
    if (!ReadJsonResource(LooksFile, looks))
        Log::Warning("No looks: " + std::string(LooksFile) + " is missing. Everything is drawn plainly.");
    return looks;
}

Color Lay(const Color& front, const Color& ground)
{
    const float alpha = front.alpha + ground.alpha * (1 - front.alpha);
    // Two fully transparent colours give alpha 0, which mustn't be divided by.
    Color       seen  = Lerp(ground, front, alpha > 0 ? front.alpha / alpha : 0);
    seen.alpha        = alpha;
    return seen;
}

// The colours at the corners, for a gradient that ends exactly there, as in CSS.
std::array<Color, 4> FindCorners(const Look& look, Vector2 size, const Color& tint)
{
    const Color from = look.fill * tint;
    if (!look.fillEnd)
        return { from, from, from, from };
    const Color          to      = *look.fillEnd * tint;
    const float          radians = look.fillDegrees * RadiansPerDegree;
    // The direction as a unit vector, with y downwards: 180 degrees gives (0, 1), 90 gives (1, 0).
    const Vector2        along{ std::sin(radians), -std::cos(radians) };
    // The extent of the rectangle along that direction, so that the outermost corners get exactly
    // the end colours. At 180 degrees a surface of 100 by 50 has the length 50: its upper corners
    // are at -25 / 50 + 0.5 = 0, its lower ones at 1.
    const float          length = std::abs(along.x) * size.x + std::abs(along.y) * size.y;
    std::array<Color, 4> corners;
    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        // The corners go clockwise from the top left, in the same order as the radii.
        const Vector2 fromMiddle = Vector2(i == 1 || i == 2 ? 0.5f : -0.5f, i >= 2 ? 0.5f : -0.5f) * size;
        corners[i]               = Lerp(from, to, length > 0 ? glm::dot(fromMiddle, along) / length + 0.5f : 0);
    }
    return corners;
}

using Polygon = std::vector<Vector2>;

// Walks clockwise from the left end of the upper left corner. The outline must stay convex,
// because Cut and AddPolygon rely on it, so the radii on one side must fit its length together.
Polygon MakeOutline(const std::array<float, 4>& radii, Vector2 size)
{
    Polygon    outline;
    const auto addCorner = [&](Vector2 corner, float radius, float firstDegrees) {
        const Vector2 center = corner + Vector2(corner.x > 0 ? -radius : radius, corner.y > 0 ? -radius : radius);
        // A round corner becomes seven points. A sharp one becomes two equal points, which only
        // add triangles without area.
        const int     steps  = radius > 0 ? 6 : 1;
        for (int i = 0; i <= steps; ++i)
        {
            const float angle = (firstDegrees + 90 * static_cast<float>(i) / static_cast<float>(steps)) * RadiansPerDegree;
            outline.push_back(center + radius * Vector2(std::cos(angle), std::sin(angle)));
        }
    };
    addCorner({ 0, 0 }, radii[0], 180);
    addCorner({ size.x, 0 }, radii[1], 270);
    addCorner(size, radii[2], 0);
    addCorner({ 0, size.y }, radii[3], 90);
    return outline;
}

// Returns the part on that side of a line to which the normal points.
Polygon Cut(const Polygon& whole, Vector2 pointOnLine, Vector2 normal)
{
    // Goes around the edges and keeps the points on the wanted side, including those on the line
    // itself. The result is empty if the whole polygon lies on the other side.
    Polygon part;
    for (std::size_t i = 0; i < whole.size(); ++i)
    {
        const Vector2 from  = whole[i];
        const Vector2 to    = whole[(i + 1) % whole.size()];
        const float   start = glm::dot(from - pointOnLine, normal);
        const float   end   = glm::dot(to - pointOnLine, normal);
        if (start >= 0)
            part.push_back(from);
        // The ends are on different sides, so the divisor can't be 0. With distances 3 and -1, the
        // crossing is at 3 / 4 of the edge.
        if ((start >= 0) != (end >= 0))
            part.push_back(glm::mix(from, to, start / (start - end)));
    }
    return part;
}

// Splits the polygon into a fan around its first point, which only works for convex ones: four
// points give 0 1 2 and 0 2 3. The colour is computed at the corners only, so it must change
// linearly within a polygon.
void AddPolygon(Canvas2D& canvas, const Polygon& polygon, const std::function<Color(Vector2)>& getColor)
{
    if (polygon.size() < 3)
        return;
    std::vector<CanvasVertex>  vertices;
    std::vector<std::uint16_t> indices;
    for (const Vector2 point : polygon)
        vertices.push_back({ point, { 0, 0 }, getColor(point) });
    for (std::size_t i = 2; i < polygon.size(); ++i)
        indices.insert(indices.end(), { std::uint16_t{ 0 }, static_cast<std::uint16_t>(i - 1), static_cast<std::uint16_t>(i) });
    canvas.AddTriangles(vertices, indices);
}

// Draws fill and bands in one layer, because each layer of a full-screen background costs time.
void DrawBands(Canvas2D& canvas, const Look& look, const Look::Use& use)
{
    const Vector2 size{ use.place.width, use.place.height };
    const Color   end    = look.fillEnd.value_or(look.fill) * use.tint;
    const Color   start  = look.fill * use.tint;
    // The height at which the gradient changes from its first half to its second. Without a middle
    // colour that is the lower edge, and one half covers everything.
    const float   turn   = look.fillMiddle ? look.middle * size.y : size.y;
    const Color   middle = look.fillMiddle ? *look.fillMiddle * use.tint : end;
    const Polygon whole  = MakeOutline(look.corners, size);
    // Points across the stripes, so their edges lean by this angle from the vertical.
    const Vector2 across{ std::cos(LeanDegrees * RadiansPerDegree), std::sin(LeanDegrees * RadiansPerDegree) };
    const float   width = look.bandWidth / across.x;  // measured along the upper edge

    const auto    getUpper  = [&](Vector2 point) { return Lerp(start, middle, turn > 0 ? point.y / turn : 0); };
    const auto    getLower  = [&](Vector2 point) { return Lerp(middle, end, (point.y - turn) / (size.y - turn)); };
    constexpr int MostBands = 1000;
    // Where a stripe's edge through the lower right corner would meet the upper edge. The stripes
    // lean, so they must go on beyond the width: 1000 by 500 needs about 1106.
    const float   reach     = size.x + size.y * across.y / across.x;
    // The limit bounds the work when the bands are very narrow.
    for (int i = 0; i < MostBands && static_cast<float>(i - 1) * width < reach; ++i)
    {
        const float   x    = static_cast<float>(i - 1) * width;
        const Color   tint = (i % 2 == 0 ? look.lightBand : look.darkBand) * use.tint;
        // Two cuts with opposite normals leave the strip between two parallel lines.
        const Polygon band = Cut(Cut(whole, { x, 0 }, across), { x + width, 0 }, -across);
        // Each strip is also cut at the turn, because a triangle across it would blend past the
        // middle colour. The band's colour is laid on the gradient here, at each corner, instead
        // of being drawn over it.
        AddPolygon(canvas, Cut(band, { 0, turn }, { 0, -1 }), [&](Vector2 point) { return Lay(tint, getUpper(point)); });
        if (look.fillMiddle)
            AddPolygon(canvas, Cut(band, { 0, turn }, { 0, 1 }), [&](Vector2 point) { return Lay(tint, getLower(point)); });
    }
}
}

// Multiplies each channel, so a white tint changes nothing and a tint with alpha 0.5 halves the
// opacity.
Color operator*(const Color& a, const Color& b)
{
    return { a.red * b.red, a.green * b.green, a.blue * b.blue, a.alpha * b.alpha };
}

const Look& FindLook(std::string_view name)
{
    static Looks looks = ReadLooks();
    const auto   found = looks.find(std::string(name));
    if (found != looks.end())
        return found->second;
    Log::Warning("No look is called \"" + std::string(name) + "\" in " + std::string(LooksFile) + ". A plain one is used.");
    // The plain look is stored under the unknown name, so the next search finds it without a
    // warning. A map doesn't move its entries, so references returned earlier stay valid.
    return looks.emplace(name, Look{ .fill = { 0.13f, 0.16f, 0.18f, 0.8f } }).first->second;
}

void Look::Draw(Canvas2D& canvas, const Use& use) const
{
    if (bandWidth > 0)
        return DrawBands(canvas, *this, use);

    // One shape is reused for the layers, so each step that moves or softens it must put that back
    // before the next.
    CanvasShape shape{ .place = use.place, .radii = corners };
    if (shadowBlur > 0 && !use.isPressed)
    {
        shape.place.y += shadowDown;
        shape.softness = shadowBlur;
        shape.SetFill(shadow);
        canvas.AddShape(shape);
        shape.place    = use.place;
        shape.softness = 0;
    }
    // The sole is the same outline, lower by the depth, and the body later covers all but its
    // lower rim. A pressed control has none; its place isn't changed here.
    if (depth > 0 && sole.alpha > 0 && !use.isPressed)
    {
        shape.place.y += depth;
        shape.SetFill(sole);
        canvas.AddShape(shape);
        shape.place = use.place;
    }

    shape.corners = FindCorners(*this, { use.place.width, use.place.height }, use.tint);
    if (edgeHeight > 0)
    {
        // When pressed, the top is darkened instead, as if the surface lay in a hollow.
        const Color light = use.isPressed ? Color{ 0, 0, 0, 0.25f } : edge;
        CanvasShape back  = shape;
        for (Color& corner : back.corners)
            corner = Lay(light, corner);
        // The brighter copy has the full size, and the body starts lower on top of it, so only a
        // strip remains visible. With an edge of 2, a body 40 high becomes 38 high. The stroke is
        // set afterwards, so that the copy has none.
        canvas.AddShape(back);
        shape.place.y += edgeHeight;
        shape.place.height -= edgeHeight;
    }
    shape.strokeWidth = strokeWidth;
    if (glowBlur > 0)
    {
        // Only a soft stroke without a fill, drawn before the body so that it lies behind it.
        CanvasShape light = shape;
        light.softness    = glowBlur;
        light.strokeColor = glow;
        light.SetFill({ 0, 0, 0, 0 });
        canvas.AddShape(light);
    }
    shape.strokeColor = stroke * use.tint;
    canvas.AddShape(shape);
}

REFLECT(Look)
{
    FIELD(corners);
    FIELD(fill);
    FIELD(fillEnd);
    FIELD(fillMiddle);
    FIELD(middle);
    FIELD(fillDegrees);
    FIELD(strokeWidth);
    FIELD(stroke);
    FIELD(edgeHeight);
    FIELD(edge);
    FIELD(depth);
    FIELD(sole);
    FIELD(glowBlur);
    FIELD(glow);
    FIELD(shadowDown);
    FIELD(shadowBlur);
    FIELD(shadow);
    FIELD(bandWidth);
    FIELD(lightBand);
    FIELD(darkBand);
}
