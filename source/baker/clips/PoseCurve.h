#pragma once

#include "baker/clips/ClipPlan.h"

// Goes through all poses without stops, and never beyond what two neighbours say: no foot dips into the ground. Arms swing around
// their shoulders, and feet that stand elsewhere in the next pose step there, one after the other.
class PoseCurve
{
public:
    PoseCurve(std::vector<PoseKey> keys, bool isLooping);

    BodyPose GetAt(float seconds) const;

private:
    // From the shoulder: forward is where the hand is, and down where the elbow points.
    struct Arm
    {
        Quaternion turn   = NoRotation;
        float      length = 0;
    };

    // Places and directions alone would cut across what turns.
    struct Point
    {
        BodyPose                  pose;
        Quaternion                batTurn      = NoRotation;
        float                     handleAround = 0, handleAway = 0;  // from his middle: hands go round him
        std::array<Arm, 2>        arms{};
        std::array<Quaternion, 2> legs{ NoRotation, NoRotation };  // as arms, for the knees alone
    };
    using Numbers = std::array<float, sizeof(Point) / sizeof(float)>;

    // Between two keys, in parts of their time.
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
