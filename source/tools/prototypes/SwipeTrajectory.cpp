#include "tools/prototypes/SwipeTrajectory.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/physics/Body.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/widgets/SwipeArea.h"

#include <cmath>

REFLECT(SwipeTrajectory)
{
    FIELD(m_Swipes);
    FIELD(m_BallObj);
    FIELD(m_FollowCamera);
    FIELD(m_BallForce);
    FIELD(m_WindForce);
}

void SwipeTrajectory::OnFrame()
{
    constexpr float ShortestSwipe = 20;

    const SwipeArea& area = *m_Swipes.Get();
    if (area.GetIsHeld())
        m_Way = area.GetWay();
    if (std::exchange(m_WasHeld, area.GetIsHeld()) && !area.GetIsHeld() && glm::length(m_Way) > ShortestSwipe)
        Launch(m_Way);
}

void SwipeTrajectory::Launch(Vector2 swipe)
{
    constexpr float UnitsPerDegree = 10, SecondsToLive = 12;

    const float up    = glm::length(swipe) / UnitsPerDegree;
    const float angle = std::atan2(swipe.y, swipe.x) / RadiansPerDegree;
    GameObject& ball  = m_BallObj.Get()->Clone();
    ball.SetActive(true);
    ball.GetTransform().SetRotation(FromEulerDegrees({ -up, 90 - angle, 0 }));
    Body& body = *ball.Get<Body>();
    body.SetKinematic(false);
    body.AddImpulse(ball.GetTransform().GetRotation() * Forward * m_BallForce);
    ball.DestroyAfter(SecondsToLive);
    m_FollowCamera.Get()->SetLookAt(&ball);
    m_Thrown.emplace_back(&ball);
}

void SwipeTrajectory::OnStep()
{
    std::erase_if(m_Thrown, [](const Handle<GameObject>& ball) { return !ball; });
    for (const Handle<GameObject>& ball : m_Thrown)
        ball.Get()->Get<Body>()->AddForce({ m_WindForce, 0, 0 });
}
