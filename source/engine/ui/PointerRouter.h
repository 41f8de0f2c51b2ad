#pragma once

#include "engine/ui/PointerListeners.h"

#include <vector>

struct Touch;

// Turns what the mouse and the fingers do into events for the objects below them.
class PointerRouter
{
public:
    void RunEvents();

    // Something happened to a pointer in this frame, or is about to.
    bool GetIsBusy() const;

private:
    // One finger on the screen, or the pressed mouse.
    struct Press
    {
        PointerEvent       event;
        Handle<GameObject> pressed, clicked, dragged;  // who hears of the rest of it
        bool               isDragging = false;
    };

    void Begin(const Touch& touch);
    void Move(Press& press, Vector2 position);
    void End(Press& press, const Touch& touch);
    void Hover(const PointerEvent& event);
    void Scroll(const PointerEvent& event);

    std::vector<Press> m_Presses;
    Handle<GameObject> m_Hovered;
    Vector2            m_LastPosition{ -1, -1 };
};
