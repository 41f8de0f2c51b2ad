#pragma once

#include "engine/Math.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

class Canvas2D;

// How a surface of our screens is made. Looks have names and stand in content/UI/Looks.json.
struct Look
{
    std::array<float, 4> corners{ 0, 0, 0, 0 };  // how round, clockwise from the top left
    Color                fill{ 1, 1, 1, 1 };
    std::optional<Color> fillEnd;     // none: the same all over
    std::optional<Color> fillMiddle;  // a third colour on the way down; only where there are bands
    float                middle      = 0.5f;
    float                fillDegrees = 180;  // towards the end: 180 runs down, 90 to the right
    float                strokeWidth = 0;
    Color                stroke;
    float                edgeHeight = 0;  // a line of light along the top
    Color                edge;
    float                depth = 0;  // how far a pressed control sinks; until then its sole is seen there
    Color                sole{ 0, 0, 0, 0 };
    float                glowBlur = 0;  // light around the stroke
    Color                glow;
    float                shadowDown = 0;
    float                shadowBlur = 0;  // no blur: no shadow
    Color                shadow{ 0.016f, 0.047f, 0.078f, 0.4f };
    float                bandWidth = 0;  // mown bands, leaning; light and dark ones take turns
    Color                lightBand{ 1, 1, 1, 0.028f };
    Color                darkBand{ 0, 0, 0, 0.035f };

    struct Use
    {
        Rectangle place;
        Color     tint;
        bool      isPressed = false;
    };
    void Draw(Canvas2D& canvas, const Use& use) const;
};

// A plain one, and one message in the log, if there is no look of that name.
const Look& FindLook(std::string_view name);

inline constexpr float LeanDegrees = 12;  // of titles, stripes and dividers

Color operator*(const Color& a, const Color& b);
