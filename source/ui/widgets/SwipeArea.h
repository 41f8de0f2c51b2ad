#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/input/InputState.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <optional>
#include <utility>
#include <vector>

// Receives swipes on the part of the screen without controls. Put it below them. The finger that has moved farthest counts: a
// thumb that rests on the screen, slides a little or is lifted doesn't keep another one from swiping.
//
// A swipe may also begin on one of `buttons`, where the thumb or the mouse still is after a press, or where it has rested since before
// the button appeared. It counts if it leaves the button.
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
    void OnEnable() override { FollowPresses(); }  // of fingers that have been there before
    void OnStep() override { FollowPresses(); }
    void OnDisable() override;

private:
    struct Finger
    {
        PointerId pointer = 0;
        Vector2   start{ 0, 0 };  // in pixels
        Vector2   way{ 0, 0 };
    };

    struct Press
    {
        Touch              start;
        Handle<GameObject> button;
    };

    void          Follow(const PointerEvent& event);
    const Finger& GetFarthest() const;
    void          FollowPresses();
    void          FollowPress(const Touch& touch);
    GameObject*   FindButton(Vector2 pixel) const;

    std::vector<Handle<GameObject>> m_Buttons;

    std::vector<Finger>    m_Fingers;
    std::vector<Press>     m_Presses;  // of all fingers, wherever they came down
    std::optional<Vector2> m_Swipe;
};
