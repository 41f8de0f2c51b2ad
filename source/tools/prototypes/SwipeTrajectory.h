#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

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
    Handle<GameObject>    m_BallObj;  // waits; the thrown ones are its copies
    Handle<VirtualCamera> m_FollowCamera;
    float                 m_BallForce = 25;
    float                 m_WindForce = 4;

    std::vector<Handle<GameObject>> m_Thrown;
    Vector2                         m_Way{ 0, 0 };
    bool                            m_WasHeld = false;
};
