#pragma once

#include "engine/Math.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

class Canvas2D;

// The look of a surface of our screens. Looks are defined by name in content/UI/Looks.json.
struct Look
{
    std::array<float, 4> corners{ 0, 0, 0, 0 };  // radii clockwise from the top left
    Color                fill{ 1, 1, 1, 1 };
    std::optional<Color> fillEnd;     // none: one colour
    std::optional<Color> fillMiddle;  // a third colour in the middle; only with bands
    float                middle      = 0.5f;
    float                fillDegrees = 180;  // direction of the gradient: 180 is down, 90 to the right
    float                strokeWidth = 0;
    Color                stroke;
    float                edgeHeight = 0;  // a bright line along the top
    Color                edge;
    float                depth = 0;  // how far a pressed control sinks; otherwise its lower side is visible there
    Color                sole{ 0, 0, 0, 0 };
    float                glowBlur = 0;  // light around the stroke
    Color                glow;
    float                shadowDown = 0;
    float                shadowBlur = 0;  // 0: no shadow
    Color                shadow{ 0.016f, 0.047f, 0.078f, 0.4f };
    float                bandWidth = 0;  // slanted stripes of alternating brightness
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

// Returns a plain look, and logs it once, if there is no such look.
const Look& FindLook(std::string_view name);

inline constexpr float LeanDegrees = 12;  // of titles, stripes and dividers

Color operator*(const Color& a, const Color& b);
