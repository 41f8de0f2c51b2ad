#pragma once

#include "engine/Handle.h"
#include "engine/ui/Control.h"
#include "engine/ui/FocusRing.h"

#include <vector>

// The control that keys and gamepad use. While they are used, a ring shows it. When the control's popup or screen closes, the
// control before it gets the focus again.
class Focus
{
public:
    Control* Get() const { return m_Control.Get(); }
    // The control that has the focus, or had it before a window opened above the screen.
    Control* GetIn(const GameObject& screen) const;
    void     Set(Control* control);
    // For what appears by itself: a player who is just writing finishes first, or the rest of his words would press it. So does a
    // gamepad in the window that keeps it.
    void     Offer(Control* control);
    // Also scrolls to it, if keys are in use.
    void     Reach(Control& control);
    // Forgets the earlier controls. For play, where Enter and A must do what is meant now, not press something again.
    void     SetAlone(Control* control);
    // For a screen that has just opened: its first control gets the focus, unless the screen has chosen one.
    void     Begin() { m_Begins = true; }
    // For a screen whose main control comes and goes: keys begin on it even while it is hidden, and press nothing else until it
    // is back. Null when the screen closes.
    void     BeginAt(Control* control) { m_Beginning = control; }
    void     EndTyping();  // the field keeps the focus

    // False while keys and gamepads belong to play; `takesArrows` only concerns arrows and sticks.
    void SetTakesKeys(bool takesKeys, bool takesArrows = true);
    bool GetTakesKeys() const { return m_TakesKeys || GetIsKept(); }
    bool GetTakesArrows() const { return (m_TakesKeys && m_TakesArrows) || GetIsKept(); }
    // False where quick presses are meant: in play, where a batsman runs again and again, and while main controls come and go.
    bool GetIsInMenu() const { return GetTakesArrows() && !m_Beginning; }

    // A gamepad that is in this window stays there until it closes, although the game plays on. Null: none.
    void KeepIn(GameObject* window);
    // True while a gamepad is in such a window, so its buttons mean nothing in play.
    bool GetIsKept() const;

    // True while Enter and A would press nothing, because the control came to them a moment ago: the press was meant for what was
    // there before.
    bool GetIsSurprise() const;

    void RunKeys();
    void OnPointerPressed(GameObject* target);
    void Draw(Vector2 screenUnits);

private:
    void Change(Control* control);
    void ReturnFromField();
    void ReturnIfLost();
    void FindBeginning();
    void WatchArrival();
    void Choose(Control* control);
    bool GetIsTyping() const;
    bool GetIsBusy() const;
    bool GetIsPadRepeated(bool isPressed);
    void Move(Vector2 direction, bool isHeld);
    void MoveInOrder(bool isBack);

    Handle<Control>              m_Control;
    Handle<Control>              m_Offered;
    Handle<Control>              m_Field;  // in which the player wrote in the last frame
    Handle<Control>              m_Beginning;
    Handle<GameObject>           m_Keeper;
    std::vector<Handle<Control>> m_Earlier;  // the latest is last
    bool                         m_TakesKeys   = true;
    bool                         m_TakesArrows = true;
    bool                         m_IsSeen      = false;
    bool                         m_Begins      = false;
    bool                         m_IsStickHeld = false;
    bool                         m_HasSteered  = false;   // the held direction has moved something within the control
    Vector2                      m_ScreenPixels{ 0, 0 };  // in the last frame

    Handle<Control> m_Arrived;  // what Enter and A would press
    double          m_ArrivedAt = 0;
    double          m_RepeatsAt = 0;  // when a direction held on a gamepad counts again

    FocusRing m_Ring;
};
