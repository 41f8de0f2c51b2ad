#include "baker/clips/Gait.h"

#include "baker/Curves.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Fast = 8;  // metres a second

// A foot on the ground stays behind as fast as the body moves on: from in front of the hips to behind them.
constexpr float LandsAt = 0.34f, LeavesAt = -0.50f, AnkleHeight = 0.088f;

struct FootMoment
{
    float part;  // of the time that the foot is in the air
    float along, height, pitch;
};
constexpr std::array Swing{
    FootMoment{ 0, LeavesAt, 0.21f, 50 },  FootMoment{ 0.22f, -0.52f, 0.44f, 90 }, FootMoment{ 0.50f, -0.08f, 0.50f, 66 },
    FootMoment{ 0.76f, 0.36f, 0.35f, 14 }, FootMoment{ 0.92f, 0.46f, 0.16f, -10 }, FootMoment{ 1, LandsAt, 0.092f, -4 },
};

FootMoment GetSwing(float part)
{
    std::size_t next = 1;
    while (next + 1 < Swing.size() && Swing[next].part < part)
        ++next;
    const FootMoment &a = Swing[next - 1], &b = Swing[next];
    const FootMoment &before = Swing[next > 1 ? next - 2 : 0], &after = Swing[std::min(next + 1, Swing.size() - 1)];
    const float       length = b.part - a.part, t = (part - a.part) / length, t2 = t * t, t3 = t2 * t;

    const auto curve = [&](float FootMoment::*value) {
        const float slopeA = (b.*value - before.*value) / (b.part - before.part);
        const float slopeB = (after.*value - a.*value) / (after.part - a.part);
        return (2 * t3 - 3 * t2 + 1) * (a.*value) + (t3 - 2 * t2 + t) * length * slopeA + (3 * t2 - 2 * t3) * (b.*value) +
               (t3 - t2) * length * slopeB;
    };
    return { part, curve(&FootMoment::along), curve(&FootMoment::height), curve(&FootMoment::pitch) };
}

// Who walks takes shorter steps from the hips.
float GetReach(float effort)
{
    return Lerp(0.74f, 1, effort);
}

float GetEffort(float metresPerSecond)
{
    return Clamp01((metresPerSecond - 1.2f) / (Fast - 2.5f));
}

// `forward` runs from -1 behind to 1 in front.
ArmPose GetArm(Side side, float forward, float effort)
{
    const Vector3 behind(0.30f, 1.02f, -0.26f), inFront(0.20f, 1.28f, 0.34f), hanging(0.31f, 0.90f, 0.06f);
    const float   part = 0.5f + 0.5f * forward;
    ArmPose       arm{ .hand =
                     glm::mix(hanging + Vector3(0, 0, 0.2f * forward), glm::mix(behind, inFront, part), Lerp(0.15f, 1, effort)),
                       .elbow = glm::mix(Vector3(0.5f, 0.3f, -1), Vector3(0.5f, -0.7f, -0.6f), part) };
    arm.curls.fill(Lerp(30, 62, effort));
    if (side == Side::Left)
    {
        arm.hand  = MirrorX(arm.hand);
        arm.elbow = MirrorX(arm.elbow);
    }
    return arm;
}
}

float Gait::GetStrideLength(float metresPerSecond)
{
    const float stepsPerSecond = 1.6f + 0.33f * metresPerSecond;
    return 2 * metresPerSecond / stepsPerSecond;
}

float Gait::GetContactShare(float metresPerSecond)
{
    const float contact = (LandsAt - LeavesAt) * GetReach(GetEffort(metresPerSecond));
    return contact / std::max(GetStrideLength(metresPerSecond), contact + 0.3f);
}

Gait::Foot Gait::GetStandingFoot(float part, float metresPerSecond)
{
    const float heel = SmoothStep(0.5f, 1, part);  // rises while the toes still push
    return { Lerp(LandsAt, LeavesAt, part) * GetReach(GetEffort(metresPerSecond)), AnkleHeight + 0.12f * heel,
             Lerp(Swing.back().pitch, 0, part * 5) + Swing.front().pitch * heel, 42 * heel };
}

// Who walks hardly lifts his feet.
Gait::Foot Gait::GetSwingingFoot(float part, float metresPerSecond)
{
    const float      effort = GetEffort(metresPerSecond);
    const FootMoment moment = GetSwing(part);
    const float      ends   = 1 - SmoothStep(0, 0.25f, std::min(part, 1 - part));  // it leaves and lands at the same height
    return { moment.along * GetReach(effort),
             AnkleHeight + (moment.height - AnkleHeight) * Lerp(Lerp(0.35f, 1, ends), 1, effort),
             moment.pitch * Lerp(Lerp(0.6f, 1, ends), 1, effort), Lerp(12, 42, 1 - SmoothStep(0, 0.3f, part)) };
}

BodyPose Gait::GetPose(float stride, float metresPerSecond)
{
    constexpr float RightFootInFront = 0.95f;  // of a stride

    const float effort = GetEffort(metresPerSecond);
    const float swing  = std::cos(2 * Pi * (stride - RightFootInFront));  // 1: right foot in front, left hand too
    const float bounce =
        -std::cos(4 * Pi * (stride - GetContactShare(metresPerSecond) / 2));  // -1 in the middle of each contact

    BodyPose pose = GetStandingPose();
    pose.hips     = { 0, Lerp(0.935f, 0.910f, effort) + 0.022f * bounce * Lerp(0.5f, 1, effort), 0 };
    pose.hipsTurn = { Lerp(3, 13, effort), -10 * swing * Lerp(0.5f, 1, effort), 0 };
    pose.spine    = { Lerp(1, 4, effort), 6 * swing, 0 };
    pose.chest    = { 1, 11 * swing * Lerp(0.5f, 1, effort), 0 };
    pose.neck     = { Lerp(-2, -8, effort), -3 * swing, 0 };
    pose.head     = { Lerp(-2, -8, effort), -4 * swing, 0 };
    pose.arms     = { GetArm(Side::Right, -swing, effort), GetArm(Side::Left, swing, effort) };
    return pose;
}
