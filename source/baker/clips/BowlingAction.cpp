/*
 * Makes a bowler's own delivery from the clip of a shared style. The keys are resolved to poses,
 * moved to the right side of the wicket, changed in the jump and at the release, and then retimed
 * for his run-up. Timing treats everything before the jump differently from what follows, so the
 * rhythm of the delivery itself stays that of the style. MakeClip gets the new keys with a plan
 * whose moments have moved along.
 */
#include "baker/clips/BowlingAction.h"

#include "baker/clips/PoseSolver.h"

#include <algorithm>
#include <cmath>

namespace
{
// The start of the bowler's jump, at the end of his run-up.
struct Bound
{
    float   at    = 0;
    Vector3 place = Zero;
};

// The last running key before the release wins, so keys must be in order of time. Without one, the
// bound is at zero, and the run-up from there on keeps its timing.
Bound FindBound(const std::vector<PoseKey>& keys, float release)
{
    Bound bound;
    for (const PoseKey& key : keys)
        if (key.at < release && GetIsRunning(key.pose))
            bound = { key.at, key.pose.place };
    return bound;
}

// Shortens or speeds up the run-up, and keeps everything after it.
class Timing
{
public:
    // A longer run-up takes more time and a faster one less: 0.9 of the length at a pace of 1.2
    // takes 0.75 of the time.
    Timing(const Bound& bound, const BowlingManner& manner)
        : m_Bound(bound)
        , m_Seconds(manner.runUp / manner.pace)
        , m_Way(manner.runUp)
    {}

    // Both halves meet at the bound, so time never jumps. With the bound at 4 and a factor of
    // 0.75, 2 becomes 1.5, 4 becomes 3 and 4.5 becomes 3.5.
    float   GetMoment(float at) const { return m_Bound.at * m_Seconds + (at - m_Bound.at) * (at < m_Bound.at ? m_Seconds : 1); }
    Vector3 GetPlace(Vector3 place, float at) const
    {
        return m_Bound.place * m_Way + (place - m_Bound.place) * (at < m_Bound.at ? m_Way : 1);
    }

private:
    Bound m_Bound;
    float m_Seconds = 1, m_Way = 1;
};

// Bowlers must not run on the middle of the pitch. The clips of the styles leave it to the left, as over the wicket; this
// changes the side.
void LeavePitchToTheRight(std::vector<PoseKey>& keys, float release)
{
    float line = 0;
    // Reflects the steps after the release about his line at the release: from 0.1, a step to -0.3
    // becomes one to 0.5.
    for (PoseKey& key : keys)
        if (key.at <= release)
            line = key.pose.place.x;
        else
            key.pose.place.x = line + (line - key.pose.place.x);
}

void LowerArm(BodyPose& pose, float degrees)
{
    ArmPose&         arm  = pose.arms[0];
    const Quaternion turn = FromEulerDegrees({ 0, 0, -degrees });
    const Vector3    way  = arm.hand - Solve(pose).GetPlace(Bone::RightUpperArm, Side::Right);
    // A quarter of the angle also leans the chest. The arm's way was measured before that, so the
    // lean doesn't alter its direction.
    pose.chest.z -= degrees * 0.25f;
    arm.fingers = turn * arm.fingers;
    arm.palm    = turn * arm.palm;
    StretchArm(pose, Side::Right, turn * way);
}

void Change(BodyPose& pose, const BowlingManner& manner, float afterRelease)
{
    constexpr float LastSideOn = -0.05f, ArmIsOver = 0.12f, InAir = 0.26f;
    if (afterRelease < LastSideOn)
    {
        const BodyPose before = pose;
        pose.hipsTurn.y += manner.sideOn;
        // With both ankles this high he is in the air. Hips and feet rise together, which keeps
        // the bend of the legs.
        if (std::min(pose.legs[0].foot.y, pose.legs[1].foot.y) > InAir)
        {
            pose.hips.y += manner.leap;
            for (LegPose& leg : pose.legs)
                leg.foot.y += manner.leap;
        }
        // Hands don't follow the trunk by themselves, so they move as far as their shoulders did.
        for (const Side side : { Side::Right, Side::Left })
            pose.arms[static_cast<std::size_t>(side)].hand += GetShoulder(pose, side) - GetShoulder(before, side);
        pose.arms[1].hand.y += manner.frontArm;
    }
    // The neighbouring keys get 70 percent, so that the arm doesn't jerk at the release: 20
    // degrees there are 14 beside it.
    if (std::abs(afterRelease) < ArmIsOver)
        LowerArm(pose, manner.arm * (std::abs(afterRelease) < 0.01f ? 1.0f : 0.7f));
}
}

std::optional<MadeClip> MakeBowlingAction(const ClipPlan& style, const BowlingManner& manner, BowlingSide side,
                                          PoseLibrary poses, std::string& problem)
{
    // Inserting keeps existing names, so a pose in `poses` wins over one of the style.
    poses.insert(style.poses.begin(), style.poses.end());
    std::vector<PoseKey> keys;
    for (const KeyPlan& key : style.keys)
    {
        const std::optional<BodyPose> pose = ResolvePose(key.pose, poses, problem);
        if (!pose)
            return std::nullopt;
        keys.push_back({ key.at, *pose, key.stops });
    }

    if (side == BowlingSide::kRoundTheWicket)
        LeavePitchToTheRight(keys, style.contact.at);
    const Bound  bound = FindBound(keys, style.contact.at);
    const Timing timing(bound, manner);
    for (PoseKey& key : keys)
    {
        if (key.at > bound.at)
            Change(key.pose, manner, key.at - style.contact.at);
        // The key's time is overwritten last, because Change and GetPlace expect the style's time.
        key.pose.place = timing.GetPlace(key.pose.place, key.at);
        key.at         = timing.GetMoment(key.at);
    }
    // Contact, stride and events must shift exactly like the keys, or they would miss their poses.
    ClipPlan plan   = style;
    plan.contact.at = timing.GetMoment(style.contact.at);
    plan.stride.at  = timing.GetMoment(style.stride.at);
    for (EventPlan& event : plan.events)
        event.at = timing.GetMoment(event.at);
    return MakeClip(plan, keys);
}

std::string GetBowlingClip(const std::string& action, BowlingSide side)
{
    return "Clips/Bowling/Actions/" + action + (side == BowlingSide::kOverTheWicket ? "_RO_LO" : "_RR_LR");
}
