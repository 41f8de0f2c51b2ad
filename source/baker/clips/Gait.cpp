#include "baker/clips/Gait.h"

#include "baker/Curves.h"
#include "baker/clips/PoseSolver.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Fast = 8;  // metres a second

// A foot on the ground moves back relative to the hips, as fast as the body moves forward.
constexpr float LandsAt = 0.34f, LeavesAt = -0.50f;

struct FootMoment
{
    float part;  // of the time in the air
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

    const auto curve = [&](float FootMoment::* value) {
        const float slopeA = (b.*value - before.*value) / (b.part - before.part);
        const float slopeB = (after.*value - a.*value) / (after.part - a.part);
        return (2 * t3 - 3 * t2 + 1) * (a.*value) + (t3 - 2 * t2 + t) * length * slopeA + (3 * t2 - 2 * t3) * (b.*value) +
               (t3 - t2) * length * slopeB;
    };
    return { part, curve(&FootMoment::along), curve(&FootMoment::height), curve(&FootMoment::pitch) };
}

float GetEffort(float metresPerSecond)
{
    return Clamp01((metresPerSecond - 1.2f) / (Fast - 2.5f));
}

// 0 for walking, 1 for running.
float GetFlight(float metresPerSecond)
{
    return SmoothStep(1.6f, 2.8f, metresPerSecond);
}

// A walker always has a foot on the ground; a jogger's feet stay close to it.
float GetReach(float metresPerSecond)
{
    return Lerp(0.9f, Lerp(0.7f, 1, GetEffort(metresPerSecond)), GetFlight(metresPerSecond));
}

// The arm swings from the shoulder: `forward` is -1 behind him and 1 in front. Runners keep the elbow bent.
void SwingArm(BodyPose& pose, Side side, float forward, float metresPerSecond)
{
    const float effort = GetEffort(metresPerSecond), flight = GetFlight(metresPerSecond);
    const float sign  = side == Side::Right ? 1.0f : -1.0f;
    const float upper = (Lerp(-3, -22, flight) + forward * Lerp(17, 52, effort)) * RadiansPerDegree;
    const float fore  = upper + (Lerp(18, 88, flight) + forward * Lerp(8, 16, flight)) * RadiansPerDegree;
    const auto  point = [&](float angle, float out) {
        return glm::normalize(Vector3(out * sign, -std::cos(angle), std::sin(angle)));
    };
    const Vector3 toElbow = point(upper, 0.2f), toHand = point(fore, Lerp(0.14f, -0.12f - 0.2f * forward, flight));

    ArmPose& arm = pose.arms[static_cast<std::size_t>(side)];
    arm.hand     = GetShoulder(pose, side) + toElbow * Skeleton::UpperArmLength + toHand * Skeleton::ForeArmLength;
    arm.elbow    = glm::normalize(toElbow - toHand);
    arm.curls.fill(Lerp(30, 62, flight));
}
}

float Gait::GetStrideLength(float metresPerSecond)
{
    const float stepsPerSecond = 1.6f + 0.33f * metresPerSecond;
    return 2 * metresPerSecond / stepsPerSecond;
}

float Gait::GetContactShare(float metresPerSecond)
{
    const float contact = (LandsAt - LeavesAt) * GetReach(metresPerSecond);
    return contact / std::max(GetStrideLength(metresPerSecond), contact + 0.3f);
}

Gait::Foot Gait::GetStandingFoot(float part, float metresPerSecond)
{
    const float heel = SmoothStep(0.5f, 1, part);  // rises while the toes still push
    return { Lerp(LandsAt, LeavesAt, part) * GetReach(metresPerSecond), AnkleHeight + 0.12f * heel,
             Lerp(Swing.back().pitch, 0, part * 5) + Swing.front().pitch * heel, 42 * heel };
}

// Walkers hardly lift their feet.
Gait::Foot Gait::GetSwingingFoot(float part, float metresPerSecond)
{
    constexpr float ToeFromAnkle = 0.16f, OverGrass = 0.035f;

    const float      effort = GetEffort(metresPerSecond);
    const FootMoment moment = GetSwing(part);
    const float      ends   = 1 - SmoothStep(0, 0.25f, std::min(part, 1 - part));  // it leaves and lands at the same height
    const float      lift   = Lerp(0.14f, Lerp(0.4f, 1, effort), GetFlight(metresPerSecond));
    const float      ahead  = Lerp(std::min(moment.along, LandsAt + 0.04f), moment.along, effort);
    const float      pitch  = moment.pitch * Lerp(Lerp(0.35f, 1, lift), 1, ends);
    const float      clear  = ToeFromAnkle * std::sin(std::abs(pitch) * RadiansPerDegree) +
                        OverGrass * SmoothStep(0, 0.08f, std::min(part, 1 - part));
    return { ahead * GetReach(metresPerSecond),
             AnkleHeight + std::max(clear, (moment.height - AnkleHeight) * Lerp(lift, 1, ends)), pitch,
             Lerp(12, 42, 1 - SmoothStep(0, 0.3f, part)) };
}

BodyPose Gait::GetPose(float stride, float metresPerSecond)
{
    constexpr float RightFootInFront = 0.95f;  // of a stride

    const float effort = GetEffort(metresPerSecond);
    const float swing  = std::cos(2 * Pi * (stride - RightFootInFront));  // 1: right foot in front, left hand too
    const float bounce =
        -std::cos(4 * Pi * (stride - GetContactShare(metresPerSecond) / 2));  // -1 in the middle of each contact

    BodyPose    pose = GetStandingPose();
    // A walker is highest when he is above the standing foot, a runner lowest.
    const float flight = GetFlight(metresPerSecond);
    pose.hips          = { 0, Lerp(0.945f - 0.012f * bounce, 0.925f + 0.03f * bounce, flight), 0 };
    pose.hipsTurn      = { Lerp(2, 17, effort), -10 * swing * Lerp(0.5f, 1, effort), 0 };
    pose.spine         = { Lerp(1, 6, effort), 6 * swing, 0 };
    pose.chest         = { Lerp(-2, 2, effort), 13 * swing * Lerp(0.4f, 1, effort), 0 };
    pose.neck          = { Lerp(0, -10, effort), -4 * swing, 0 };
    pose.head          = { Lerp(0, -11, effort), -5 * swing * Lerp(0.5f, 1, effort), 0 };
    SwingArm(pose, Side::Right, -swing, metresPerSecond);
    SwingArm(pose, Side::Left, swing, metresPerSecond);
    return pose;
}
