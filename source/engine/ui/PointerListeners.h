#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/input/InputEvent.h"

class GameObject;

// Positions are in pixels from the screen's lower left corner.
struct PointerEvent
{
    PointerId          pointer = InputEvents::MousePointer;  // the mouse, or a finger's number
    Vector2            position{ 0, 0 };
    Vector2            pressPosition{ 0, 0 };
    Vector2            movement{ 0, 0 };  // since the last event
    Vector2            scrolledLines{ 0, 0 };
    Handle<GameObject> target;               // the nearest object below the pointer, on a canvas or in the scene
    bool               isCancelled = false;  // the system has ended the press, not the player
};

// Interfaces for components that react to the pointer. An event goes to the object below the pointer or, if that doesn't listen
// to this kind, to the nearest ancestor that does.
class PressListener
{
public:
    virtual ~PressListener()                              = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    virtual void OnPointerUp(const PointerEvent& event)   = 0;  // always follows, wherever the pointer is
};

// For a press and release on the same object, without a drag.
class ClickListener
{
public:
    virtual ~ClickListener()                        = default;
    virtual void OnClick(const PointerEvent& event) = 0;
};

// Also called on all listening ancestors, because the pointer is inside them too.
class HoverListener
{
public:
    virtual ~HoverListener()                               = default;
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
    virtual void OnPointerExit(const PointerEvent& event)  = 0;
};

class DragListener
{
public:
    virtual ~DragListener()                             = default;
    virtual void OnDragBegin(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event)      = 0;
    virtual void OnDragEnd(const PointerEvent& event)   = 0;

    // Whether a finger that came down here before this was in sight presses it as soon as it moves.
    virtual bool GetTakesRestingFinger() const { return false; }
};

class ScrollListener
{
public:
    virtual ~ScrollListener()                        = default;
    virtual void OnScroll(const PointerEvent& event) = 0;
};

// Decides whether the pointer can hit its object and everything below it.
class HitFilter
{
public:
    virtual ~HitFilter()                                = default;
    virtual bool GetTakesHit(Vector2 screenPixel) const = 0;
};
