#include "ui/widgets/SwipeArea.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

#include <algorithm>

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
    Follow(event);
    if (!m_IsHeld || event.pointer != m_Pointer)
        return;
    m_Swipe = m_Way;
    LetGo();
}

void SwipeArea::LetGo()
{
    m_IsHeld = false;
    m_Way    = { 0, 0 };
}

// The finger that has moved farthest counts: a thumb that rests on the screen, and slides a little, doesn't keep another one from
// swiping.
void SwipeArea::Follow(const PointerEvent& event)
{
    constexpr float LongestAtRest = 30;

    if (!m_IsHeld)
        return;
    const Transform& place = GetTransform();
    const Vector2    way(place.ToLocal({ event.position, 0 }) - place.ToLocal({ event.pressPosition, 0 }));
    if (event.pointer != m_Pointer && glm::length(way) <= std::max(glm::length(m_Way), LongestAtRest))
        return;
    m_Pointer = event.pointer;
    m_Way     = way;
}
