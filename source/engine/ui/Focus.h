#pragma once

#include "engine/Handle.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/ui/Control.h"

#include <vector>

// Which control the keys and the gamepad speak to. A ring shows it, only while they are in use. When it goes, with its popup
// or screen, the one before it has the focus again.
class Focus
{
public:
    Control* Get() const { return m_Control.Get(); }
    void     Set(Control* control);

    // Off while keys and gamepads belong to play, or only their arrows and sticks.
    void SetTakesKeys(bool takesKeys, bool takesArrows = true)
    {
        m_TakesKeys   = takesKeys;
        m_TakesArrows = takesArrows;
    }

    void RunKeys();
    void OnPointerPressed(GameObject* target);
    void Draw(Vector2 screenUnits);

private:
    void                  Change(Control* control);
    void                  ReturnIfLost();
    void                  Reach(Control& control);  // also brings it into view
    void                  Move(Vector2 direction);
    void                  MoveInOrder(bool isBack);
    Control*              FindFirst(const std::vector<Control*>& reachable) const;
    std::vector<Control*> FindReachable() const;

    Handle<Control>              m_Control;
    std::vector<Handle<Control>> m_Earlier;  // the last of them came last
    bool                         m_TakesKeys   = true;
    bool                         m_TakesArrows = true;
    bool                         m_IsSeen      = false;
    bool                         m_IsStickHeld = false;

    Rectangle m_From;  // where the ring came from, on its way to the control
    Rectangle m_Place;
    float     m_Seconds = 0;
    Canvas2D  m_Ring;
};
