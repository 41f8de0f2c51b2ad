#pragma once

#include "engine/Service.h"
#include "engine/input/InputState.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

enum class InputDevice { Pointer, Keyboard, Gamepad };

// The state of all input devices. In a fixed step, it is that of the step, otherwise that of the frame, so play reads every
// press exactly once at any frame rate. A second change of the same key or finger waits for the next frame, so nothing is lost
// in slow frames. While time is stopped, steps get no input, so a tap in the pause menu plays no shot.
class Input : public Service<Input>
{
public:
    Input();

    // The mouse, or the finger that touched first.
    const Pointer&            GetPointer() const { return GetNow().GetPointer(); }
    // All fingers on the screen, those that were just lifted, and the pressed mouse.
    const std::vector<Touch>& GetTouches() const { return GetNow().GetTouches(); }
    Vector2                   GetScrolledLines() const { return GetNow().GetScrolledLines(); }

    // The mouse or any finger: a thumb that rests on the screen doesn't keep the other hand from continuing.
    bool GetPressWentDown() const;

    InputDevice GetLastDevice() const { return m_LastDevice; }  // the device on which something was pressed last
    bool        GetHasTouched() const { return m_HasTouched; }  // a finger has touched the screen since the start
    double      GetUsedAt() const { return m_UsedAt; }  // when something was pressed or the pointer moved last, in real seconds

    // If true, letters, digits and spaces are only text, so that a chat during a match plays no shots.
    void SetIsTyping(bool isTyping) { m_IsTyping = isTyping; }

    // If false, additional fingers are ignored until they are lifted. Those that are down already are released, and so is one that
    // rests when another comes down: a thumb that only holds the phone isn't the one finger that counts.
    void SetMultiTouch(bool isOn);
    bool GetIsMultiTouch() const { return m_Settings.isMultiTouch; }

    bool               GetIsHeld(Key key) const { return GetKey(key).isHeld; }
    bool               GetWentDown(Key key) const { return GetKey(key).wentDown; }
    bool               GetWentUp(Key key) const { return GetKey(key).wentUp; }
    bool               GetIsRepeated(Key key) const { return GetKey(key).isRepeated; }  // just pressed, or held on
    const std::string& GetTypedText() const { return GetNow().GetTypedText(); }         // UTF-8

    // Ctrl+V, also while typing.
    bool GetPasteWentDown() const { return GetIsHeld(Key::Control) && GetNow().GetKey(Key::V).wentDown; }

    // Escape, a phone's back key, or B on a gamepad.
    bool GetBackWentDown() const { return GetWentDown(Key::Escape) || GetWentDown(PadButton::B); }
    bool GetBackWentUp() const { return GetWentUp(Key::Escape) || GetWentUp(PadButton::B); }

    // Space, Enter, or A on a gamepad: presses the focused control, and continues in screens without one.
    bool GetConfirmWentDown() const { return GetWentDown(Key::Space) || GetWentDown(Key::Enter) || GetWentDown(PadButton::A); }

    // On any gamepad.
    bool  GetIsHeld(PadButton button) const { return GetNow().GetButton(button).isHeld; }
    bool  GetWentDown(PadButton button) const { return GetNow().GetButton(button).wentDown; }
    bool  GetWentUp(PadButton button) const { return GetNow().GetButton(button).wentUp; }
    float GetPadAxis(PadAxis axis) const;

    // Axes by name. The value is the one that an on-screen stick has written last, unless that is 0; then that of the keys and
    // the gamepad.
    struct AxisBinding
    {
        Key     negative = Key::Left;
        Key     positive = Key::Right;
        PadAxis pad      = PadAxis::LeftX;
    };
    float GetAxis(std::string_view name) const;       // -1 to 1; 0 for unknown axes
    float GetBoundAxis(std::string_view name) const;  // the keys and the gamepad alone
    void  SetAxis(std::string_view name, float value);
    void  BindAxis(std::string_view name, AxisBinding binding);

    // For real and simulated devices. Takes effect in the next frame.
    void Add(InputEvent event) { m_New.push_back(std::move(event)); }
    // Releases all keys, buttons and fingers, for example when the window loses the focus.
    void ReleaseAll();

    // Asked in each frame: as long as it returns true, all input waits, in its order. Nobody is asked if it is empty.
    void SetWait(std::function<bool()> getMustWait) { m_GetMustWait = std::move(getMustWait); }
    void DropWaiting() { m_New.clear(); }

private:
    friend class Engine;

    struct Axis
    {
        float                      written = 0;
        std::optional<AxisBinding> binding;
    };

    void ReleaseFingers();
    void ReleaseRestingFinger();
    void NoteUse();
    void TakeNew();
    void BeginFrame();
    void BeginStep();

    const InputState&  GetNow() const;
    const ButtonState& GetKey(Key key) const;

    std::vector<InputEvent>                  m_New;
    std::function<bool()>                    m_GetMustWait;
    std::deque<InputEvent>                   m_ForFrames;
    std::deque<InputEvent>                   m_ForSteps;
    InputState                               m_Frame;
    InputState                               m_Step;
    std::map<std::string, Axis, std::less<>> m_Axes;
    InputSettings                            m_Settings;
    Vector2                                  m_RestsAt{ 0, 0 };  // where the pointer is held still, in units
    double                                   m_RestsSince = 0;
    InputDevice                              m_LastDevice = InputDevice::Pointer;
    bool                                     m_HasTouched = false;
    double                                   m_UsedAt     = 0;
    bool                                     m_IsTyping   = false;
};
