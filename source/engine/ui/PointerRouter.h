#pragma once

#include "engine/ui/PointerListeners.h"

#include <vector>

struct Touch;

// Converts mouse and finger input into events for the objects below them.
class PointerRouter
{
public:
    void RunEvents();

    // True if a pointer event has happened in this frame, or is waiting.
    bool GetIsBusy() const;

private:
    // A finger on the screen, or the pressed mouse.
    struct Press
    {
        PointerEvent       event;
        Handle<GameObject> pressed, clicked, dragged;  // the objects that get the following events
        bool               isDragging = false;
    };

    Vector2 FindLatestPlace();

    void Begin(const Touch& touch);
    void Move(Press& press, Vector2 position);
    void TakeWhatAppeared(Press& press);
    void End(Press& press, const Touch& touch);
    void Hover(const PointerEvent& event);
    void Scroll(const PointerEvent& event);

    std::vector<Press> m_Presses;
    Handle<GameObject> m_Hovered;
    Vector2            m_LastPosition{ -1, -1 };
    Vector2            m_LatestPlace{ -1, -1 };
    PointerId          m_LatestPointer = 0;
};
