#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

// Put it on a ball that hangs on a hand: while the ball is visible, the fingers close round it, whatever the clip does with
// them.
class BallGrip : public Component
{
    REFLECTED(BallGrip);

protected:
    void OnLateFrame() override;

private:
    struct Joint
    {
        Handle<GameObject> bone;
        Quaternion         turn;
    };

    void FindJoints();

    std::vector<Joint> m_Joints;
};
