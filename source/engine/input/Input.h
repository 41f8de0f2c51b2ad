#pragma once

#include "engine/Service.h"
#include "engine/input/InputState.h"

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>

enum class InputDevice { Pointer, Keyboard, Gamepad };

// What the player's devices say. "Now" is this frame; inside a fixed step it is this step, so play reads every press
// exactly once at any frame rate. Nothing is lost in a slow frame: a second change of the same key or finger waits for
// the next one. While time stands still steps hear nothing, so a tap in the pause menu plays no shot.
class Input : public Service<Input>
{
public:
    Input();

    // The mouse, or the finger that touched first.
    const Pointer&            GetPointer() const { return GetNow().GetPointer(); }
    // Fingers on the screen, and those lifted just now. A pressed mouse is one too.
    const std::vector<Touch>& GetTouches() const { return GetNow().GetTouches(); }
    Vector2                   GetScrolledLines() const { return GetNow().GetScrolledLines(); }

    InputDevice GetLastDevice() const { return m_LastDevice; }  // on which something was pressed

    // While the player writes, letters, digits and blanks are text only: a chat during a match must play no shots.
    void SetIsTyping(bool isTyping) { m_IsTyping = isTyping; }

    // Off: fingers that come down while another one holds are ignored until they are lifted.
    void SetMultiTouch(bool isOn) { m_Settings.isMultiTouch = isOn; }
    bool GetMultiTouch() const { return m_Settings.isMultiTouch; }

    bool               GetIsHeld(Key key) const { return GetKey(key).isHeld; }
    bool               GetWentDown(Key key) const { return GetKey(key).wentDown; }
    bool               GetWentUp(Key key) const { return GetKey(key).wentUp; }
    bool               GetIsRepeated(Key key) const { return GetKey(key).isRepeated; }  // went down, or is held on
    const std::string& GetTypedText() const { return GetNow().GetTypedText(); }         // UTF-8

    // Escape, the back key of a phone, or B on a gamepad.
    bool GetBackWentDown() const { return GetWentDown(Key::Escape) || GetWentDown(PadButton::B); }
    bool GetBackWentUp() const { return GetWentUp(Key::Escape) || GetWentUp(PadButton::B); }

    // Space, Enter, or A on a gamepad: presses what has the focus, and goes on from what is only shown.
    bool GetConfirmWentDown() const { return GetWentDown(Key::Space) || GetWentDown(Key::Enter) || GetWentDown(PadButton::A); }

    // All gamepads together.
    bool  GetIsHeld(PadButton button) const { return GetNow().GetButton(button).isHeld; }
    bool  GetWentDown(PadButton button) const { return GetNow().GetButton(button).wentDown; }
    bool  GetWentUp(PadButton button) const { return GetNow().GetButton(button).wentUp; }
    float GetPadAxis(PadAxis axis) const { return GetNow().GetPadAxis(axis); }

    // Axes by name: what an on-screen stick wrote last, unless that is 0; then the keys and the gamepad bound to it.
    struct AxisBinding
    {
        Key     negative = Key::Left;
        Key     positive = Key::Right;
        PadAxis pad      = PadAxis::LeftX;
    };
    float GetAxis(std::string_view name) const;  // -1 to 1; 0 for one that nobody wrote or bound
    void  SetAxis(std::string_view name, float value);
    void  BindAxis(std::string_view name, AxisBinding binding);
    void  ClearAxes();  // what was written, not what is bound

    // Real and scripted devices alike. Heard from the next frame on.
    void Add(InputEvent event) { m_New.push_back(std::move(event)); }
    // Lets go of everything, as when the window loses the focus.
    void ReleaseAll();

private:
    friend class Engine;

    struct Axis
    {
        float                      written = 0;
        std::optional<AxisBinding> binding;
    };

    void BeginFrame();
    void BeginStep();

    const InputState&  GetNow() const;
    const ButtonState& GetKey(Key key) const;

    std::vector<InputEvent>                  m_New;
    std::deque<InputEvent>                   m_ForFrames;
    std::deque<InputEvent>                   m_ForSteps;
    InputState                               m_Frame;
    InputState                               m_Step;
    std::map<std::string, Axis, std::less<>> m_Axes;
    InputSettings                            m_Settings;
    InputDevice                              m_LastDevice = InputDevice::Pointer;
    bool                                     m_IsTyping   = false;
};
