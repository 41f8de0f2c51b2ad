#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class ObjectPool;
class SwipeArea;
class VirtualCamera;

// Throws a ball where one swipes: the longer, the higher. The wind blows it aside, and the camera follows it.
class SwipeTrajectory : public Component
{
    REFLECTED(SwipeTrajectory);

protected:
    void OnFrame() override;
    void OnStep() override;

private:
    void Launch(Vector2 swipe);

    Handle<SwipeArea>     m_Swipes;
    Handle<GameObject>    m_BallObj;  // waits where the others start
    Handle<ObjectPool>    m_Balls;    // thrown in turn
    Handle<VirtualCamera> m_FollowCamera;
    float                 m_BallForce = 25;
    float                 m_WindForce = 4;

    std::size_t m_Throws = 0;
    Vector2     m_Way{ 0, 0 };
    bool        m_WasHeld = false;
};
