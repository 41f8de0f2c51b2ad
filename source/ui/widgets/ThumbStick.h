#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <string>

class UiRect;

// A joystick on the screen. While a finger holds it, it sets two input axes; otherwise it shows their values from keys and
// gamepad.
class ThumbStick : public Component, public PressListener, public DragListener
{
    REFLECTED(ThumbStick);

public:
    bool GetIsHeld() const { return m_IsHeld; }
    void Reset();  // back to the middle

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override { Follow(event); }
    bool GetTakesRestingFinger() const override { return true; }

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    void Follow(const PointerEvent& event);
    void Write(Vector2 value);

    std::string    m_AcrossAxis;
    std::string    m_UpAxis;
    Handle<UiRect> m_Thumb;
    float          m_Reach         = 84;     // of the thumb, from the middle
    bool           m_StaysForMouse = false;  // where the mouse has put it, because it can't hold it and press a button, too
    bool           m_IsHeld        = false;
    PointerId      m_Pointer       = 0;
};
