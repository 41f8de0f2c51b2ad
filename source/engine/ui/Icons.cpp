#include "engine/ui/Icons.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"
#include "engine/ui/text/DistanceAtlas.h"
#include "engine/ui/text/DistanceField.h"

namespace
{
constexpr std::string_view IconsFile   = "UI/Icons.json";
constexpr float            GridSize    = 48;
constexpr float            FieldPixels = 96;  // for the icon's grid; the field also has a margin around it
constexpr int              FieldSize   = static_cast<int>(FieldPixels) + 2 * DistanceField::SpreadPixels;
constexpr float            Margin      = DistanceField::SpreadPixels / FieldPixels;  // as a part of the icon's size

Outline ReadPath(const std::string& path)
{
    Outline outline;
    if (!outline.AddPath(path))
        Log::Error("An icon's path in " + std::string(IconsFile) + " is cut off where it can't be read: " + path);
    return outline;
}

DistanceField Measure(Outline outline)
{
    outline.Transform(Vector2(FieldPixels / GridSize), Vector2(DistanceField::SpreadPixels));
    return DistanceField(outline, FieldSize, FieldSize);
}
}

DistanceField MeasureIconLayer(const IconLayer& layer)
{
    Outline outline = ReadPath(layer.path);
    if (layer.strokeWidth > 0)
        outline = outline.MakeStroke(layer.strokeWidth, layer.dash, layer.gap);
    outline.rule        = layer.isEvenOdd ? Outline::Rule::EvenOdd : Outline::Rule::NonZero;
    DistanceField field = Measure(std::move(outline));
    if (layer.grow != 0)
        field.Grow(layer.grow * FieldPixels / GridSize);
    if (!layer.within.empty())
        field.Cut(Measure(ReadPath(layer.within)));
    return field;
}

Icons::Icons()
{
    std::map<std::string, std::vector<IconLayer>> layers;
    ReadJsonResource(IconsFile, layers);
    for (auto& [name, ofIcon] : layers)
        m_Icons[name].layers = std::move(ofIcon);
}

Icons::~Icons() = default;

void Icons::Prepare(Icon& icon)
{
    DistanceAtlas& atlas = DistanceAtlas::Get();
    if (icon.generation == atlas.GetGeneration())
        return;
    icon.textureParts.clear();
    for (const IconLayer& layer : icon.layers)
        icon.textureParts.push_back(atlas.Add(MeasureIconLayer(layer)));
    icon.generation = atlas.GetGeneration();
}

void Icons::Draw(Canvas2D& canvas, std::string_view name, const Rectangle& place, const Color& color)
{
    auto found = m_Icons.find(name);
    if (found == m_Icons.end())
    {
        Log::Warning("No icon is called \"" + std::string(name) + "\" in " + std::string(IconsFile) +
                     ". Its place stays empty.");
        found = m_Icons.emplace(name, Icon{}).first;
    }
    Icon& icon = found->second;
    Prepare(icon);
    const Vector2 margin = Margin * Vector2(place.width, place.height);
    CanvasGlyph   glyph;
    glyph.place   = { place.x - margin.x, place.y - margin.y, place.width + 2 * margin.x, place.height + 2 * margin.y };
    glyph.texture = &DistanceAtlas::Get().GetTexture();
    for (std::size_t i = 0; i < icon.layers.size(); ++i)
    {
        const IconLayer& layer = icon.layers[i];
        glyph.texturePart      = icon.textureParts[i];
        glyph.color            = layer.color.value_or(color);
        glyph.color.alpha      = (layer.color ? layer.color->alpha : 1) * color.alpha * layer.opacity;
        canvas.AddGlyph(glyph);
    }
}

REFLECT(IconLayer)
{
    FIELD(path);
    FIELD(color);
    FIELD(opacity);
    FIELD(isEvenOdd);
    FIELD(strokeWidth);
    FIELD(dash);
    FIELD(gap);
    FIELD(grow);
    FIELD(within);
}
