#include "engine/ui/Look.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

namespace
{
constexpr std::string_view LooksFile = "UI/Looks.json";

using Looks = std::map<std::string, Look>;

// Read once: they don't change while the game runs.
Looks ReadLooks()
{
    Looks looks;
    if (!ReadJsonResource(LooksFile, looks))
        Log::Error("No looks: " + std::string(LooksFile) + " is missing. Everything is drawn plainly.");
    return looks;
}

Color Mix(const Color& from, const Color& to, float part)
{
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    return { mix(from.red, to.red), mix(from.green, to.green), mix(from.blue, to.blue), mix(from.alpha, to.alpha) };
}

// What stands in front, with its opacity, on a ground that keeps its own.
Color Lay(const Color& front, const Color& ground)
{
    const Color mixed = Mix(ground, front, front.alpha);
    return { mixed.red, mixed.green, mixed.blue, ground.alpha };
}

// The colours at the corners of a gradient that just reaches them, as style sheets draw it.
std::array<Color, 4> FindCorners(const Look& look, Vector2 size, const Color& tint)
{
    const Color from = look.fill * tint;
    if (!look.fillEnd)
        return { from, from, from, from };
    const Color          to      = *look.fillEnd * tint;
    const float          radians = look.fillDegrees * RadiansPerDegree;
    const Vector2        along{ std::sin(radians), -std::cos(radians) };
    const float          length = std::abs(along.x) * size.x + std::abs(along.y) * size.y;
    std::array<Color, 4> corners;
    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        const Vector2 fromMiddle = Vector2(i == 1 || i == 2 ? 0.5f : -0.5f, i >= 2 ? 0.5f : -0.5f) * size;
        corners[i]               = Mix(from, to, length > 0 ? glm::dot(fromMiddle, along) / length + 0.5f : 0);
    }
    return corners;
}

// Leaning bands over the whole rect; a corner that is round cuts them, as a straight line from edge to edge.
void DrawBands(Canvas2D& canvas, const Look& look, Vector2 size)
{
    std::vector<Vector2> shape;
    const auto           addCorner = [&](Vector2 corner, float radius, float firstDegrees) {
        const Vector2 center = corner + Vector2(corner.x > 0 ? -radius : radius, corner.y > 0 ? -radius : radius);
        const int     steps  = radius > 0 ? 6 : 0;
        for (int i = 0; i <= steps; ++i)
        {
            const float angle =
                (firstDegrees + 90.0f * static_cast<float>(i) / static_cast<float>(std::max(steps, 1))) * RadiansPerDegree;
            shape.push_back(center + radius * Vector2(std::cos(angle), std::sin(angle)));
        }
    };
    addCorner({ 0, 0 }, look.corners[0], 180);
    addCorner({ size.x, 0 }, look.corners[1], 270);
    addCorner(size, look.corners[2], 0);
    addCorner({ 0, size.y }, look.corners[3], 90);

    // What lies right of a leaning line through the point on the upper edge, or left of it.
    const float lean = std::tan(LeanDegrees * RadiansPerDegree);
    const auto  cut  = [lean](const std::vector<Vector2>& whole, float topX, float side) {
        std::vector<Vector2> part;
        const auto           getDistance = [&](Vector2 point) { return side * (point.x + point.y * lean - topX); };
        for (std::size_t i = 0; i < whole.size(); ++i)
        {
            const Vector2 from  = whole[i];
            const Vector2 to    = whole[(i + 1) % whole.size()];
            const float   start = getDistance(from);
            const float   end   = getDistance(to);
            if (start >= 0)
                part.push_back(from);
            if ((start >= 0) != (end >= 0))
                part.push_back(glm::mix(from, to, start / (start - end)));
        }
        return part;
    };

    const float end     = size.x + size.y * lean;
    bool        isLight = true;
    for (float x = -look.bandWidth * 0.5f; x < end; x += look.bandWidth, isLight = !isLight)
    {
        const Color&               color = isLight ? look.lightBand : look.darkBand;
        const std::vector<Vector2> band  = cut(cut(shape, x, 1), x + look.bandWidth, -1);
        if (band.size() < 3 || color.alpha <= 0)
            continue;
        std::vector<CanvasVertex>  vertices;
        std::vector<std::uint16_t> indices;
        for (const Vector2 point : band)
            vertices.push_back({ point, { 0, 0 }, color });
        for (std::size_t i = 2; i < band.size(); ++i)
            indices.insert(indices.end(),
                           { std::uint16_t{ 0 }, static_cast<std::uint16_t>(i - 1), static_cast<std::uint16_t>(i) });
        canvas.AddTriangles(vertices, indices);
    }
}
}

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
    return looks.emplace(name, Look{ .fill = { 0.13f, 0.16f, 0.18f, 0.8f } }).first->second;
}

void Look::Draw(Canvas2D& canvas, const Use& use) const
{
    const Rectangle whole{ 0, 0, use.size.x, use.size.y };
    CanvasShape     shape{ .place = whole, .radii = corners };
    if (shadowBlur > 0 && !use.isPressed)
    {
        shape.place.y += shadowDown;
        shape.softness = shadowBlur;
        shape.SetFill(shadow);
        canvas.AddShape(shape);
        shape.place    = whole;
        shape.softness = 0;
    }
    if (depth > 0 && sole.alpha > 0 && !use.isPressed)
    {
        shape.place.y += depth;
        shape.SetFill(sole);
        canvas.AddShape(shape);
        shape.place = whole;
    }

    shape.corners = FindCorners(*this, use.size, use.tint);
    if (edgeHeight > 0)
    {
        const Color light = use.isPressed ? Color{ 0, 0, 0, 0.25f } : edge;
        CanvasShape back  = shape;
        for (Color& corner : back.corners)
            corner = Lay(light, corner);
        canvas.AddShape(back);
        shape.place.y += edgeHeight;
        shape.place.height -= edgeHeight;
    }
    shape.strokeWidth = strokeWidth;
    shape.strokeColor = stroke * use.tint;
    canvas.AddShape(shape);
    if (bandWidth > 0)
        DrawBands(canvas, *this, use.size);
}

REFLECT(Look)
{
    FIELD(corners);
    FIELD(fill);
    FIELD(fillEnd);
    FIELD(fillDegrees);
    FIELD(strokeWidth);
    FIELD(stroke);
    FIELD(edgeHeight);
    FIELD(edge);
    FIELD(depth);
    FIELD(sole);
    FIELD(shadowDown);
    FIELD(shadowBlur);
    FIELD(shadow);
    FIELD(bandWidth);
    FIELD(lightBand);
    FIELD(darkBand);
}
