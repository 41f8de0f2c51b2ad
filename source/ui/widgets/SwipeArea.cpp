#include "ui/widgets/SwipeArea.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

#include <algorithm>

REFLECT(SwipeArea)
{}

void SwipeArea::OnPointerDown(const PointerEvent& event)
{
    m_Fingers.push_back({ event.pointer, event.position });
}

void SwipeArea::OnPointerUp(const PointerEvent& event)
{
    constexpr float Shortest = 30;

    Follow(event);
    const Finger farthest = GetFarthest();
    if (event.isCancelled || farthest.pointer != event.pointer)
    {
        std::erase_if(m_Fingers, [&](const Finger& finger) { return finger.pointer == event.pointer; });
        return;
    }
    if (glm::length(farthest.way) > Shortest)
        m_Swipe = farthest.way;
    m_Fingers.clear();  // the others only rest; if one moves later, its way begins there
}

const SwipeArea::Finger& SwipeArea::GetFarthest() const
{
    return *std::ranges::max_element(m_Fingers, {}, [](const Finger& finger) { return glm::length(finger.way); });
}

void SwipeArea::Follow(const PointerEvent& event)
{
    auto finger = std::ranges::find(m_Fingers, event.pointer, &Finger::pointer);
    // It has rested since before the last swipe, or since before the area was switched off for a while.
    if (finger == m_Fingers.end())
        finger = m_Fingers.insert(finger, { event.pointer, event.position - event.movement });
    const Transform& place = GetTransform();
    finger->way            = Vector2(place.ToLocal({ event.position, 0 }) - place.ToLocal({ finger->start, 0 }));
}
