#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <optional>
#include <utility>
#include <vector>

// Receives swipes on the part of the screen without controls. Put it below them. The finger that has moved farthest counts: a
// thumb that rests on the screen, slides a little or is lifted doesn't keep another one from swiping.
class SwipeArea : public Component, public PressListener, public DragListener
{
    REFLECTED(SwipeArea);

public:
    bool    GetIsHeld() const { return !m_Fingers.empty(); }
    // Since the finger came down, in canvas units; up is positive
    Vector2 GetWay() const { return m_Fingers.empty() ? Vector2(0) : GetFarthest().way; }

    // The last swipe as a whole, returned once after the finger was lifted. Works at any frame rate. A tap is none.
    std::optional<Vector2> TakeSwipe() { return std::exchange(m_Swipe, std::nullopt); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override { Follow(event); }
    void OnDrag(const PointerEvent& event) override { Follow(event); }
    void OnDragEnd(const PointerEvent& /*event*/) override {}
    bool GetTakesRestingFinger() const override { return true; }

protected:
    void OnDisable() override { m_Fingers.clear(); }

private:
    struct Finger
    {
        PointerId pointer = 0;
        Vector2   start{ 0, 0 };  // in pixels
        Vector2   way{ 0, 0 };
    };

    void          Follow(const PointerEvent& event);
    const Finger& GetFarthest() const;

    std::vector<Finger>    m_Fingers;
    std::optional<Vector2> m_Swipe;
};
