/*
 * Runs a patrol as a routine that awaits smaller ones: turn, walk, turn again, wait. The routines
 * share no state but the object's transform and the order of waypointArray.
 */
#include "presentation/stadium/NPCController.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Drawable.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"

REFLECT(NPCController)
{
    FIELD(waypointArray);
    FIELD(waitTimeOnNode);
}

void NPCController::OnEnable()
{
    // Patrol relies on both conditions: it uses the first way point and the Animator without
    // checking them.
    if (waypointArray.size() > 1 && GetComponent<Animator>())
        StartRoutine(Patrol());
}

void NPCController::Show(bool isShown) const
{
    // Only the drawing is switched, so a hidden steward keeps walking.
    for (Drawable* part : GetGameObject().GetAllBelow<Drawable>(true))
        part->SetEnabled(isShown);
}

Routine NPCController::Patrol()
{
    constexpr float BlendSeconds = 0.3f;

    GetTransform().SetPosition(waypointArray.front());
    // He stands at the last point when the list is reversed, so it becomes the first and the walk
    // goes on from index 1: A B C, then C B A.
    for (;; std::ranges::reverse(waypointArray))
        for (std::size_t next = 1; next < waypointArray.size(); ++next)
        {
            const Vector3 place = waypointArray[next];
            GetComponent<Animator>()->Play("Walk", 0, BlendSeconds);
            co_await TurnTo(place - GetTransform().GetPosition());
            co_await WalkTo(place);
            // The position serves as a direction here, so he looks away from the world's origin.
            co_await TurnTo(place);
            GetComponent<Animator>()->Play("Idle", 0, BlendSeconds);
            co_await Seconds(waitTimeOnNode);
        }
}

Routine NPCController::WalkTo(Vector3 place)
{
    constexpr float Speed = 1.5f;  // matches the clip

    while (!GetIsSamePlace(GetTransform().GetPosition(), place))
    {
        co_await NextPass();
        GetTransform().SetPosition(MoveTowards(GetTransform().GetPosition(), place, Speed * Clock::Get().GetFrameSeconds()));
    }
}

Routine NPCController::TurnTo(Vector3 direction)
{
    constexpr float TurnSeconds = 0.4f;

    // Blending from the fixed first rotation ends exactly at the target when part reaches 1.
    const Quaternion from = GetTransform().GetRotation();
    for (float part = 0; part < 1;)
    {
        co_await NextPass();
        part = Clamp01(part + Clock::Get().GetFrameSeconds() / TurnSeconds);
        GetTransform().SetRotation(glm::slerp(from, LookRotation(direction), part));
    }
}
