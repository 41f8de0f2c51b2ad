/*
 * Translates SDL events into the input events of the engine, or none for those that it has no use
 * for. ToInputEvent chooses by the type of event and passes the work to small helpers for keys,
 * gamepads and positions. Positions of mouse and fingers end up in the same pixels, counted from
 * the lower left corner. Nothing is remembered between events, but some helpers ask SDL for the
 * current state of the window, the keyboard or the other gamepads.
 */
#include "engine/input/DeviceEvents.h"

#include <SDL.h>

using namespace InputEvents;

namespace
{
// SDL's values go from -32768 to 32767, so full deflection to the negative side gives slightly
// less than -1, which ToPadAxis clamps.
constexpr float LargestPadValue = 32767;
constexpr float PadDeadZone     = 0.15f;  // worn sticks don't return exactly to the middle

struct KeyCode
{
    SDL_Keycode code;
    Key         key;
};

// For keys that don't lie in a row like letters, digits and F1 to F12. Several codes may lead to
// the same key, and SDLK_AC_BACK is the back button of Android.
constexpr KeyCode KeyCodes[] = {
    { SDLK_ESCAPE, Key::Escape },
    { SDLK_AC_BACK, Key::Escape },
    { SDLK_RETURN, Key::Enter },
    { SDLK_KP_ENTER, Key::Enter },
    { SDLK_SPACE, Key::Space },
    { SDLK_TAB, Key::Tab },
    { SDLK_BACKSPACE, Key::Backspace },
    { SDLK_DELETE, Key::Delete },
    { SDLK_LEFT, Key::Left },
    { SDLK_RIGHT, Key::Right },
    { SDLK_UP, Key::Up },
    { SDLK_DOWN, Key::Down },
    { SDLK_HOME, Key::Home },
    { SDLK_END, Key::End },
    { SDLK_PAGEUP, Key::PageUp },
    { SDLK_PAGEDOWN, Key::PageDown },
    { SDLK_LSHIFT, Key::Shift },
    { SDLK_RSHIFT, Key::Shift },
    { SDLK_LCTRL, Key::Control },
    { SDLK_RCTRL, Key::Control },
    { SDLK_LALT, Key::Alt },
    { SDLK_RALT, Key::Alt },
};

// Works only while the letters, the digits and the function keys each stay consecutive and in
// order in Key: for SDLK_c the distance is 2, which must lead from A to C.
Key Following(Key first, int distance)
{
    return static_cast<Key>(static_cast<int>(first) + distance);
}

std::optional<Key> FindPrinted(SDL_Keycode code)
{
    if (code >= SDLK_a && code <= SDLK_z)
        return Following(Key::A, code - SDLK_a);
    if (code >= SDLK_0 && code <= SDLK_9)
        return Following(Key::Digit0, code - SDLK_0);
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return Following(Key::F1, code - SDLK_F1);
    for (const KeyCode& row : KeyCodes)
        if (row.code == code)
            return row.key;
    return std::nullopt;
}

// None for other keys than letters and digits.
std::optional<SDL_Keycode> FindOnEnglishKeyboard(int scancode)
{
    if (scancode >= SDL_SCANCODE_A && scancode <= SDL_SCANCODE_Z)
        return SDLK_a + scancode - SDL_SCANCODE_A;
    // Scancodes have 0 after 9, while the key codes have it before 1, so 0 needs its own case
    // below.
    if (scancode >= SDL_SCANCODE_1 && scancode <= SDL_SCANCODE_9)
        return SDLK_1 + scancode - SDL_SCANCODE_1;
    return scancode == SDL_SCANCODE_0 ? std::optional(SDLK_0) : std::nullopt;
}

bool GetHas(const KeyboardLayout& layout, SDL_Keycode code)
{
    // This range holds the letters, digits and punctuation, which are the keys that layouts
    // rearrange.
    for (int scancode = SDL_SCANCODE_A; scancode < SDL_SCANCODE_CAPSLOCK; ++scancode)
        if (layout(scancode) == code)
            return true;
    return false;
}

// Asks for the layout that is active now, so a change of the keyboard language takes effect at the
// next key.
std::int32_t GetTypedBy(int scancode)
{
    return SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(scancode));
}

std::optional<PadButton> ToPadButton(int button)
{
    switch (button)
    {
    case SDL_CONTROLLER_BUTTON_A: return PadButton::A;
    case SDL_CONTROLLER_BUTTON_B: return PadButton::B;
    case SDL_CONTROLLER_BUTTON_X: return PadButton::X;
    case SDL_CONTROLLER_BUTTON_Y: return PadButton::Y;
    case SDL_CONTROLLER_BUTTON_DPAD_LEFT: return PadButton::Left;
    case SDL_CONTROLLER_BUTTON_DPAD_RIGHT: return PadButton::Right;
    case SDL_CONTROLLER_BUTTON_DPAD_UP: return PadButton::Up;
    case SDL_CONTROLLER_BUTTON_DPAD_DOWN: return PadButton::Down;
    case SDL_CONTROLLER_BUTTON_LEFTSHOULDER: return PadButton::LeftShoulder;
    case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER: return PadButton::RightShoulder;
    case SDL_CONTROLLER_BUTTON_LEFTSTICK: return PadButton::LeftStick;
    case SDL_CONTROLLER_BUTTON_RIGHTSTICK: return PadButton::RightStick;
    case SDL_CONTROLLER_BUTTON_BACK: return PadButton::Back;
    case SDL_CONTROLLER_BUTTON_START: return PadButton::Start;
    default: return std::nullopt;
    }
}

// Of several gamepads the one that is pushed furthest counts, or the trembling stick of one on the table would let go the other's.
int FindFurthest(const SDL_ControllerAxisEvent& event)
{
    // Starts with the value from the event, so with one gamepad the result is simply that value.
    // If this one reports 3000 and another is held at -20000, the result is -20000: amounts are
    // compared, but the sign is kept.
    int furthest = event.value;
    for (int device = 0; device < SDL_NumJoysticks(); ++device)
    {
        // Device numbers shift when something is unplugged, while events carry the lasting
        // instance ID, so the number must be translated before comparing.
        const SDL_JoystickID id    = SDL_JoystickGetDeviceInstanceID(device);
        // Null for a joystick that isn't opened as a gamepad, which then counts as 0.
        SDL_GameController*  pad   = id != event.which ? SDL_GameControllerFromInstanceID(id) : nullptr;
        const int            value = pad ? SDL_GameControllerGetAxis(pad, static_cast<SDL_GameControllerAxis>(event.axis)) : 0;
        if (std::abs(value) > std::abs(furthest))
            furthest = value;
    }
    return furthest;
}

std::optional<PadAxisMoved> ToPadAxis(const SDL_ControllerAxisEvent& event)
{
    // 16384 gives about 0.5, and 4000 gives about 0.12, which is within the dead zone and becomes
    // 0. Values outside it aren't stretched, so the smallest movement that gets through is 0.15.
    float value = std::clamp(static_cast<float>(FindFurthest(event)) / LargestPadValue, -1.0f, 1.0f);
    if (std::abs(value) < PadDeadZone)
        value = 0;
    switch (event.axis)
    {
    case SDL_CONTROLLER_AXIS_LEFTX: return PadAxisMoved{ PadAxis::LeftX, value };
    // SDL counts downwards as positive. The sign is turned so that up is positive, as it is for
    // positions.
    case SDL_CONTROLLER_AXIS_LEFTY: return PadAxisMoved{ PadAxis::LeftY, -value };
    case SDL_CONTROLLER_AXIS_RIGHTX: return PadAxisMoved{ PadAxis::RightX, value };
    case SDL_CONTROLLER_AXIS_RIGHTY: return PadAxisMoved{ PadAxis::RightY, -value };
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT: return PadAxisMoved{ PadAxis::LeftTrigger, value };
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT: return PadAxisMoved{ PadAxis::RightTrigger, value };
    default: return std::nullopt;
    }
}

// Both positions are within the window, from its upper left corner.
Vector2 ToPixels(Vector2 point, Vector2 windowSize, SDL_Window& window)
{
    int width = 1, height = 1;
    SDL_GL_GetDrawableSize(&window, &width, &height);
    const Vector2 part = point / windowSize;
    // On dense screens, the drawable area has more pixels than the window has units. The point
    // (200, 150) in a window of 800 x 600 with 1600 x 1200 pixels is a quarter from the left and
    // from the top, which gives (400, 900).
    return { part.x * static_cast<float>(width), (1 - part.y) * static_cast<float>(height) };
}

Vector2 ReadMouse(int x, int y, SDL_Window& window)
{
    int width = 1, height = 1;
    SDL_GetWindowSize(&window, &width, &height);
    return ToPixels({ x, y }, { width, height }, window);
}

InputEvent ToFingerEvent(const SDL_TouchFingerEvent& event, SDL_Window& window)
{
    // SDL gives fingers as parts of the window from 0 to 1, so the window size is 1 x 1 here.
    const Vector2 position = ToPixels({ event.x, event.y }, { 1, 1 }, window);
    switch (event.type)
    {
    case SDL_FINGERDOWN: return PointerDown{ event.fingerId, position };
    case SDL_FINGERUP: return PointerUp{ event.fingerId, position };
    // Only SDL_FINGERMOTION gets here, because ToInputEvent passes on no other types.
    default: return PointerMoved{ event.fingerId, position };
    }
}
}

std::optional<Key> ToKey(int scancode, const KeyboardLayout& layout)
{
    // The printed letter goes first: on a French keyboard, the key in the place of the English Q
    // prints A and counts as A.
    if (const std::optional<Key> printed = FindPrinted(layout(scancode)))
        return printed;
    const std::optional<SDL_Keycode> english = FindOnEnglishKeyboard(scancode);
    // On a Russian keyboard no key prints V, so the key in its English place counts as V and
    // shortcuts keep working. If the layout has the letter elsewhere, there is no such substitute,
    // or two keys would count as the same one: on Dvorak, the key in the place of Q prints an
    // apostrophe, and Q is on another key.
    return english && !GetHas(layout, *english) ? FindPrinted(*english) : std::nullopt;
}

std::optional<InputEvent> ToInputEvent(const SDL_Event& event, SDL_Window& window)
{
    switch (event.type)
    {
    case SDL_MOUSEMOTION: return PointerMoved{ MousePointer, ReadMouse(event.motion.x, event.motion.y, window) };
    case SDL_MOUSEBUTTONDOWN:
        // Other mouse buttons give no event, so they can't start or end a press of the shared
        // MousePointer.
        if (event.button.button == SDL_BUTTON_LEFT)
            return PointerDown{ MousePointer, ReadMouse(event.button.x, event.button.y, window) };
        return std::nullopt;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            return PointerUp{ MousePointer, ReadMouse(event.button.x, event.button.y, window) };
        return std::nullopt;
    case SDL_MOUSEWHEEL: return Scrolled{ { event.wheel.preciseX, event.wheel.preciseY } };

    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        // Touchpads already move the mouse.
        if (SDL_GetTouchDeviceType(event.tfinger.touchId) == SDL_TOUCH_DEVICE_DIRECT)
            return ToFingerEvent(event.tfinger, window);
        return std::nullopt;

    // SDL repeats SDL_KEYDOWN while a key is held, and each repetition is passed on as pressed
    // again.
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (const std::optional<Key> key = ToKey(event.key.keysym.scancode, &GetTypedBy))
            return KeyChanged{ *key, event.type == SDL_KEYDOWN };
        return std::nullopt;
    case SDL_TEXTINPUT:
        // Without Latin letters, a keyboard also types the letter of a shortcut such as Ctrl+V.
        if ((SDL_GetModState() & KMOD_CTRL) != 0)
            return std::nullopt;
        return TextTyped{ event.text.text };

    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        if (const std::optional<PadButton> button = ToPadButton(event.cbutton.button))
            return PadButtonChanged{ *button, event.type == SDL_CONTROLLERBUTTONDOWN };
        return std::nullopt;
    case SDL_CONTROLLERAXISMOTION: return ToPadAxis(event.caxis);

    default: return std::nullopt;
    }
}
