#pragma once

#include "engine/Math.h"
#include "engine/input/Keys.h"

#include <string>
#include <variant>

using PointerId = std::int64_t;

// Events of input devices. The window creates them for real devices, scripts and tests for simulated ones; all other code
// treats them alike.
namespace InputEvents
{
inline constexpr PointerId MousePointer = -1;  // fingers have the system's numbers

struct PointerMoved
{
    PointerId pointer = MousePointer;
    Vector2   position{ 0, 0 };  // pixels from the lower left corner
};

struct PointerDown
{
    PointerId pointer = MousePointer;
    Vector2   position{ 0, 0 };
};

struct PointerUp
{
    PointerId pointer = MousePointer;
    Vector2   position{ 0, 0 };
    bool      isCancelled = false;  // by the system, not by the player
};

struct Scrolled
{
    Vector2 lines{ 0, 0 };
};

struct KeyChanged
{
    Key  key    = Key::Escape;
    bool isDown = false;  // sent repeatedly while the key is held
};

struct TextTyped
{
    std::string text;  // UTF-8
};

struct PadButtonChanged
{
    PadButton button = PadButton::A;
    bool      isDown = false;
};

struct PadAxisMoved
{
    PadAxis axis  = PadAxis::LeftX;
    float   value = 0;
};
}

using InputEvent =
    std::variant<InputEvents::PointerMoved, InputEvents::PointerDown, InputEvents::PointerUp, InputEvents::Scrolled,
                 InputEvents::KeyChanged, InputEvents::TextTyped, InputEvents::PadButtonChanged, InputEvents::PadAxisMoved>;
