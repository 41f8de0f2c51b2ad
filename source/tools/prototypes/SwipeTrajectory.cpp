/*
 * Turns a swipe into a throw. While the area is held, OnFrame stores the swipe and moves the line
 * along under the pointer. On the frame of release it hands the last stored swipe to Launch, which
 * aims a pooled ball, throws it and sends the camera after it. OnStep pushes the active balls
 * sideways.
 */
#include "tools/prototypes/SwipeTrajectory.h"

#include "core/util/ObjectPool.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/widgets/SwipeArea.h"

#include <cmath>

REFLECT(SwipeTrajectory)
{
    FIELD(m_Swipes);
    FIELD(m_BallObj);
    FIELD(m_Balls);
    FIELD(m_FollowCamera);
    FIELD(m_Line);
    FIELD(m_BallForce);
    FIELD(m_WindForce);
}

void SwipeTrajectory::OnFrame()
{
    constexpr float ShortestSwipe = 20;

    const SwipeArea& area = *m_Swipes.Get();
    if (area.GetIsHeld())
    {
        m_Way = area.GetWay();
        DrawLine();
    }
    // exchange comes first, so m_WasHeld is brought up to date on every frame, also when a later
    // test fails.
    if (std::exchange(m_WasHeld, area.GetIsHeld()) && !area.GetIsHeld() && glm::length(m_Way) > ShortestSwipe)
        Launch(m_Way);
}

void SwipeTrajectory::DrawLine()
{
    constexpr float MetresFromCamera = 5;

    m_Line.Get()->GetTransform().SetPosition(
        Camera::GetMain()->ScreenToWorld({ Input::Get().GetPointer().position, MetresFromCamera }));
    // m_WasHeld is still false on the first frame of a hold, because OnFrame updates it after this
    // call.
    if (!m_WasHeld)
        m_Line.Get()->Clear();
}

void SwipeTrajectory::Launch(Vector2 swipe)
{
    constexpr float UnitsPerDegree = 10;

    const float up    = glm::length(swipe) / UnitsPerDegree;
    const float angle = std::atan2(swipe.y, swipe.x) / RadiansPerDegree;
    const auto& balls = m_Balls.Get()->GetPooledObjects();
    // The balls take turns, so the pool must hold at least one. With 5 balls, the sixth throw
    // takes the first again.
    GameObject& ball  = *balls[m_Throws++ % balls.size()].Get();
    ball.SetActive(false);  // so that its last flight leaves no trail
    // A swipe along +y has an angle of 90 and so a yaw of 0; one along +x has a yaw of 90.
    ball.GetTransform().SetPose(m_BallObj.Get()->GetTransform().GetPosition(), FromEulerDegrees({ -up, 90 - angle, 0 }));
    ball.SetActive(true);
    ball.Get<Body>()->SetVelocity(ball.GetTransform().GetForward() * m_BallForce);
    m_FollowCamera.Get()->SetLookAt(&ball);
    m_Line.Get()->Clear();
}

void SwipeTrajectory::OnStep()
{
    for (const Handle<GameObject>& ball : m_Balls.Get()->GetPooledObjects())
        if (ball.Get()->GetIsActive())
            ball.Get()->Get<Body>()->AddForce({ m_WindForce, 0, 0 });
}
