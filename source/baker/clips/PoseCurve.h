#pragma once

#include "baker/clips/ClipPlan.h"

// A smooth curve through all poses. It never goes beyond the values of two neighbours, so that no foot gets into the ground.
// Arms swing around their shoulders. Feet with different places in two poses step from one to the other, one after the other.
class PoseCurve
{
public:
    PoseCurve(std::vector<PoseKey> keys, bool isLooping);

    BodyPose GetAt(float seconds) const;

private:
    // Relative to the shoulder: forward is the direction of the hand, down that of the elbow.
    struct Arm
    {
        Quaternion turn   = NoRotation;
        float      length = 0;
    };

    // A pose with additional turns, because blending only places and directions would shorten turning limbs.
    struct Point
    {
        BodyPose                  pose;
        Quaternion                batTurn      = NoRotation;
        float                     handleAround = 0, handleAway = 0;  // angle and distance from his middle
        std::array<Arm, 2>        arms{};
        std::array<Quaternion, 2> legs{ NoRotation, NoRotation };  // as arms, for the knees alone
    };
    using Numbers = std::array<float, sizeof(Point) / sizeof(float)>;

    // When a foot leaves the ground and lands between two keys, as parts of the time between them.
    struct Step
    {
        float leaves = 0, lands = 1, height = 0;
    };
    using Steps = std::array<std::optional<Step>, 2>;  // by Side

    static Point MakePoint(BodyPose pose, const Point& last);

    void  FindSlopes(bool isLooping);
    Steps FindSteps(std::size_t from) const;

    std::vector<PoseKey> m_Keys;
    std::vector<Numbers> m_Numbers, m_Slopes;
    std::vector<Steps>   m_Steps;  // after each key
};
