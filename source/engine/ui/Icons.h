#pragma once

#include "engine/Math.h"
#include "engine/Service.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Canvas2D;
struct DistanceField;

// One layer of an icon, with one colour, on a grid of 48 x 48.
struct IconLayer
{
    std::string          path;   // in the notation of SVG: "M24 5 4 23h6v18z"
    std::optional<Color> color;  // none: that of the text or icon
    float                opacity     = 1;
    bool                 isEvenOdd   = false;  // nested loops are holes
    float                strokeWidth = 0;      // if set, the path is drawn as a line
    float                dash        = 0;      // length of dashes; 0: no dashes
    float                gap         = 0;
    float                grow        = 0;  // moves the edge outwards, with round corners
    std::string          within;           // another path that limits this one
};

// The grid fills the field, except for a margin of DistanceField::SpreadPixels.
DistanceField MeasureIconLayer(const IconLayer& layer);

// Icons with one or more colours, sharp at any size, from content/UI/Icons.json.
class Icons : public Service<Icons>
{
public:
    Icons();
    ~Icons();

    bool GetExists(std::string_view name) const { return m_Icons.contains(name); }

    // Draws nothing, and logs it once, if there is no such icon.
    void Draw(Canvas2D& canvas, std::string_view name, const Rectangle& place, const Color& color);

private:
    struct Icon
    {
        std::vector<IconLayer> layers;
        std::vector<Rectangle> textureParts;  // in the distance atlas, for each layer
        std::uint32_t          generation = 0;
    };
    static void Prepare(Icon& icon);

    std::map<std::string, Icon, std::less<>> m_Icons;
};
