#pragma once

#include "engine/input/InputEvent.h"

#include <array>
#include <deque>
#include <string>
#include <vector>

// Positions are in pixels from the lower left corner, and in units of a 1920 x 1080 screen. The units are for distances, so
// that a swipe is the same on every screen.
struct Pointer
{
    Vector2 position{ 0, 0 };
    Vector2 unitPosition{ 0, 0 };
    bool    isHeld   = false;
    bool    wentDown = false;
    bool    wentUp   = false;
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch
{
    PointerId  pointer = 0;
    Vector2    position{ 0, 0 };
    Vector2    unitPosition{ 0, 0 };
    TouchPhase phase = TouchPhase::Began;
};

struct ButtonState
{
    bool isHeld     = false;
    bool wentDown   = false;
    bool wentUp     = false;
    bool isRepeated = false;
};

struct InputSettings
{
    bool  isMultiTouch  = true;
    float unitsPerPixel = 1;
};

// The state of all devices at one time, with the changes since the last one.
class InputState
{
public:
    // Continues to the next time. Uses events up to the first that would change something a second time.
    void Advance(std::deque<InputEvent>& events, const InputSettings& settings);
    // Uses all events, without reporting changes.
    void CatchUp(std::deque<InputEvent>& events, const InputSettings& settings);

    const Pointer&            GetPointer() const { return m_Pointer; }
    const std::vector<Touch>& GetTouches() const { return m_Touches; }
    Vector2                   GetScrolledLines() const { return m_ScrolledLines; }
    const ButtonState&        GetKey(Key key) const { return m_Keys[static_cast<std::size_t>(key)]; }
    const std::string&        GetTypedText() const { return m_TypedText; }
    const ButtonState&        GetButton(PadButton button) const { return m_Buttons[static_cast<std::size_t>(button)]; }
    float                     GetPadAxis(PadAxis axis) const { return m_PadAxes[static_cast<std::size_t>(axis)]; }

private:
    void ForgetChanges();

    // False if the event must wait for the next time.
    bool Take(const InputEvents::PointerMoved& event);
    bool Take(const InputEvents::PointerDown& event);
    bool Take(const InputEvents::PointerUp& event);
    bool Take(const InputEvents::Scrolled& event);
    bool Take(const InputEvents::KeyChanged& event);
    bool Take(const InputEvents::TextTyped& event);
    bool Take(const InputEvents::PadButtonChanged& event);
    bool Take(const InputEvents::PadAxisMoved& event);

    Touch* FindTouch(PointerId pointer);
    void   MovePointer(Vector2 position);

    Pointer                                                             m_Pointer;
    PointerId                                                           m_PrimaryPointer = InputEvents::MousePointer;
    std::vector<Touch>                                                  m_Touches;
    Vector2                                                             m_ScrolledLines{ 0, 0 };
    std::array<ButtonState, static_cast<std::size_t>(Key::Count)>       m_Keys;
    std::array<ButtonState, static_cast<std::size_t>(PadButton::Count)> m_Buttons;
    std::array<float, static_cast<std::size_t>(PadAxis::Count)>         m_PadAxes{};
    std::string                                                         m_TypedText;
    InputSettings                                                       m_Settings;
};
