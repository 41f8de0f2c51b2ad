#include "ui/widgets/SwipeArea.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(SwipeArea)
{}

void SwipeArea::OnPointerDown(const PointerEvent& event)
{
    if (m_IsHeld)
        return;
    m_IsHeld  = true;
    m_Pointer = event.pointer;
}

void SwipeArea::OnPointerUp(const PointerEvent& event)
{
    if (!m_IsHeld || event.pointer != m_Pointer)
        return;
    Follow(event);
    m_Swipe = m_Way;
    LetGo();
}

void SwipeArea::LetGo()
{
    m_IsHeld = false;
    m_Way    = { 0, 0 };
}

void SwipeArea::Follow(const PointerEvent& event)
{
    if (!m_IsHeld || event.pointer != m_Pointer)
        return;
    const Transform& place = GetTransform();
    m_Way                  = Vector2(place.ToLocal({ event.position, 0 }) - place.ToLocal({ event.pressPosition, 0 }));
}
