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

// One colour of an icon, drawn on a grid of 48 x 48.
struct IconLayer
{
    std::string          path;   // "M24 5 4 23h6v18z", as vector drawings write it
    std::optional<Color> color;  // none: that of the text or icon that shows it
    float                opacity     = 1;
    bool                 isEvenOdd   = false;  // loops within loops are holes
    float                strokeWidth = 0;      // the path is a line of this width
    float                dash        = 0;      // cut into pieces of this length
    float                gap         = 0;
    float                grow        = 0;  // moves the edge outwards, with round corners
    std::string          within;           // a path that cuts this one
};

// The grid fills the field but for a margin of DistanceField::SpreadPixels.
DistanceField MeasureIconLayer(const IconLayer& layer);

// Signs of one colour or a few, sharp at any size. They stand in content/UI/Icons.json.
class Icons : public Service<Icons>
{
public:
    Icons();
    ~Icons();

    bool GetExists(std::string_view name) const { return m_Icons.contains(name); }

    // Nothing, and one message in the log, if there is no icon of that name.
    void Draw(Canvas2D& canvas, std::string_view name, const Rectangle& place, const Color& color);

private:
    struct Icon
    {
        std::vector<IconLayer> layers;
        std::vector<Rectangle> textureParts;  // of the distance atlas, one a layer
        std::uint32_t          generation = 0;
    };
    static void Prepare(Icon& icon);

    std::map<std::string, Icon, std::less<>> m_Icons;
};
