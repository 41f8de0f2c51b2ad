/*
 * Applies events from the front of a queue to the state of all devices. Advance first forgets the
 * previous changes, then hands each event to the Take for its type, until one returns false. That
 * event and all behind it stay in the queue for the next Advance, so their order is kept and a
 * quick press and release show up one after the other.
 */
#include "engine/input/InputState.h"

using namespace InputEvents;

namespace
{
// False if the button has already changed in this frame or step.
bool Change(ButtonState& button, bool isDown)
{
    // Nothing to change, so the event is used up; a held key that repeats ends here.
    if (button.isHeld == isDown)
        return true;
    // A press and release in one frame: the press sets wentDown, so the release waits and sets
    // wentUp in the next.
    if (button.wentDown || button.wentUp)
        return false;
    button.isHeld                              = isDown;
    (isDown ? button.wentDown : button.wentUp) = true;
    return true;
}

// Only one of these keys, or typed text, per frame, so that they keep their order.
bool GetEditsText(Key key)
{
    return key <= Key::PageDown && key != Key::Space;
}

void ForgetChange(ButtonState& button)
{
    // Everything but isHeld goes back to false, isRepeated too.
    button = { .isHeld = button.isHeld };
}
}

void InputState::Advance(std::deque<InputEvent>& events, const InputSettings& settings)
{
    // Before the events, because Take converts positions and judges second fingers by these
    // settings.
    m_Settings = settings;
    ForgetChanges();
    while (!events.empty() && std::visit([this](const auto& event) { return Take(event); }, events.front()))
        events.pop_front();
}

void InputState::CatchUp(std::deque<InputEvent>& events, const InputSettings& settings)
{
    // This ends, because right after ForgetChanges the first event never has to wait, so each
    // round uses at least one.
    while (!events.empty())
        Advance(events, settings);
    ForgetChanges();
}

void InputState::ForgetChanges()
{
    m_Pointer.wentDown = m_Pointer.wentUp = false;
    // Lifted touches were visible for one time and go now. This must come before the loop below,
    // which would turn them into resting ones.
    std::erase_if(m_Touches,
                  [](const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; });
    for (Touch& touch : m_Touches)
        touch.phase = TouchPhase::Stationary;
    for (ButtonState& key : m_Keys)
        ForgetChange(key);
    for (ButtonState& button : m_Buttons)
        ForgetChange(button);
    m_ScrolledLines = { 0, 0 };
    m_TypedText.clear();
}

bool InputState::Take(const PointerMoved& event)
{
    Touch* touch = FindTouch(event.pointer);
    if (!touch)
    {
        // A mouse without a pressed button has no touch but still moves the pointer, unless a
        // finger holds it. Moves of ignored fingers are dropped.
        if (event.pointer == MousePointer && !m_Pointer.isHeld)
            MovePointer(event.position);
        return true;
    }
    // The start of a touch must be visible for a whole frame, because quick swipes are measured from there.
    if (touch->phase != TouchPhase::Stationary && touch->phase != TouchPhase::Moved)
        return false;

    touch->position     = event.position;
    touch->unitPosition = event.position * m_Settings.unitsPerPixel;
    touch->phase        = TouchPhase::Moved;
    if (event.pointer == m_PrimaryPointer)
        MovePointer(event.position);
    return true;
}

bool InputState::Take(const PointerDown& event)
{
    // A second press of a finger that is down is dropped. If the finger was just lifted, the press
    // waits until its old touch is erased, so that no two touches share a number.
    if (const Touch* touch = FindTouch(event.pointer))
        return touch->phase != TouchPhase::Ended && touch->phase != TouchPhase::Cancelled;
    // Used up without a touch, so the later moves and the lifting of this finger find none and do
    // nothing either.
    if (m_Pointer.isHeld && !m_Settings.isMultiTouch)
        return true;
    if (!m_Pointer.isHeld)
    {
        // Otherwise the pointer would go up and down in the same frame or step.
        if (m_Pointer.wentUp)
            return false;
        m_PrimaryPointer   = event.pointer;
        m_Pointer.isHeld   = true;
        m_Pointer.wentDown = true;
        MovePointer(event.position);
    }
    m_Touches.push_back({ event.pointer, event.position, event.position * m_Settings.unitsPerPixel, TouchPhase::Began });
    return true;
}

bool InputState::Take(const PointerUp& event)
{
    Touch* touch = FindTouch(event.pointer);
    if (!touch || touch->phase == TouchPhase::Ended || touch->phase == TouchPhase::Cancelled)
        return true;
    // The start must be seen first, so even the quickest tap takes two rounds of Advance.
    if (touch->phase == TouchPhase::Began)
        return false;

    touch->position     = event.position;
    touch->unitPosition = event.position * m_Settings.unitsPerPixel;
    touch->phase        = event.isCancelled ? TouchPhase::Cancelled : TouchPhase::Ended;
    if (event.pointer == m_PrimaryPointer && m_Pointer.isHeld)
    {
        m_Pointer.isHeld = false;
        m_Pointer.wentUp = true;
        MovePointer(event.position);
    }
    return true;
}

bool InputState::Take(const Scrolled& event)
{
    m_ScrolledLines += event.lines;
    return true;
}

bool InputState::Take(const KeyChanged& event)
{
    ButtonState& key = m_Keys[static_cast<std::size_t>(event.key)];
    // A repeat waits if this key already went down or repeated this time. A key that edits text
    // waits until the text typed before it has been reported.
    if (event.isDown && (key.isRepeated || (GetEditsText(event.key) && !m_TypedText.empty())))
        return false;
    if (!Change(key, event.isDown))
        return false;
    // True for the first press and for each repeat, while wentDown is true for the first alone.
    key.isRepeated = event.isDown;
    return true;
}

bool InputState::Take(const TextTyped& event)
{
    // The reverse of the rule for keys: text waits if such a key came before it. Several texts in
    // a row are joined.
    for (std::size_t i = 0; i < m_Keys.size(); ++i)
        if (m_Keys[i].isRepeated && GetEditsText(static_cast<Key>(i)))
            return false;
    m_TypedText += event.text;
    return true;
}

bool InputState::Take(const PadButtonChanged& event)
{
    return Change(m_Buttons[static_cast<std::size_t>(event.button)], event.isDown);
}

bool InputState::Take(const PadAxisMoved& event)
{
    // Doesn't wait: of several movements in one frame, the last counts.
    m_PadAxes[static_cast<std::size_t>(event.axis)] = event.value;
    return true;
}

Touch* InputState::FindTouch(PointerId pointer)
{
    for (Touch& touch : m_Touches)
        if (touch.pointer == pointer)
            return &touch;
    return nullptr;
}

void InputState::MovePointer(Vector2 position)
{
    m_Pointer.position     = position;
    // With 1.5 units per pixel, pixel (100, 200) becomes (150, 300).
    m_Pointer.unitPosition = position * m_Settings.unitsPerPixel;
}
