#include "baker/Curves.h"
#include "baker/clips/BatChecks.h"
#include "baker/clips/ClipPlan.h"
#include "baker/clips/Footsteps.h"
#include "baker/clips/Gait.h"
#include "baker/clips/PoseSolver.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cmath>

namespace
{
constexpr float SecondsPerKey = 1.0f / 30, SecondsPerBattingKey = 1.0f / 60;  // a bat's toe moves 30 m/s
constexpr float AnkleHeight = 0.088f;

// What must stay above the ground when somebody dives.
struct BodyPart
{
    const char* name;
    Bone        bone;
    float       radius;
};
constexpr std::array BodyParts{
    BodyPart{ "right knee", Bone::RightShin, 0.055f },
    BodyPart{ "left knee", Bone::LeftShin, 0.055f },
    BodyPart{ "right elbow", Bone::RightForeArm, 0.04f },
    BodyPart{ "left elbow", Bone::LeftForeArm, 0.04f },
    BodyPart{ "right hand", Bone::RightHand, 0.03f },
    BodyPart{ "left hand", Bone::LeftHand, 0.03f },
    BodyPart{ "seat", Bone::Root, 0.11f },
    BodyPart{ "head", Bone::Head, 0.09f },
};

// Feet are blended on the ground, not around a body that moves on or turns.
Vector3 FromPlayer(const BodyPose& pose, Vector3 place)
{
    return pose.place + FromEulerDegrees({ 0, pose.facing, 0 }) * place;
}
Vector3 ToPlayer(const BodyPose& pose, Vector3 place)
{
    return glm::inverse(FromEulerDegrees({ 0, pose.facing, 0 })) * (place - pose.place);
}

// Goes through all poses without stops, and never beyond what two neighbours say: no foot dips into the ground.
class PoseCurve
{
public:
    PoseCurve(std::vector<PoseKey> keys, bool isLooping);

    BodyPose GetAt(float seconds) const;

private:
    // A bat turns by more than half a circle; its directions alone would cut across.
    struct Point
    {
        BodyPose   pose;
        Quaternion batTurn;
    };
    using Numbers = std::array<float, sizeof(Point) / sizeof(float)>;

    void FindSlopes(bool isLooping);

    std::vector<PoseKey> m_Keys;
    std::vector<Numbers> m_Numbers, m_Slopes;
};

PoseCurve::PoseCurve(std::vector<PoseKey> keys, bool isLooping)
    : m_Keys(std::move(keys))
{
    Quaternion lastTurn = NoRotation;
    for (PoseKey& key : m_Keys)
    {
        for (LegPose& leg : key.pose.legs)
            leg.foot = FromPlayer(key.pose, leg.foot);
        Quaternion turn = GetBatTurn(key.pose.bat);
        if (glm::dot(turn, lastTurn) < 0)
            turn = -turn;  // the same turn, on the short way from the last one
        lastTurn = turn;
        m_Numbers.push_back(std::bit_cast<Numbers>(Point{ key.pose, turn }));
    }
    FindSlopes(isLooping);
}

void PoseCurve::FindSlopes(bool isLooping)
{
    const std::size_t count = m_Keys.size(), last = count - 1;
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
            const float before = rise(isEnd ? last - 1 : key - 1, number), after = rise(isEnd ? 0 : key, number);
            // The harmonic mean: 0 where the direction changes.
            if (before * after > 0)
                m_Slopes[key][number] = 2 * before * after / (before + after);
        }
    }

    const auto goesOn = [](const PoseKey& key) { return key.flows || GetIsRunning(key.pose); };
    // At an end that flows, speed changes as evenly as it can.
    const auto flow = [&](std::size_t end, std::size_t neighbour) {
        for (std::size_t number = 0; number < m_Slopes[end].size(); ++number)
        {
            const float steady = rise(std::min(end, neighbour), number), wanted = 2 * steady - m_Slopes[neighbour][number];
            m_Slopes[end][number] = std::clamp(wanted, std::min(0.0f, 3 * steady), std::max(0.0f, 3 * steady));
        }
    };
    if (count > 1 && !isLooping && goesOn(m_Keys.front()))
        flow(0, 1);
    if (count > 1 && !isLooping && goesOn(m_Keys.back()))
        flow(last, last - 1);
}

BodyPose PoseCurve::GetAt(float seconds) const
{
    if (m_Keys.size() == 1 || seconds <= m_Keys.front().at)
        seconds = m_Keys.front().at;
    std::size_t next = 1;
    while (next + 1 < m_Keys.size() && m_Keys[next].at < seconds)
        ++next;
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

    for (std::size_t side = 0; side < pose.legs.size(); ++side)
    {
        // A foot that stands elsewhere at the next key makes a step: it lifts on its way.
        constexpr float NoStep = 0.03f, HighestStep = 0.12f, OnGround = AnkleHeight + 0.03f;
        const Vector3   a = m_Keys[from].pose.legs[side].foot, b = m_Keys[to].pose.legs[side].foot;
        const float     step = glm::distance(Vector2(a.x, a.z), Vector2(b.x, b.z));
        if (step > NoStep && a.y < OnGround && b.y < OnGround)
            pose.legs[side].foot.y += std::min(HighestStep, step * 0.3f) * 4 * t * (1 - t);
        pose.legs[side].foot = ToPlayer(pose, pose.legs[side].foot);
    }
    return pose;
}

class ClipMaker
{
public:
    explicit ClipMaker(const ClipPlan& plan)
        : m_Plan(plan)
    {}

    MadeClip Make(std::vector<PoseKey> keys);
    MadeClip Make(PoseLibrary library);

private:
    std::vector<PoseKey> ResolveKeys(const PoseLibrary& library);
    void                 ChooseMoments(const std::vector<PoseKey>& keys);
    void                 FindPoses(const PoseCurve& curve, std::size_t count);
    static void          KeepApart(BodyPose& pose);
    static BodyPose      Run(const Footsteps::Moment& moment, const Footsteps& footsteps, std::size_t step);
    void                 AddBreath(BodyPose& pose, float seconds) const;
    void                 PrepareTracks();
    void                 AddKey(const BodyPose& pose, const SolvedPose& solved);
    void                 Check(const BodyPose& pose, const SolvedPose& solved, float seconds);
    void                 Report(std::string_view what, float amount, float allowed, float seconds);
    void                 Measure();
    void                 CheckSwing(const PoseCurve& curve);
    void                 AddEvents();

    const ClipPlan& m_Plan;
    MadeClip        m_Made;

    std::vector<BodyPose> m_Poses;  // at each key of the clip

    struct Worst
    {
        float amount = 0, seconds = 0;
    };
    std::map<std::string, Worst, std::less<>> m_Worst;
};

std::vector<PoseKey> ClipMaker::ResolveKeys(const PoseLibrary& library)
{
    std::vector<PoseKey> keys;
    for (const KeyPlan& key : m_Plan.keys)
    {
        std::string                   problem;
        const std::optional<BodyPose> pose = ResolvePose(key.pose, library, problem);
        if (!pose)
            m_Made.problems.push_back(problem);
        else if (!keys.empty() && key.at <= keys.back().at)
            m_Made.problems.push_back(fmt::format("The key at {} s comes after a later one. Put the keys in order.", key.at));
        else
            keys.push_back({ key.at, *pose, key.stops, key.flows });
    }
    if (m_Plan.keys.empty() && m_Plan.runsOnSpot > 0)  // for code that moves the player
    {
        keys                      = { { 0, GetStandingPose() } };
        keys.front().pose.running = 1;
    }
    if (keys.empty() && m_Made.problems.empty())
        m_Made.problems.push_back("A clip needs keys, or a speed at which it runs.");
    return keys;
}

// Keys stand at even intervals, and one of them at the very moment of the contact.
void ClipMaker::ChooseMoments(const std::vector<PoseKey>& keys)
{
    const bool isOnTheSpot = keys.size() == 1 && m_Plan.runsOnSpot > 0;
    Clip&      clip        = m_Made.clip;
    clip.isLooping         = m_Plan.isLooping || isOnTheSpot;
    clip.seconds           = isOnTheSpot          ? Gait::GetStrideLength(m_Plan.runsOnSpot) / m_Plan.runsOnSpot
                             : m_Plan.seconds > 0 ? m_Plan.seconds
                                                  : keys.back().at;

    const float wanted     = m_Plan.contact.with == ContactKind::Bat ? SecondsPerBattingKey : SecondsPerKey;
    const bool  hasContact = m_Plan.contact.with != ContactKind::None && m_Plan.contact.at > wanted;
    const float whole      = hasContact ? m_Plan.contact.at : clip.seconds;
    clip.secondsPerKey     = whole / std::max(1.0f, std::round(whole / wanted));
    clip.seconds           = clip.secondsPerKey * std::max(1.0f, std::round(clip.seconds / clip.secondsPerKey));
}

void ClipMaker::AddBreath(BodyPose& pose, float seconds) const
{
    if (m_Plan.breathes <= 0)
        return;
    constexpr float SecondsOfBreath = 3.6f;
    const float     breaths =
        std::max(1.0f, std::round(m_Made.clip.seconds / SecondsOfBreath));  // whole ones, or a loop would jerk
    const float phase = 2 * Pi * breaths * seconds / m_Made.clip.seconds;
    const float in = std::sin(phase) * m_Plan.breathes, weight = std::sin(phase / 2 * 2 + 1.1f) * m_Plan.breathes;

    pose.chest.x -= 1.3f * in;
    pose.spine.x += 0.5f * in;
    pose.neck.x += 0.6f * in;
    pose.hips += Vector3(0.006f * weight, 0.003f * in, 0);
    pose.hipsTurn.z += 0.5f * weight;
    pose.spine.z -= 0.5f * weight;
    for (ArmPose& arm : pose.arms)
        arm.hand.y += 0.006f * in;
    pose.bat.handle.y += 0.005f * in;
}

// Steps get longer with the speed, so they are added up along the way.
void ClipMaker::FindPoses(const PoseCurve& curve, std::size_t count)
{
    constexpr float Slowest = 1.2f;  // who is slower than a stroll takes short steps

    const float                    secondsPerKey = m_Made.clip.secondsPerKey;
    std::vector<Footsteps::Moment> moments;
    std::vector<Vector3>           waysOnSpot;  // that the match will move him: his feet must know
    Vector3                        onSpot  = Zero;
    float                          strides = 0;
    for (std::size_t step = 0; step < count; ++step)
    {
        const float seconds = secondsPerKey * static_cast<float>(step);
        const float before = std::max(0.0f, seconds - secondsPerKey / 2), after = before + secondsPerKey;
        const float moved = glm::distance(curve.GetAt(after).place, curve.GetAt(before).place) / secondsPerKey;
        BodyPose    pose  = curve.GetAt(seconds);
        const float spot  = m_Plan.runsOnSpot * pose.running * (1 - Clamp01(moved));
        const float speed = std::max({ Slowest, moved, spot });
        AddBreath(pose, seconds);
        pose.place += onSpot;
        moments.push_back({ pose, strides, speed });
        waysOnSpot.push_back(onSpot);
        strides += speed * secondsPerKey / Gait::GetStrideLength(speed);
        onSpot += FromEulerDegrees({ 0, pose.facing + m_Plan.towards, 0 }) * Forward * (spot * secondsPerKey);
    }
    const auto  anchor = std::min(count - 1, static_cast<std::size_t>(std::lround(m_Plan.stride.at / secondsPerKey)));
    const float shift  = m_Plan.stride.part - moments[anchor].strides;
    for (Footsteps::Moment& moment : moments)
        moment.strides += shift;

    const Footsteps footsteps(moments);
    for (std::size_t step = 0; step < count; ++step)
        m_Poses.push_back(GetIsRunning(moments[step].pose) ? Run(moments[step], footsteps, step) : moments[step].pose);
    for (std::size_t step = 0; step < count; ++step)
    {
        BodyPose& pose = m_Poses[step];
        pose.place -= waysOnSpot[step];
        KeepApart(pose);
        if (m_Plan.isMirrored)
            pose = Mirror(pose);
    }
}

// Between two good poses a shoe or a bat may dip into the ground, and a bat into a leg.
void ClipMaker::KeepApart(BodyPose& pose)
{
    constexpr int Rounds = 3;
    for (int round = 0; round < Rounds; ++round)
    {
        const SolvedPose solved = Solve(pose);
        for (const Side side : { Side::Right, Side::Left })
            pose.legs[static_cast<std::size_t>(side)].foot.y += std::max(0.0f, -GetSoleHeight(solved, side));
        if (pose.bat.isHeld > 0.5f)
            pose.bat.handle += GetWayOutOfLegs(solved) + Up * std::max(0.0f, GetBatInGround(solved));
    }
}

BodyPose ClipMaker::Run(const Footsteps::Moment& moment, const Footsteps& footsteps, std::size_t step)
{
    const BodyPose& posed   = moment.pose;
    BodyPose        running = Gait::GetPose(moment.strides, moment.metresPerSecond);
    const float     bounce  = running.hips.y - Gait::GetPose(0, moment.metresPerSecond).hips.y;
    const float     yaw     = footsteps.GetYawOfLegs(step);
    // Who runs sideways turns his hips there, and his shoulders not.
    running.hipsTurn.y += yaw * 0.7f;
    running.spine.y -= yaw * 0.3f;
    running.chest.y -= yaw * 0.3f;
    running.place    = posed.place;
    running.facing   = posed.facing;
    running.gaze     = posed.gaze;
    running.isGazing = posed.isGazing;
    running.bat      = posed.bat;

    const float part = SmoothStep(0, 1, posed.running);
    BodyPose    pose = Blend(posed, running, part * (1 - posed.posing));
    pose.hips.y += bounce * part * posed.posing;
    pose.legs = footsteps.GetLegs(step);
    LowerHipsIntoReach(pose);

    // Hands that are posed go with the body if it runs away from under them.
    const SolvedPose solved = Solve(pose);
    for (std::size_t side = 0; side < pose.arms.size(); ++side)
        if (solved.handMisses[side] > 0.01f)
            pose.arms[side].hand += pose.hips - posed.hips;
    return pose;
}

void ClipMaker::PrepareTracks()
{
    for (const RestingBone& bone : Skeleton::GetBones())
        m_Made.clip.tracks.push_back({ .path = bone.path });
    m_Made.clip.tracks.push_back({ .path = Skeleton::GetBatPath(m_Plan.isMirrored ? Side::Left : Side::Right) });
}

void ClipMaker::AddKey(const BodyPose& pose, const SolvedPose& solved)
{
    const auto indexOf = [](Bone bone) { return static_cast<std::size_t>(bone); };
    for (std::size_t bone = indexOf(Bone::Root); bone < BoneCount; ++bone)
    {
        const std::size_t parent = indexOf(Skeleton::GetBones()[bone].parent);
        m_Made.clip.tracks[bone].rotations.push_back(glm::normalize(glm::inverse(solved.turns[parent]) * solved.turns[bone]));
    }
    // Joints keep their distance; only the hips and the whole player change their place.
    m_Made.clip.tracks[indexOf(Bone::Root)].positions.push_back(solved.places[indexOf(Bone::Root)]);
    m_Made.clip.tracks[indexOf(Bone::MainRoot)].positions.push_back(pose.place);
    m_Made.clip.tracks[indexOf(Bone::MainRoot)].rotations.push_back(FromEulerDegrees({ 0, pose.facing, 0 }));
    m_Made.clip.tracks.back().positions.push_back(solved.batPlace);
    m_Made.clip.tracks.back().rotations.push_back(solved.batTurn);
}

void ClipMaker::Report(std::string_view what, float amount, float allowed, float seconds)
{
    if (amount <= allowed)
        return;
    Worst& worst = m_Worst[std::string(what)];
    if (amount > worst.amount)
        worst = { amount, seconds };
}

void ClipMaker::Check(const BodyPose& pose, const SolvedPose& solved, float seconds)
{
    // On its way from one pose to another a hand may fall behind.
    constexpr float HandAllowed = 0.06f, FreeHandAllowed = 0.25f, FootAllowed = 0.05f, SinkAllowed = 0.025f,
                    FloatAllowed = 0.03f, BodyAllowed = 0.03f;
    const auto isBusy = [&](Side side) {
        const ContactKind other = (side == Side::Right) != m_Plan.isMirrored ? ContactKind::LeftHand : ContactKind::RightHand;
        const bool        isMeeting = std::abs(seconds - m_Plan.contact.at) < m_Made.clip.secondsPerKey / 2;
        return pose.bat.isHeld > 0.5f ||
               (isMeeting && m_Plan.contact.with != other && m_Plan.contact.with != ContactKind::None);
    };
    for (const BodyPart& part : BodyParts)
    {
        const Vector3 place = solved.places[static_cast<std::size_t>(part.bone)];
        Report(std::string(part.name) + " sinks into the ground", part.radius - place.y, BodyAllowed, seconds);
    }
    for (const Side side : { Side::Right, Side::Left })
    {
        const auto        index = static_cast<std::size_t>(side);
        const std::string name  = (side == Side::Right) != m_Plan.isMirrored ? "right" : "left";  // as it was written
        const float       sole  = GetSoleHeight(solved, side);
        Report(name + " hand misses its place", solved.handMisses[index], isBusy(side) ? HandAllowed : FreeHandAllowed,
               seconds);
        Report(name + " foot misses its place", solved.footMisses[index], FootAllowed, seconds);
        Report(name + " shoe sinks into the ground", -sole, SinkAllowed, seconds);
        if (pose.legs[index].foot.y < AnkleHeight + 0.01f)
            Report(name + " shoe floats above the ground", sole, FloatAllowed, seconds);
    }
    if (pose.bat.isHeld > 0.5f)
    {
        constexpr float InGroundAllowed = 0.02f, InLegsAllowed = 0.03f;
        Report("bat is in the ground", GetBatInGround(solved), InGroundAllowed, seconds);
        Report("bat goes through a leg", glm::length(GetWayOutOfLegs(solved)), InLegsAllowed, seconds);
    }
}

// What the clip promises to the match.
void ClipMaker::Measure()
{
    ClipFacts& facts = m_Made.facts;
    facts.seconds    = m_Made.clip.seconds;
    facts.moved      = m_Made.clip.tracks.front().positions.back() - m_Made.clip.tracks.front().positions.front();
    facts.with       = m_Plan.contact.with;
    if (facts.with == ContactKind::None)
        return;

    const auto       step   = static_cast<std::size_t>(std::lround(m_Plan.contact.at / m_Made.clip.secondsPerKey));
    const BodyPose&  pose   = m_Poses[std::min(step, m_Poses.size() - 1)];
    const SolvedPose solved = Solve(pose);
    const auto       palm   = [&](Side side) { return GetBallInHand(solved, side); };
    const std::map<ContactKind, Vector3> places{
        { ContactKind::RightHand, palm(Side::Right) },
        { ContactKind::LeftHand, palm(Side::Left) },
        { ContactKind::BothHands, (palm(Side::Right) + palm(Side::Left)) / 2.0f },
        { ContactKind::Bat, solved.batPlace + solved.batTurn * Vector3(0, -SweetSpot, 0) },
    };
    facts.contactSeconds = m_Plan.contact.at;
    facts.contactPlace   = FromPlayer(pose, places.at(facts.with));
}

// Nobody times a ball to a hundredth of a second: the bat stays in its way for a while.
void ClipMaker::CheckSwing(const PoseCurve& curve)
{
    constexpr float MostSeconds = 0.04f, Step = 0.01f;
    if (m_Plan.contact.with != ContactKind::Bat)
        return;
    const BodyPose atContact = curve.GetAt(m_Plan.contact.at);
    const Vector3  ball      = atContact.bat.handle + atContact.bat.toToe * SweetSpot;
    for (float early = -MostSeconds; early <= MostSeconds + Step / 2; early += Step)
    {
        BodyPose pose = curve.GetAt(m_Plan.contact.at + early);
        KeepApart(pose);
        if (!GetIsBatInTheWay(Solve(pose), ball, Right))
            return m_Made.problems.push_back(
                fmt::format("The bat is out of the ball's way {:.2f} s {} the contact. Let it come more from behind the ball.",
                            std::abs(early), early < 0 ? "before" : "after"));
    }
}

void ClipMaker::AddEvents()
{
    for (const EventPlan& event : m_Plan.events)
    {
        MessageArgument argument;
        if (event.number)
            argument = *event.number;
        else if (event.text)
            argument = *event.text;
        m_Made.clip.events.push_back({ event.at, event.method, std::move(argument) });
    }
    std::stable_sort(m_Made.clip.events.begin(), m_Made.clip.events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.seconds < b.seconds; });
}

MadeClip ClipMaker::Make(PoseLibrary library)
{
    library.insert(m_Plan.poses.begin(), m_Plan.poses.end());
    std::vector<PoseKey> keys = ResolveKeys(library);
    if (!m_Made.problems.empty())
        return std::move(m_Made);
    return Make(std::move(keys));
}

MadeClip ClipMaker::Make(std::vector<PoseKey> keys)
{
    ChooseMoments(keys);
    Clip& clip = m_Made.clip;
    if (m_Plan.isLooping && keys.size() > 1 && keys.back().at < clip.seconds)
        keys.push_back({ clip.seconds, keys.front().pose, keys.front().stops, keys.front().flows });
    const PoseCurve curve(std::move(keys), m_Plan.isLooping);

    FindPoses(curve, static_cast<std::size_t>(std::lround(clip.seconds / clip.secondsPerKey)) + 1);
    PrepareTracks();
    for (std::size_t step = 0; step < m_Poses.size(); ++step)
    {
        const SolvedPose solved = Solve(m_Poses[step]);
        AddKey(m_Poses[step], solved);
        Check(m_Poses[step], solved, clip.secondsPerKey * static_cast<float>(step));
    }
    for (const auto& [what, worst] : m_Worst)
        m_Made.problems.push_back(
            fmt::format("The {} by {:.2f} m at {:.2f} s. Move it, or the hips.", what, worst.amount, worst.seconds));
    Measure();
    CheckSwing(curve);
    AddEvents();
    return std::move(m_Made);
}
}

MadeClip MakeClip(const ClipPlan& plan, const PoseLibrary& library)
{
    return ClipMaker(plan).Make(library);
}

MadeClip MakeClip(const ClipPlan& plan, const std::vector<PoseKey>& keys)
{
    return ClipMaker(plan).Make(keys);
}
