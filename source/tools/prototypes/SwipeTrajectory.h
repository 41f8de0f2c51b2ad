#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class ObjectPool;
class SwipeArea;
class TrailRenderer;
class VirtualCamera;

// Throws a ball in the direction of a swipe; longer swipes throw it higher. Wind moves it sideways, and the camera follows.
class SwipeTrajectory : public Component
{
    REFLECTED(SwipeTrajectory);

protected:
    void OnFrame() override;
    void OnStep() override;

private:
    void Launch(Vector2 swipe);
    void DrawLine();

    Handle<SwipeArea>     m_Swipes;
    Handle<GameObject>    m_BallObj;  // the ball at the start position
    Handle<ObjectPool>    m_Balls;    // the balls in flight
    Handle<VirtualCamera> m_FollowCamera;
    Handle<TrailRenderer> m_Line;  // behind the finger
    float                 m_BallForce = 25;
    float                 m_WindForce = 4;

    std::size_t m_Throws = 0;
    Vector2     m_Way{ 0, 0 };
    bool        m_WasHeld = false;
};
