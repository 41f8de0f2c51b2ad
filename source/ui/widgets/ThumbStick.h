#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <string>

class UiRect;

// A stick for the thumb. It writes two axes of the input while a finger holds it; at other times it shows what keys and
// gamepad say there.
class ThumbStick : public Component, public PressListener, public DragListener
{
    REFLECTED(ThumbStick);

public:
    bool GetIsHeld() const { return m_IsHeld; }
    void Reset();  // the thumb stands in the middle

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void OnDragEnd(const PointerEvent& event) override { Follow(event); }

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    void Follow(const PointerEvent& event);
    void Write(Vector2 value);

    std::string    m_AcrossAxis;
    std::string    m_UpAxis;
    Handle<UiRect> m_Thumb;
    float          m_Reach   = 84;  // of the thumb, from the middle
    bool           m_IsHeld  = false;
    PointerId      m_Pointer = 0;
};
