/*
 * Turns a plan's few keys into a finished clip with evenly spaced keys, facts for the match and a
 * list of problems. The keys become a curve, which is sampled into m_Poses; later steps correct
 * these poses in place, then write them to tracks, measure them and check them. Running poses get
 * their legs from the summed strides and the footsteps. The order in Make matters, because the
 * steps share m_Made and m_Poses. A maker serves one clip, as its result is moved out at the end.
 */
#include "baker/Curves.h"
#include "baker/clips/BatChecks.h"
#include "baker/clips/ClipChecks.h"
#include "baker/clips/Footsteps.h"
#include "baker/clips/Gait.h"
#include "baker/clips/PoseCurve.h"
#include "baker/clips/PoseSolver.h"
#include "match/batting/StrokeReach.h"
#include "match/cast/Expression.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SecondsPerKey = 1.0f / 30, SecondsPerBattingKey = 1.0f / 60;  // a bat's toe moves 30 m/s

class ClipMaker
{
public:
    explicit ClipMaker(const ClipPlan& plan)
        : m_Plan(plan)
    {}

    // The other Make ends here too, once it has found the poses for the plan's keys.
    MadeClip Make(std::vector<PoseKey> keys);
    MadeClip Make(PoseLibrary library);

private:
    std::vector<PoseKey> ResolveKeys(const PoseLibrary& library);
    void                 ChooseMoments(const std::vector<PoseKey>& keys);
    void                 FindPoses(const PoseCurve& curve, std::size_t count);
    void                 FindSteps(const std::vector<Footsteps::Moment>& moments);
    void                 SteerBat();
    void                 CalmJoints();
    static void          KeepApart(BodyPose& pose);
    static BodyPose      Run(const Footsteps::Moment& moment, const Footsteps& footsteps, std::size_t step);
    void                 AddBreath(BodyPose& pose, float seconds) const;
    void                 PrepareTracks();
    void                 AddKey(const BodyPose& pose, Vector3 wayOnSpot);
    void                 AddMood();
    void                 Measure();
    void                 AddEvents();

    const ClipPlan& m_Plan;
    MadeClip        m_Made;

    // At each key of the clip
    std::vector<BodyPose> m_Poses;
    std::vector<Vector3>  m_WaysOnSpot;  // the movement that the match adds at each key; the feet depend on it
};

std::vector<PoseKey> ClipMaker::ResolveKeys(const PoseLibrary& library)
{
    std::vector<PoseKey> keys;
    // Finds the first key that isn't later than the one before it, so two keys at the same time
    // are refused as well. It points to the earlier of the two, so late[1] exists.
    const auto           late = std::ranges::adjacent_find(m_Plan.keys, std::greater_equal(), &KeyPlan::at);
    if (late != m_Plan.keys.end())
    {
        m_Made.problems.push_back(
            fmt::format("The key at {} s comes after the one at {} s. Put the keys in order.", late[1].at, late->at));
        return keys;
    }
    for (const KeyPlan& key : m_Plan.keys)
    {
        std::string                   problem;
        // A missing pose doesn't end the loop, so the author sees the problems of all keys at
        // once.
        const std::optional<BodyPose> pose = ResolvePose(key.pose, library, problem);
        if (!pose)
            m_Made.problems.push_back(problem);
        else
            keys.push_back({ key.at, *pose, key.stops, key.flows });
    }
    if (m_Plan.keys.empty() && m_Plan.runsOnSpot > 0)  // only running, for code that moves the player
    {
        keys                      = { { 0, GetStandingPose() } };
        keys.front().pose.running = 1;
    }
    if (keys.empty() && m_Made.problems.empty())
        m_Made.problems.push_back("A clip needs keys, or a speed at which it runs.");
    return keys;
}

// Keys are evenly spaced, and one is exactly at the contact.
void ClipMaker::ChooseMoments(const std::vector<PoseKey>& keys)
{
    // With a single key there is nothing to move between, so the clip is one stride long and
    // loops. A stride of 3 m at 6 m/s gives 0.5 s.
    const bool isOnTheSpot = keys.size() == 1 && m_Plan.runsOnSpot > 0;
    Clip&      clip        = m_Made.clip;
    clip.isLooping         = m_Plan.isLooping || isOnTheSpot;
    clip.seconds           = isOnTheSpot          ? Gait::GetStrideLength(m_Plan.runsOnSpot) / m_Plan.runsOnSpot
                             : m_Plan.seconds > 0 ? m_Plan.seconds
                                                  : keys.back().at;

    const float wanted     = m_Plan.contact.with == ContactKind::Bat ? SecondsPerBattingKey : SecondsPerKey;
    // A contact within the first key's length can't set the spacing; the clip's length does it
    // then.
    const bool  hasContact = m_Plan.contact.with != ContactKind::None && m_Plan.contact.at > wanted;
    const float whole      = hasContact ? m_Plan.contact.at : clip.seconds;
    // Stretches the spacing so that whole keys fit. A bat's contact at 1.01 s is 60.6 keys away,
    // so 61 keys of 0.01656 s lead to it.
    clip.secondsPerKey     = whole / std::max(1.0f, std::round(whole / wanted));
    // The end must fall on a key too, so the length changes a little: 2 s become 121 of those
    // keys, or 2.003 s. Later steps must use this length and not the plan's.
    clip.seconds           = clip.secondsPerKey * std::max(1.0f, std::round(clip.seconds / clip.secondsPerKey));
}

void ClipMaker::AddBreath(BodyPose& pose, float seconds) const
{
    if (m_Plan.breathes <= 0)
        return;
    constexpr float SecondsOfBreath = 3.6f;

    // A whole number, so that a loop doesn't jerk.
    const float breaths = std::max(1.0f, std::round(m_Made.clip.seconds / SecondsOfBreath));
    // A clip of 10 s gets three breaths, as 10 / 3.6 is 2.8. The phase then ends on a full circle,
    // where it began.
    const float phase   = 2 * Pi * breaths * seconds / m_Made.clip.seconds;
    // The weight shifts a little ahead of the breath, so the two don't peak together.
    const float in = std::sin(phase) * m_Plan.breathes, weight = std::sin(phase + 1.1f) * m_Plan.breathes;

    pose.chest.x -= 1.3f * in;
    pose.spine.x += 0.5f * in;
    pose.neck.x += 0.6f * in;
    pose.hips += Vector3(0.006f * weight, 0.003f * in, 0);
    pose.hipsTurn.z += 0.5f * weight;
    // Takes back the roll of the hips, so that the upper body stays upright while the weight
    // shifts.
    pose.spine.z -= 0.5f * weight;
    // Hands and bat have places of their own and wouldn't rise with the chest by themselves.
    for (ArmPose& arm : pose.arms)
        arm.hand.y += 0.006f * in;
    pose.bat.handle.y += 0.005f * in;
}

// Steps get longer with the speed, so they are summed up along the way.
void ClipMaker::FindPoses(const PoseCurve& curve, std::size_t count)
{
    constexpr float Slowest = 1.2f;  // slower players take shorter steps

    const float                    secondsPerKey = m_Made.clip.secondsPerKey;
    std::vector<Footsteps::Moment> moments;
    Vector3                        onSpot  = Zero;
    float                          strides = 0;
    for (std::size_t step = 0; step < count; ++step)
    {
        const float seconds = secondsPerKey * static_cast<float>(step);
        // The speed is measured over one key's length around the moment. At the start there is
        // nothing before, so the span begins at 0.
        const float before = std::max(0.0f, seconds - secondsPerKey / 2), after = before + secondsPerKey;
        const float moved = glm::distance(curve.GetAt(after).place, curve.GetAt(before).place) / secondsPerKey;
        BodyPose    pose  = curve.GetAt(seconds);
        // Running on the spot fades out as the curve itself moves him, and ends at 1 m/s. With a
        // planned 5 m/s and 0.4 m/s on the curve, 3 m/s are left.
        const float spot  = m_Plan.runsOnSpot * pose.running * (1 - Clamp01(moved));
        const float speed = std::max({ Slowest, moved, spot });
        AddBreath(pose, seconds);
        // The feet are planned as if he really covered the ground. AddKey subtracts the same way
        // again, because the match adds it.
        pose.place += onSpot;
        moments.push_back({ pose, strides, speed });
        m_WaysOnSpot.push_back(onSpot);
        // Comes after the moment is stored, so each key holds what was summed up before it, and
        // the first holds zero.
        strides += speed * secondsPerKey / Gait::GetStrideLength(speed);
        onSpot += FromEulerDegrees({ 0, pose.facing + m_Plan.towards, 0 }) * Forward * (spot * secondsPerKey);
    }
    const auto  anchor = std::min(count - 1, static_cast<std::size_t>(std::lround(m_Plan.stride.at / secondsPerKey)));
    // One shift for all keys puts the wanted part of a stride at the anchor and keeps the steps'
    // lengths. If 2.3 strides are summed up there and 0.5 is wanted, all move by -1.8.
    const float shift  = m_Plan.stride.part - moments[anchor].strides;
    for (Footsteps::Moment& moment : moments)
        moment.strides += shift;
    // Needs the shifted strides, or the sounds of the steps would come at other times than the
    // feet land.
    FindSteps(moments);

    const Footsteps footsteps(moments);
    for (std::size_t step = 0; step < count; ++step)
        m_Poses.push_back(GetIsRunning(moments[step].pose) ? Run(moments[step], footsteps, step) : moments[step].pose);
}

// A foot lands at each half stride.
void ClipMaker::FindSteps(const std::vector<Footsteps::Moment>& moments)
{
    constexpr float Rounding   = 1e-3f;
    // From 0.98 to 1.03 strides the count goes from 1 to 2, so a foot lands. The small extra lets
    // 0.9995 count as a whole stride.
    const auto      countSteps = [](const Footsteps::Moment& moment) { return std::floor(2 * (moment.strides + Rounding)); };
    for (std::size_t step = 1; step < moments.size(); ++step)
        if (GetIsRunning(moments[step - 1].pose) && countSteps(moments[step]) > countSteps(moments[step - 1]))
            m_Made.facts.steps.push_back(m_Made.clip.secondsPerKey * static_cast<float>(step));
}

// Smooths values with their neighbours. The two ends stay, because other clips continue from there.
void Blur(std::vector<Vector3>& values, int rounds)
{
    for (int round = 0; round < rounds; ++round)
    {
        // A copy, so that a value isn't mixed with a neighbour that this round has already
        // smoothed.
        const std::vector<Vector3> sharp = values;
        // 0, 4, 0 becomes 0, 2, 0. Lists with fewer than three values stay as they are.
        for (std::size_t i = 1; i + 1 < values.size(); ++i)
            values[i] = (sharp[i - 1] + 2.0f * sharp[i] + sharp[i + 1]) / 4.0f;
    }
}

// The bat avoids the batsman's body, except at the contact, where it must meet the ball.
void ClipMaker::SteerBat()
{
    // Blurring spreads a correction and weakens its peak, so one round wouldn't get the bat out.
    constexpr int   Rounds = 6;
    constexpr float Nearby = 0.06f;  // seconds

    for (int round = 0; round < Rounds; ++round)
    {
        std::vector<Vector3> ways;
        // Poses without a bat add zero, so that the list has one entry for each pose.
        for (const BodyPose& pose : m_Poses)
            ways.push_back(pose.bat.isHeld > 0.5f ? GetWayOutOfBody(Solve(pose)) : Zero);
        Blur(ways, 3);
        for (std::size_t step = 0; step < m_Poses.size(); ++step)
        {
            const float fromContact = std::abs(m_Made.clip.secondsPerKey * static_cast<float>(step) - m_Plan.contact.at);
            // Nothing at the contact, the plain way at 0.03 s from it, and twice the way from 0.06
            // s on. Doubling makes up for some of what the blur takes away.
            m_Poses[step].bat.handle += ways[step] * (2 * SmoothStep(0, Nearby, fromContact));
        }
    }
}

// Smooths the directions of elbows and knees.
void ClipMaker::CalmJoints()
{
    constexpr int Rounds = 2;
    for (std::size_t side = 0; side < 2; ++side)
    {
        std::vector<Vector3> elbows, knees;
        for (const BodyPose& pose : m_Poses)
        {
            // Both lists are complete before a pose changes, so all directions come from the same
            // state. Hands and feet keep their targets; just the way the limbs bend between them
            // changes.
            const SolvedPose solved = Solve(pose);
            elbows.push_back(solved.elbows[side]);
            knees.push_back(solved.knees[side]);
        }
        Blur(elbows, Rounds);
        Blur(knees, Rounds);
        for (std::size_t step = 0; step < m_Poses.size(); ++step)
        {
            m_Poses[step].arms[side].elbow = elbows[step];
            m_Poses[step].legs[side].knee  = knees[step];
        }
    }
}

// Between two correct poses, a shoe or the bat may get into the ground, and the bat into the batsman. This moves them out.
void ClipMaker::KeepApart(BodyPose& pose)
{
    // Moving the feet or the bat changes the whole body's solution, so one correction can undo a
    // part of another.
    constexpr int Rounds = 3;
    for (int round = 0; round < Rounds; ++round)
    {
        const SolvedPose solved = Solve(pose);
        // Shoes are lifted out of the ground but not pulled down to it.
        for (const Side side : { Side::Right, Side::Left })
            pose.legs[static_cast<std::size_t>(side)].foot.y += std::max(0.0f, -GetSoleHeight(solved, side));
        // The last part takes the bat back to where the arms can still hold it, as the first two
        // may push it too far.
        if (pose.bat.isHeld > 0.5f)
            pose.bat.handle += GetWayOutOfBody(solved) + Up * std::max(0.0f, GetBatInGround(solved)) - GetMissingReach(pose);
    }
}

BodyPose ClipMaker::Run(const Footsteps::Moment& moment, const Footsteps& footsteps, std::size_t step)
{
    const BodyPose& posed   = moment.pose;
    BodyPose        running = Gait::GetPose(moment.strides, moment.metresPerSecond);
    // How much higher the hips are now than at the start of a stride, at the same speed.
    const float     bounce  = running.hips.y - Gait::GetPose(0, moment.metresPerSecond).hips.y;
    const float     yaw     = footsteps.GetYawOfLegs(step);
    // When a player runs sideways, his hips turn in that direction, but not his shoulders.
    running.hipsTurn.y += yaw * 0.7f;
    running.spine.y -= yaw * 0.3f;
    running.chest.y -= yaw * 0.3f;
    // These come from the pose, so that blending with the gait doesn't pull them towards the
    // gait's own values.
    running.place    = posed.place;
    running.facing   = posed.facing;
    running.gaze     = posed.gaze;
    running.isGazing = posed.isGazing;
    running.bat      = posed.bat;
    running.mood     = posed.mood;

    const float part = SmoothStep(0, 1, posed.running);
    // `posing` protects the posed body from the gait. At 1 the body stays as posed, and the next
    // line adds the bounce, so that he doesn't glide; at 0 the gait brings the bounce itself.
    BodyPose    pose = Blend(posed, running, part * (1 - posed.posing));
    pose.hips.y += bounce * part * posed.posing;
    // An arm can swing even if the rest of the body is posed. The whole pose is blended, but just
    // this arm is taken from it.
    for (std::size_t side = 0; side < pose.arms.size(); ++side)
        if (const float swings = posed.arms[side].swings; swings > 0)
            pose.arms[side] = Blend(pose, running, part * swings).arms[side];
    // At the end of a run, the legs change to the posed ones. Footsteps decides about standing feet until then.
    BodyPose stepping = pose;
    stepping.legs     = footsteps.GetLegs(step);
    const float runs  = SmoothStep(0, 0.5f, posed.running);
    for (std::size_t side = 0; side < pose.legs.size(); ++side)
    {
        // A foot that is posed clearly above the ground, as in a kick or a dive, takes over from
        // the footsteps while the run fades out. From `running` 0.5 on, the footsteps decide
        // alone.
        const float isInAir  = SmoothStep(0.16f, 0.3f, posed.legs[side].foot.y);
        pose.legs[side]      = Blend(stepping, posed, isInAir * (1 - runs)).legs[side];
        pose.legs[side].knee = glm::mix(posed.legs[side].knee, stepping.legs[side].knee, runs);
    }
    // The legs have just changed, so the hips may now be too high for them. It must come before
    // the hands are checked, since they hang on the hips.
    LowerHipsIntoReach(pose);

    // Posed hands that can't reach their place move with the body.
    const SolvedPose solved = Solve(pose);
    for (std::size_t side = 0; side < pose.arms.size(); ++side)
        if (solved.handMisses[side] > 0.01f)
            pose.arms[side].hand += pose.hips - posed.hips;
    return pose;
}

void ClipMaker::PrepareTracks()
{
    // One track for each bone, in the skeleton's order, so a bone's number finds its track. The
    // bat comes last, and AddKey reaches it with back(); no other track may be added before the
    // keys are written.
    for (const RestingBone& bone : Skeleton::GetBones())
        m_Made.clip.tracks.push_back({ .path = bone.path });
    m_Made.clip.tracks.push_back({ .path = Skeleton::GetBatPath(m_Plan.isMirrored ? Side::Left : Side::Right) });
}

void ClipMaker::AddKey(const BodyPose& pose, Vector3 wayOnSpot)
{
    const SolvedPose solved  = Solve(pose);
    const auto       indexOf = [](Bone bone) { return static_cast<std::size_t>(bone); };
    for (std::size_t bone = indexOf(Bone::Root); bone < BoneCount; ++bone)
    {
        // Solved turns are relative to the player, but a track needs the turn relative to the
        // bone's parent. The inverse takes out the parent's.
        const std::size_t parent = indexOf(Skeleton::GetBones()[bone].parent);
        m_Made.clip.tracks[bone].rotations.push_back(glm::normalize(glm::inverse(solved.turns[parent]) * solved.turns[bone]));
    }
    // Only the hips and the whole player change their position; all other bones just turn.
    m_Made.clip.tracks[indexOf(Bone::Root)].positions.push_back(solved.places[indexOf(Bone::Root)]);
    // The match moves the player by this way itself; leaving it in would move him twice.
    m_Made.clip.tracks[indexOf(Bone::MainRoot)].positions.push_back(pose.place - wayOnSpot);
    m_Made.clip.tracks[indexOf(Bone::MainRoot)].rotations.push_back(FromEulerDegrees({ 0, pose.facing, 0 }));
    m_Made.clip.tracks.back().positions.push_back(solved.batPlace);
    m_Made.clip.tracks.back().rotations.push_back(solved.batTurn);
}

void ClipMaker::AddMood()
{
    ClipTrack track{ .path = std::string(MoodObject) };
    for (const BodyPose& pose : m_Poses)
        track.positions.push_back(glm::clamp(pose.mood, 0.0f, 1.0f));
    // A mood that is calm throughout gets no track.
    if (std::ranges::any_of(track.positions, [](Vector3 mood) { return GetExpression(mood) != Expression::Calm; }))
        m_Made.clip.tracks.push_back(std::move(track));
}

// Measures the clip's facts for the match.
void ClipMaker::Measure()
{
    ClipFacts& facts = m_Made.facts;
    facts.seconds    = m_Made.clip.seconds;
    // Without the way on the spot, which AddKey has taken out.
    facts.moved      = m_Made.clip.tracks.front().positions.back() - m_Made.clip.tracks.front().positions.front();
    facts.with       = m_Plan.contact.with;
    if (facts.with == ContactKind::None)
        return;

    // The contact falls on a key, so rounding just removes small errors of the division. A contact
    // after the clip's end is measured at the last key.
    const auto       step   = static_cast<std::size_t>(std::lround(m_Plan.contact.at / m_Made.clip.secondsPerKey));
    const BodyPose&  pose   = m_Poses[std::min(step, m_Poses.size() - 1)];
    const SolvedPose solved = Solve(pose);
    const auto       palm   = [&](Side side) { return GetBallInHand(solved, side); };
    const std::map<ContactKind, Vector3> places{
        { ContactKind::RightHand, palm(Side::Right) },
        { ContactKind::LeftHand, palm(Side::Left) },
        { ContactKind::BothHands, (palm(Side::Right) + palm(Side::Left)) / 2.0f },
        { ContactKind::Bat, solved.batPlace + StrokeReach::GetSweetSpot(solved.batPlace, solved.batTurn * -Up) },
    };
    facts.contactSeconds = m_Plan.contact.at;
    // The places are relative to the player, so his place and direction at that key are added.
    // at() throws for a kind of contact that isn't in the map.
    facts.contactPlace   = FromPlayer(pose, places.at(facts.with));
}

void ClipMaker::AddEvents()
{
    for (const EventPlan& event : m_Plan.events)
    {
        MessageArgument argument;
        // If an event has both a number and a text, the number wins.
        if (event.number)
            argument = *event.number;
        else if (event.text)
            argument = *event.text;
        m_Made.clip.events.push_back({ event.at, event.method, std::move(argument) });
    }
    // Stable, so that events at the same time stay in the plan's order.
    std::stable_sort(m_Made.clip.events.begin(), m_Made.clip.events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.seconds < b.seconds; });
}

MadeClip ClipMaker::Make(PoseLibrary library)
{
    // insert() leaves existing names alone, so a pose from the library wins over one of the same
    // name in the clip.
    library.insert(m_Plan.poses.begin(), m_Plan.poses.end());
    std::vector<PoseKey> keys = ResolveKeys(library);
    if (!m_Made.problems.empty())
        return std::move(m_Made);
    return Make(std::move(keys));
}

MadeClip ClipMaker::Make(std::vector<PoseKey> keys)
{
    // Needs at least one key, as the last one may give the length. The steps below read the length
    // and spacing that it sets.
    ChooseMoments(keys);
    Clip& clip = m_Made.clip;
    // Leads a loop back to its first pose at the end. If the last key is already there, the plan
    // has closed the loop itself.
    if (m_Plan.isLooping && keys.size() > 1 && keys.back().at < clip.seconds)
        keys.push_back({ clip.seconds, keys.front().pose, keys.front().stops, keys.front().flows });
    const PoseCurve curve(std::move(keys), m_Plan.isLooping);

    // Both ends have a key, so 1 s with 30 keys per second gives 31.
    FindPoses(curve, static_cast<std::size_t>(std::lround(clip.seconds / clip.secondsPerKey)) + 1);
    SteerBat();
    std::ranges::for_each(m_Poses, &KeepApart);
    // Comes after the bat and the feet are in their final places, because they decide how elbows
    // and knees bend.
    CalmJoints();
    if (m_Plan.isMirrored)
    {
        // All steps before this work on the unmirrored player. The ways are mirrored along with
        // the poses, or AddKey would subtract them towards the wrong side.
        std::ranges::transform(m_Poses, m_Poses.begin(), &Mirror);
        std::ranges::transform(m_WaysOnSpot, m_WaysOnSpot.begin(), &MirrorX);
    }

    PrepareTracks();
    for (std::size_t step = 0; step < m_Poses.size(); ++step)
        AddKey(m_Poses[step], m_WaysOnSpot[step]);
    // Adds a track behind the bat's, so the keys must be complete by now.
    AddMood();
    Measure();
    AddEvents();
    // Needs the contact's place from Measure. The list is still empty here, because problems with
    // the keys have already ended the other Make.
    m_Made.problems = CheckClip(m_Plan, m_Made, m_Poses);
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
