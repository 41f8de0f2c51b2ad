/*
 * Blends a list of key poses into the pose for a given moment. The constructor turns each key into
 * a Point, which adds turns, angles and distances to the pose, and treats it as a plain row of
 * floats. FindSlopes gives each float a speed at each key, and FindSteps decides which feet step
 * between two keys. GetAt blends the floats with a cubic curve, then rebuilds bat, hands and knees
 * from the turns, and stepping feet from their steps. Each Point depends on the one before it, so
 * the keys must be in order of time.
 */
#include "baker/clips/PoseCurve.h"

#include "baker/Curves.h"
#include "baker/clips/PoseSolver.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace
{
// The order must match the values of Side, because an index into this array also picks the limb in
// poses and solutions.
constexpr std::array Sides{ Side::Right, Side::Left };
// At or below this height, GetAt leaves the hips where the curve puts them.
constexpr float      Kneeling = 0.55f;  // hips

// Returns the sign of the quaternion that is closer to the last one.
Quaternion GetNearest(Quaternion turn, Quaternion last)
{
    // A quaternion and its negative are the same turn, but blending between opposite signs would
    // go the long way round.
    return glm::dot(turn, last) < 0 ? -turn : turn;
}

// A wrist that has turned by about half a circle can as well have turned the other way.
Vector3 GetNearest(Vector3 wrist, Vector3 last)
{
    // In radians. The other vector has the opposite axis and the rest of the circle: a turn of 3
    // becomes one of about 3.28 the other way.
    constexpr float FarRound = 2.2f;
    const float     angle    = glm::length(wrist);
    const Vector3   other    = angle > FarRound ? wrist * (1 - 2 * Pi / angle) : wrist;
    return glm::distance(other, last) < glm::distance(wrist, last) ? other : wrist;
}

float GetWayOnGround(Vector3 from, Vector3 to)
{
    return glm::distance(Vector2(from.x, from.z), Vector2(to.x, to.z));
}

// The point on the ground below the breastbone.
Vector3 GetMiddle(const BodyPose& pose)
{
    return glm::mix(pose.hips, GetMiddleOfShoulders(pose), 0.6f) * Vector3(1, 0, 1);
}

// Fills in values that the pose leaves to the solver, so that they can be blended: the place of a hand on a bat, and of a bat
// in a hand.
void CompleteFromSolution(BodyPose& pose, const SolvedPose& solved)
{
    for (std::size_t side = 0; side < pose.arms.size(); ++side)
    {
        ArmPose& arm = pose.arms[side];
        if (pose.bat.GetHolding(Sides[side]) > 0.99f)
            arm.hand = solved.GetPlace(Bone::RightHand, Sides[side]);
        // TurnHand in the solver prefers fingers and palm if both are set. Clearing them makes it
        // use this wrist vector, which can be blended.
        arm.elbow   = solved.elbows[side];
        arm.wrist   = solved.wrists[side];
        arm.fingers = arm.palm = Zero;
    }
    if (pose.bat.isCarried > 0.99f)
    {
        pose.bat.handle = solved.batPlace;
        pose.bat.toToe  = solved.batTurn * -Up;
        pose.bat.face   = solved.batTurn * Forward;
    }
}

// Higher if his legs cross, or if he stands much wider or narrower than usual.
float GetAwkwardness(const BodyPose& pose, Vector3 rightFoot, Vector3 leftFoot)
{
    constexpr float UsualWidth = 0.45f;
    // Undoes his facing and the turn of his hips, so that a negative x means that the right foot
    // is to the left of the left one.
    const bool      isCrossed  = (FromEulerDegrees({ 0, -pose.facing - pose.hipsTurn.y, 0 }) * (rightFoot - leftFoot)).x < 0;
    return std::abs(GetWayOnGround(rightFoot, leftFoot) - UsualWidth) + (isCrossed ? 1.0f : 0.0f);
}
}

PoseCurve::PoseCurve(std::vector<PoseKey> keys, bool isLooping)
    : m_Keys(std::move(keys))
{
    // The cast needs a Point that is trivially copyable and made of floats alone, since each
    // number is blended as a float.
    for (const PoseKey& key : m_Keys)
        m_Numbers.push_back(
            std::bit_cast<Numbers>(MakePoint(key.pose, m_Numbers.empty() ? Point() : std::bit_cast<Point>(m_Numbers.back()))));
    FindSlopes(isLooping);
    // The last key gets empty steps, so that GetAt can also look them up if there is just one key.
    for (std::size_t key = 0; key < m_Keys.size(); ++key)
        m_Steps.push_back(key + 1 < m_Keys.size() ? FindSteps(key) : Steps());
}

PoseCurve::Point PoseCurve::MakePoint(BodyPose pose, const Point& last)
{
    const SolvedPose solved = Solve(pose);
    CompleteFromSolution(pose, solved);

    Point         point{ pose, GetNearest(GetBatTurn(pose.bat), last.batTurn) };
    const Vector3 handle = pose.bat.handle - GetMiddle(pose);
    // Adds the shortest way round to the last angle, which may therefore pass half a circle: after
    // 3.0, a new angle of -3.1 becomes about 3.18, not a swing back.
    point.handleAround   = last.handleAround + std::remainder(std::atan2(handle.x, handle.z) - last.handleAround, 2 * Pi);
    point.handleAway     = glm::length(Vector2(handle.x, handle.z));
    for (std::size_t side = 0; side < Sides.size(); ++side)
    {
        // Measured from the shoulder that GetAt uses as well, so that the hand returns to its
        // place at each key.
        const Vector3 arm = pose.arms[side].hand - GetShoulder(pose, Sides[side]);
        const Vector3 leg = pose.legs[side].foot - solved.GetPlace(Bone::RightThigh, Sides[side]);
        point.arms[side]  = { GetNearest(LookRotation(arm, -pose.arms[side].elbow), last.arms[side].turn), glm::length(arm) };
        point.legs[side]  = GetNearest(LookRotation(leg, -pose.legs[side].knee), last.legs[side]);
        point.pose.arms[side].wrist = GetNearest(pose.arms[side].wrist, last.pose.arms[side].wrist);
        // Feet are blended relative to the ground, not to the body, which may move or turn.
        point.pose.legs[side].foot = FromPlayer(pose, pose.legs[side].foot);
    }
    return point;
}

void PoseCurve::FindSlopes(bool isLooping)
{
    const std::size_t count = m_Keys.size(), last = count - 1;
    // The speed of one number after a key. Two keys at the same time would divide by zero.
    const auto        rise = [&](std::size_t key, std::size_t number) {
        return (m_Numbers[key + 1][number] - m_Numbers[key][number]) / (m_Keys[key + 1].at - m_Keys[key].at);
    };
    m_Slopes.assign(count, Numbers{});
    for (std::size_t key = 0; key < count && count > 1; ++key)
    {
        const bool isEnd = key == 0 || key == last;
        if (m_Keys[key].stops || (isEnd && !isLooping))
            continue;
        for (std::size_t number = 0; number < m_Slopes[key].size(); ++number)
        {
            // In a loop, both end keys get the same two speeds, so the movement passes the seam
            // evenly. Speeds of 1 and 3 give 1.5; the result stays below twice the smaller one,
            // which keeps the curve between its keys.
            const float before = rise(isEnd ? last - 1 : key - 1, number), after = rise(isEnd ? 0 : key, number);
            // The harmonic mean of both speeds; 0 if the direction changes.
            if (before * after > 0)
                m_Slopes[key][number] = 2 * before * after / (before + after);
        }
    }

    const auto goesOn = [](const PoseKey& key) { return key.flows || GetIsRunning(key.pose); };
    // At an end where movement continues, the speed changes as evenly as possible.
    const auto flow = [&](std::size_t end, std::size_t neighbour) {
        for (std::size_t number = 0; number < m_Slopes[end].size(); ++number)
        {
            // With a steady speed of 2 and 1 at the neighbour, 3 is wanted. The limit of three
            // times the steady speed keeps the curve from overshooting.
            const float steady = rise(std::min(end, neighbour), number), wanted = 2 * steady - m_Slopes[neighbour][number];
            m_Slopes[end][number] = std::clamp(wanted, std::min(0.0f, 3 * steady), std::max(0.0f, 3 * steady));
        }
    };
    if (count > 1 && !isLooping && goesOn(m_Keys.front()))
        flow(0, 1);
    if (count > 1 && !isLooping && goesOn(m_Keys.back()))
        flow(last, last - 1);
}

PoseCurve::Steps PoseCurve::FindSteps(std::size_t from) const
{
    constexpr float OnGround = 0.05f, NoStep = 0.04f, HighestStep = 0.11f, LongestSeconds = 0.4f, Lying = 0.3f;

    const BodyPose & a = m_Keys[from].pose, &b = m_Keys[from + 1].pose;
    const SolvedPose before = Solve(a), after = Solve(b);
    const float      seconds = m_Keys[from + 1].at - m_Keys[from].at;
    const auto       getWay  = [&](Bone bone, Side side) {
        return GetWayOnGround(FromPlayer(a, before.GetPlace(bone, side)), FromPlayer(b, after.GetPlace(bone, side)));
    };

    Steps steps;
    if (std::max(a.hips.y, b.hips.y) < Lying || GetIsRunning(a) || GetIsRunning(b))
        return steps;
    for (std::size_t side = 0; side < steps.size(); ++side)
    {
        // Turning on the heel or on the toes isn't a step.
        const float way  = std::min(getWay(Bone::RightFoot, Sides[side]), getWay(Bone::RightToe, Sides[side]));
        // A step takes at most 0.4 seconds, in the middle of the time: within one second, the foot
        // leaves at 0.3 and lands at 0.7.
        const float wait = std::max(0.0f, 1 - LongestSeconds / seconds) / 2;
        if (way > NoStep && GetSoleHeight(before, Sides[side]) < OnGround && GetSoleHeight(after, Sides[side]) < OnGround)
            steps[side] = Step{ wait, 1 - wait, std::min(HighestStep, 0.025f + way * 0.15f) };
    }
    if (!steps[0] || !steps[1])
        return steps;

    // If there is little time, he hops.
    const float       speed = GetWayOnGround(FromPlayer(a, a.hips), FromPlayer(b, b.hips)) / seconds;
    // A slow player lifts the second foot at 0.45 and puts the first down at 0.55. From 3 metres a
    // second, both feet are in the air all the time.
    const float       share = Lerp(0.55f, 1, SmoothStep(1.2f, 3, speed));
    const auto        foot  = [](const BodyPose& pose, std::size_t side) { return FromPlayer(pose, pose.legs[side].foot); };
    // Compares the stances halfway, with one foot moved and the other still in its old place. The
    // less awkward one decides which foot goes first.
    const std::size_t first = GetAwkwardness(b, foot(b, 0), foot(a, 1)) < GetAwkwardness(b, foot(a, 0), foot(b, 1)) ? 0 : 1;
    steps[first]            = Step{ 0, share, steps[first]->height };
    steps[1 - first]        = Step{ 1 - share, 1, steps[1 - first]->height };
    return steps;
}

BodyPose PoseCurve::GetAt(float seconds) const
{
    if (m_Keys.size() == 1 || seconds <= m_Keys.front().at)
        seconds = m_Keys.front().at;
    std::size_t next = 1;
    while (next + 1 < m_Keys.size() && m_Keys[next].at < seconds)
        ++next;
    // With a single key, both are 0. Times after the last key hold its pose, as `t` is limited to
    // 1; a loop isn't wrapped here.
    const std::size_t from = next - 1, to = std::min(next, m_Keys.size() - 1);
    const float       length = std::max(1e-4f, m_Keys[to].at - m_Keys[from].at);
    const float       t = Clamp01((seconds - m_Keys[from].at) / length), t2 = t * t, t3 = t2 * t;

    Numbers numbers{};
    for (std::size_t i = 0; i < numbers.size(); ++i)
        numbers[i] = (2 * t3 - 3 * t2 + 1) * m_Numbers[from][i] + (t3 - 2 * t2 + t) * length * m_Slopes[from][i] +
                     (3 * t2 - 2 * t3) * m_Numbers[to][i] + (t3 - t2) * length * m_Slopes[to][i];
    const Point      point   = std::bit_cast<Point>(numbers);
    const Quaternion batTurn = glm::normalize(point.batTurn);
    BodyPose         pose    = point.pose;
    pose.bat.toToe           = batTurn * -Up;
    pose.bat.face            = batTurn * Forward;
    // Middle and shoulders follow from the blended trunk, so the handle moves around the body
    // instead of cutting through it. Its height is blended directly.
    pose.bat.handle          = GetMiddle(pose) +
                      Vector3(std::sin(point.handleAround), 0, std::cos(point.handleAround)) * point.handleAway +
                      Up * pose.bat.handle.y;

    for (std::size_t side = 0; side < Sides.size(); ++side)
    {
        const Quaternion turn = glm::normalize(point.arms[side].turn);
        pose.arms[side].hand  = GetShoulder(pose, Sides[side]) + turn * Forward * point.arms[side].length;
        pose.arms[side].elbow = turn * -Up;

        LegPose& leg = pose.legs[side];
        leg.knee     = glm::normalize(point.legs[side]) * -Up;
        if (const std::optional<Step>& step = m_Steps[from][side])
        {
            const BodyPose &a = m_Keys[from].pose, &b = m_Keys[to].pose;
            // For a step from 0.3 to 0.7, a `t` of 0.4 is a quarter of the step. Before and after
            // it, the foot rests at one key's place.
            const float     part = Clamp01((t - step->leaves) / (step->lands - step->leaves)), way = SmoothStep(0, 1, part);
            leg.foot = glm::mix(FromPlayer(a, a.legs[side].foot), FromPlayer(b, b.legs[side].foot), way) +
                       Up * (step->height * std::sin(Pi * part));
            leg.footTurn = glm::mix(a.legs[side].footTurn, b.legs[side].footTurn, way);
            leg.toes     = Lerp(a.legs[side].toes, b.legs[side].toes, way);
        }
        // Feet were blended relative to the ground, so they are converted with the blended pose,
        // not with that of a key.
        leg.foot = ToPlayer(pose, leg.foot);
    }
    // In a run, the pose's feet aren't the real ones.
    if (!GetIsRunning(pose) && pose.hips.y > Kneeling)
        LowerHipsIntoReach(pose);
    return pose;
}
