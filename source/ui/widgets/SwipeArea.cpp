/*
 * Gathers swipes from two sources into m_Swipe, where the latest waits for TakeSwipe. Pointer
 * events on the area are kept per finger in m_Fingers, and the finger with the longest way
 * decides. For swipes that begin on one of m_Buttons, FollowPresses reads the touches from Input
 * in each step and keeps them in m_Presses.
 */
#include "ui/widgets/SwipeArea.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Ui.h"

#include <algorithm>

REFLECT(SwipeArea)
{
    HookOrder(-3);  // before the controls that take the swipe
    OPTIONAL_FIELD(m_Buttons);
}

void SwipeArea::OnPointerDown(const PointerEvent& event)
{
    m_Fingers.push_back({ event.pointer, event.position });
}

void SwipeArea::OnPointerUp(const PointerEvent& event)
{
    constexpr float Shortest = 30;

    // First, so that the last movement counts and the list has an entry for GetFarthest.
    Follow(event);
    const Finger farthest = GetFarthest();
    // A thumb that slid 10 is dropped here while another finger has moved 200, whose swipe goes
    // on.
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
    // The list must not be empty; callers check that or call Follow first.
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

void SwipeArea::FollowPresses()
{
    if (!m_Buttons.empty())
        for (const Touch& touch : Input::Get().GetTouches())
            FollowPress(touch);
}

void SwipeArea::OnDisable()
{
    m_Fingers.clear();
    m_Presses.clear();
}

void SwipeArea::FollowPress(const Touch& touch)
{
    constexpr float Shortest = 60;  // a tap may slip

    const auto isSame = [&](const Press& press) { return press.start.pointer == touch.pointer; };
    // A new touch may reuse the number of an old one, whose start would otherwise stay.
    if (touch.phase == TouchPhase::Began)
        std::erase_if(m_Presses, isSame);
    auto found = std::ranges::find_if(m_Presses, isSame);
    if (found == m_Presses.end())
        found = m_Presses.insert(found, { touch, {} });
    // Sought again in each call until one is found, because a button may appear under a finger
    // that already rests there.
    if (!found->button)
        found->button = FindButton(found->start.position);
    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled)
        return;

    const Press press = *found;
    m_Presses.erase(found);
    const Vector2 way     = touch.unitPosition - press.start.unitPosition;
    // Only a finger that came from a button and ended off it can swipe: lifted 100 away it counts,
    // still on the button or only 50 away it doesn't.
    const bool    hasLeft = press.button && press.button.Get() != FindButton(touch.position);
    if (touch.phase == TouchPhase::Ended && hasLeft && glm::length(way) > Shortest)
        m_Swipe = way;
}

GameObject* SwipeArea::FindButton(Vector2 pixel) const
{
    // The hit may be a part of the button, such as its label, so it is compared by its place in
    // the hierarchy.
    const GameObject* hit   = Ui::Get().FindHit(pixel);
    const auto        found = std::ranges::find_if(
        m_Buttons, [hit](const Handle<GameObject>& button) { return hit && button && hit->GetIsBelow(*button.Get()); });
    return found != m_Buttons.end() ? found->Get() : nullptr;
}
