/*
 * Turns queued device events into the state that the game asks for. Add collects events in m_New,
 * and BeginFrame copies them into two queues, one for frames and one for fixed steps. Each queue
 * feeds its own InputState, because frames and steps use up events at different paces. GetNow
 * picks between the two by whether the clock is in a step.
 */
#include "engine/input/Input.h"

#include "engine/app/Window.h"
#include "engine/time/Clock.h"

using namespace InputEvents;

namespace
{
// Whoever plays with a mouse or a finger uses these too. Escape is also a phone's back key.
bool GetSaysNothingOfDevice(Key key)
{
    return key == Key::Escape || key == Key::Alt || key == Key::F11;
}

std::optional<InputDevice> FindPressedDevice(const InputEvent& event)
{
    constexpr float Pushed = 0.5f;  // how far a stick must be moved; less may be inaccuracy
    const auto*     stick  = std::get_if<PadAxisMoved>(&event);
    if (std::holds_alternative<PointerDown>(event))
        return InputDevice::Pointer;
    if (const auto* key = std::get_if<KeyChanged>(&event); key && !GetSaysNothingOfDevice(key->key))
        return InputDevice::Keyboard;
    if (std::holds_alternative<PadButtonChanged>(event) || (stick && std::abs(stick->value) > Pushed))
        return InputDevice::Gamepad;
    return std::nullopt;
}
}

Input::Input()
{
    BindAxis("Horizontal", { Key::A, Key::D, PadAxis::LeftX });
    BindAxis("Vertical", { Key::S, Key::W, PadAxis::LeftY });
}

bool Input::GetPressWentDown() const
{
    // Asks the touches, not the pointer: a second finger adds a touch in phase Began, but leaves
    // the held pointer's wentDown false.
    return std::ranges::any_of(GetTouches(), [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

float Input::GetAxis(std::string_view name) const
{
    const auto found = m_Axes.find(name);
    // A written 0 counts as not written, so a released on-screen stick hands the axis back to the
    // keys and the gamepad.
    return found != m_Axes.end() && found->second.written != 0 ? found->second.written : GetBoundAxis(name);
}

float Input::GetBoundAxis(std::string_view name) const
{
    const auto found = m_Axes.find(name);
    if (found == m_Axes.end() || !found->second.binding)
        return 0;

    const AxisBinding& binding = *found->second.binding;
    // D alone gives 1 - 0 = 1. Both keys together give 1 - 1 = 0, and then the gamepad decides, as
    // it does while typing, when GetKey reports letters as not held.
    const float byKeys = static_cast<float>(GetIsHeld(binding.positive)) - static_cast<float>(GetIsHeld(binding.negative));
    return byKeys != 0 ? byKeys : GetPadAxis(binding.pad);
}

// A worn stick that is let go springs past the middle, or rests beside it. Its two axes count together, so that a pushed one still
// aims exactly.
float Input::GetPadAxis(PadAxis axis) const
{
    constexpr float MostAtRest = 0.3f;

    const InputState& now       = GetNow();
    const auto        getLength = [&now](PadAxis x, PadAxis y) { return std::hypot(now.GetPadAxis(x), now.GetPadAxis(y)); };
    const bool        isOfLeft  = axis == PadAxis::LeftX || axis == PadAxis::LeftY;
    const bool        isOfRight = axis == PadAxis::RightX || axis == PadAxis::RightY;
    // At (0.2, 0.2) the length is about 0.28, so both axes give 0. At (0.1, 0.9) it is about 0.91,
    // so the small 0.1 still counts. An axis of neither stick passes unchanged.
    const bool        isAtRest  = (isOfLeft && getLength(PadAxis::LeftX, PadAxis::LeftY) < MostAtRest) ||
                          (isOfRight && getLength(PadAxis::RightX, PadAxis::RightY) < MostAtRest);
    return isAtRest ? 0 : now.GetPadAxis(axis);
}

void Input::SetAxis(std::string_view name, float value)
{
    // Creates the axis if it is new, and leaves its binding alone, so SetAxis and BindAxis can
    // come in either order.
    m_Axes[std::string(name)].written = value;
}

void Input::BindAxis(std::string_view name, AxisBinding binding)
{
    m_Axes[std::string(name)].binding = binding;
}

void Input::SetMultiTouch(bool isOn)
{
    // Only the change from on to off releases fingers; switching off twice does nothing more.
    if (std::exchange(m_Settings.isMultiTouch, isOn) && !isOn)
        ReleaseFingers();
}

void Input::ReleaseFingers()
{
    // Adds events instead of changing the state, so that frames and steps both see the release in
    // their own time.
    for (const Touch& touch : m_Frame.GetTouches())
        Add(PointerUp{ touch.pointer, touch.position, true });
}

// If only one finger counts, it isn't a thumb that rests on the screen when another one comes down.
void Input::ReleaseRestingFinger()
{
    constexpr float  Still       = 30;
    constexpr double RestSeconds = 0.5;

    const Pointer& pointer = m_Frame.GetPointer();
    const double   now     = Clock::Get().GetRealSeconds();
    // The rest starts anew while nothing is held, on a press, and after moving more than 30 units.
    // m_Frame is still that of the previous frame here.
    if (!pointer.isHeld || pointer.wentDown || glm::distance(pointer.unitPosition, m_RestsAt) > Still)
    {
        m_RestsAt    = pointer.unitPosition;
        m_RestsSince = now;
    }
    const bool isAnother =
        std::ranges::any_of(m_New, [](const InputEvent& event) { return std::holds_alternative<PointerDown>(event); });
    // If the rest began at second 10, another finger at 10.4 changes nothing, but one at 10.5
    // releases the resting one.
    if (m_Settings.isMultiTouch || !isAnother || now < m_RestsSince + RestSeconds)
        return;
    // The releases must come before the new press, because InputState drops a second finger while
    // the first is held and multi-touch is off.
    const std::vector<InputEvent> later = std::exchange(m_New, {});
    ReleaseFingers();
    m_New.insert(m_New.end(), later.begin(), later.end());
}

void Input::ReleaseAll()
{
    ReleaseFingers();
    for (std::size_t i = 0; i < static_cast<std::size_t>(Key::Count); ++i)
        if (m_Frame.GetKey(static_cast<Key>(i)).isHeld)
            Add(KeyChanged{ static_cast<Key>(i), false });
    for (std::size_t i = 0; i < static_cast<std::size_t>(PadButton::Count); ++i)
        if (m_Frame.GetButton(static_cast<PadButton>(i)).isHeld)
            Add(PadButtonChanged{ static_cast<PadButton>(i), false });
}

void Input::NoteUse()
{
    // Must run before TakeNew empties m_New. Scrolling, typed text, lifted fingers and small stick
    // movements don't count as use.
    for (const InputEvent& event : m_New)
    {
        const auto*                      press   = std::get_if<PointerDown>(&event);
        const std::optional<InputDevice> pressed = FindPressedDevice(event);
        m_LastDevice                             = pressed.value_or(m_LastDevice);
        m_HasTouched |= press && press->pointer != MousePointer;
        if (pressed || std::holds_alternative<KeyChanged>(event) || std::holds_alternative<PointerMoved>(event))
            m_UsedAt = Clock::Get().GetRealSeconds();
    }
}

void Input::TakeNew()
{
    // Comes first because it may still put releases into m_New, which both queues must get.
    ReleaseRestingFinger();
    m_ForSteps.insert(m_ForSteps.end(), m_New.begin(), m_New.end());
    m_ForFrames.insert(m_ForFrames.end(), m_New.begin(), m_New.end());
    m_New.clear();
}

void Input::BeginFrame()
{
    m_Settings.unitsPerPixel = Window::Get().GetUnitsPerPixel();
    NoteUse();
    if (!m_GetMustWait || !m_GetMustWait())
        TakeNew();

    // Also needed without new events: it ends the changes of the last frame and uses events that
    // had to wait.
    m_Frame.Advance(m_ForFrames, m_Settings);
    // No steps use up their queue while time stands still. Catching up keeps what is held but
    // drops the presses, which would otherwise all be played when time continues.
    if (Clock::Get().GetScale() == 0 || Clock::Get().GetStepSeconds() == 0)
        m_Step.CatchUp(m_ForSteps, m_Settings);
}

void Input::BeginStep()
{
    m_Step.Advance(m_ForSteps, m_Settings);
}

const InputState& Input::GetNow() const
{
    return Clock::Get().GetIsInStep() ? m_Step : m_Frame;
}

const ButtonState& Input::GetKey(Key key) const
{
    // Static, because a reference to it is returned.
    static constexpr ButtonState Untouched;
    // Relies on the order of Key: the letters and digits must stay together, from A to Digit9.
    const bool                   isText = key == Key::Space || (key >= Key::A && key <= Key::Digit9);
    return m_IsTyping && isText ? Untouched : GetNow().GetKey(key);
}
