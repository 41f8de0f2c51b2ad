#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <optional>
#include <utility>

// Receives swipes on the part of the screen without controls. Put it below them.
class SwipeArea : public Component, public PressListener, public DragListener
{
    REFLECTED(SwipeArea);

public:
    bool    GetIsHeld() const { return m_IsHeld; }
    Vector2 GetWay() const { return m_Way; }  // since the finger came down, in canvas units; up is positive

    // The last swipe as a whole, returned once after the finger was lifted. Works at any frame rate.
    std::optional<Vector2> TakeSwipe() { return std::exchange(m_Swipe, std::nullopt); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void OnDragEnd(const PointerEvent& event) override { Follow(event); }

protected:
    void OnDisable() override { LetGo(); }

private:
    void Follow(const PointerEvent& event);
    void LetGo();

    Vector2                m_Way{ 0, 0 };
    std::optional<Vector2> m_Swipe;
    bool                   m_IsHeld  = false;
    PointerId              m_Pointer = 0;
};
