/*
 * Measures how far the finished poses of a clip break a set of limits, and turns the results into
 * texts for the clip's author. Checker::Check solves each pose once and stores the result, since
 * the checks of feet and joints compare neighbouring keys. Most checks go through Report, which
 * keeps the largest amount for each text. CheckSwing instead adds its problem directly, after the
 * others.
 */
#include "baker/clips/ClipChecks.h"

#include "baker/clips/BatChecks.h"
#include "baker/clips/Gait.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace
{
// Parts that must stay above the ground during a dive.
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

class Checker
{
public:
    Checker(const ClipPlan& plan, const std::vector<BodyPose>& poses, float secondsPerKey)
        : m_Plan(plan)
        , m_Poses(poses)
        , m_SecondsPerKey(secondsPerKey)
    {}

    std::vector<std::string> Check(Vector3 ball);

private:
    void CheckPose(const BodyPose& pose, const SolvedPose& solved, float seconds);
    void CheckFeet();
    void CheckJoints();
    void CheckSwing(Vector3 ball);
    void Report(std::string_view what, float amount, float allowed, float seconds);

    float       GetSeconds(std::size_t step) const { return m_SecondsPerKey * static_cast<float>(step); }
    // The side as in the clip's text
    std::string GetName(Side side) const { return (side == Side::Right) != m_Plan.isMirrored ? "right" : "left"; }

    struct Worst
    {
        float amount = 0, seconds = 0;
    };

    // The plan and the poses are references, so both must outlive the checker.
    const ClipPlan&              m_Plan;
    const std::vector<BodyPose>& m_Poses;
    const float                  m_SecondsPerKey;
    // Filled by Check, one for each pose; CheckFeet and CheckJoints need it complete.
    std::vector<SolvedPose>      m_Solved;
    // The text is the key, so the same mistake at many moments gives one message.
    std::map<std::string, Worst> m_Worst;
    std::vector<std::string>     m_Problems;
};

void Checker::Report(std::string_view what, float amount, float allowed, float seconds)
{
    if (amount <= allowed)
        return;
    Worst& worst = m_Worst[std::string(what)];
    if (amount > worst.amount)
        worst = { amount, seconds };
}

void Checker::CheckPose(const BodyPose& pose, const SolvedPose& solved, float seconds)
{
    // Between two poses a hand may be a little late.
    constexpr float HandAllowed = 0.06f, FreeHandAllowed = 0.25f, FootAllowed = 0.05f, SinkAllowed = 0.025f,
                    FloatAllowed = 0.03f, BodyAllowed = 0.03f;
    const auto isBusy = [&](Side side) {
        // The contact that leaves this hand free. The plan names hands as before mirroring, so a
        // mirrored clip swaps them. A contact with both hands differs from either, so both hands
        // count as busy.
        const ContactKind other = (side == Side::Right) != m_Plan.isMirrored ? ContactKind::LeftHand : ContactKind::RightHand;
        // Half a key to either side, so this holds at the key of the contact and not at its
        // neighbours.
        const bool        isMeeting = std::abs(seconds - m_Plan.contact.at) < m_SecondsPerKey / 2;
        return pose.bat.isHeld > 0.5f ||
               (isMeeting && m_Plan.contact.with != other && m_Plan.contact.with != ContactKind::None);
    };
    for (const BodyPart& part : BodyParts)
    {
        const Vector3 place = solved.places[static_cast<std::size_t>(part.bone)];
        // The amount is how deep the part's surface lies in the ground. A knee of radius 0.055 m
        // whose middle is 0.02 m high is 0.035 m deep, which is more than allowed.
        Report(std::string(part.name) + " sinks into the ground", part.radius - place.y, BodyAllowed, seconds);
    }
    for (const Side side : { Side::Right, Side::Left })
    {
        const auto        index = static_cast<std::size_t>(side);
        const std::string name  = GetName(side);
        const float       sole  = GetSoleHeight(solved, side);
        Report(name + " hand misses its place", solved.handMisses[index], isBusy(side) ? HandAllowed : FreeHandAllowed,
               seconds);
        Report(name + " foot misses its place", solved.footMisses[index], FootAllowed, seconds);
        Report(name + " shoe sinks into the ground", -sole, SinkAllowed, seconds);
        // Just a foot whose target is at standing height has to touch the ground; a lifted one may
        // be anywhere above it.
        if (pose.legs[index].foot.y < Gait::AnkleHeight + 0.01f)
            Report(name + " shoe floats above the ground", sole, FloatAllowed, seconds);
    }
    if (pose.bat.isHeld > 0.5f)
    {
        constexpr float InGroundAllowed = 0.02f, InBodyAllowed = 0.03f;
        Report("bat is in the ground", GetBatInGround(solved), InGroundAllowed, seconds);
        Report("bat goes through him", glm::length(GetWayOutOfBody(solved)), InBodyAllowed, seconds);
    }
}

// A shoe on the ground may turn on its heel or toes, but one of them must stay in place. Diving players may slide.
void Checker::CheckFeet()
{
    constexpr float OnGround = 0.008f, Diving = 0.4f, SlideAllowed = 0.1f;
    for (const Side side : { Side::Right, Side::Left })
    {
        const auto stands = [&](std::size_t step) {
            return GetSoleHeight(m_Solved[step], side) < OnGround && m_Poses[step].hips.y > Diving;
        };
        const auto getWay = [&](Bone bone, std::size_t step) {
            // Places in a solved pose are relative to the player. His own movement must be added,
            // or a shoe that stands still would seem to slide while he runs.
            const auto    place = [&](std::size_t at) { return FromPlayer(m_Poses[at], m_Solved[at].GetPlace(bone, side)); };
            const Vector3 way   = place(step) - place(step - 1);
            return glm::length(Vector2(way.x, way.z));
        };
        float slid = 0;
        for (std::size_t step = 1; step < m_Poses.size(); ++step)
        {
            const bool isOnGround = stands(step - 1) && stands(step);
            // The smaller way counts, so turning on the heel or the toes costs nothing. The sum
            // goes on while the shoe stays down and starts again when it lifts: four keys with
            // 0.03 m each give 0.12 m, which is reported.
            slid = isOnGround ? slid + std::min(getWay(Bone::RightFoot, step), getWay(Bone::RightToe, step)) : 0;
            Report(GetName(side) + " shoe slides", slid, SlideAllowed, GetSeconds(step));
        }
    }
}

// An elbow or knee that jumps moves much further between two keys than between the neighbouring ones.
void Checker::CheckJoints()
{
    constexpr float JumpAllowed = 0.2f;
    for (const BodyPart& part : BodyParts)
    {
        // These places stay relative to the player, so running fast isn't taken for a jump.
        const auto getWay = [&](std::size_t step) {
            const auto bone = static_cast<std::size_t>(part.bone);
            return glm::distance(m_Solved[step].places[bone], m_Solved[step - 1].places[bone]);
        };
        // A step needs two keys before it and one after it, so clips with fewer than four keys
        // pass unchecked. Ways of 0.05, 0.30 and 0.06 m give 0.30 - 0.06 = 0.24, a jump; three
        // ways of 0.30 m give 0.
        for (std::size_t step = 2; step + 1 < m_Poses.size(); ++step)
            Report(std::string(part.name) + " jumps", getWay(step) - std::max(getWay(step - 1), getWay(step + 1)), JumpAllowed,
                   GetSeconds(step));
    }
}

// The bat must be in the ball's way for a while, because players don't time the ball exactly.
void Checker::CheckSwing(Vector3 ball)
{
    constexpr float MostSeconds = 0.04f, Step = 0.01f;
    if (m_Plan.contact.with != ContactKind::Bat)
        return;
    // Half a step more at the end, because the added fractions may come out slightly above the
    // last moment. This makes nine moments from -0.04 to 0.04 s.
    for (float early = -MostSeconds; early <= MostSeconds + Step / 2; early += Step)
    {
        const float    keys = (m_Plan.contact.at + early) / m_SecondsPerKey;
        // The bat is tested between keys too. With 60 keys per second and a contact at 1 s, 0.01 s
        // later is 60.6, a blend of keys 60 and 61. The limit leaves a next key to blend with,
        // which takes at least two poses.
        const auto     key  = std::min(static_cast<std::size_t>(keys), m_Poses.size() - 2);
        const BodyPose pose = Blend(m_Poses[key], m_Poses[key + 1], keys - static_cast<float>(key));
        // The first moment that fails ends the check, so a swing gets one message at most.
        if (!GetIsBatInTheWay(Solve(pose), ball, Right))
            return m_Problems.push_back(
                fmt::format("The bat is out of the ball's way {:.2f} s {} the contact. Let it come more from behind the ball.",
                            std::abs(early), early < 0 ? "before" : "after"));
    }
}

std::vector<std::string> Checker::Check(Vector3 ball)
{
    // The new solved pose is stored and passed on in one go. CheckPose doesn't keep the reference,
    // so the vector may grow afterwards.
    for (std::size_t step = 0; step < m_Poses.size(); ++step)
        CheckPose(m_Poses[step], m_Solved.emplace_back(Solve(m_Poses[step])), GetSeconds(step));
    CheckFeet();
    CheckJoints();
    // A map is sorted by its keys, so the messages come in the order of their texts and not of
    // their times.
    for (const auto& [what, worst] : m_Worst)
        m_Problems.push_back(
            fmt::format("The {} by {:.2f} m at {:.2f} s. Move it, or the hips.", what, worst.amount, worst.seconds));
    CheckSwing(ball);
    // This empties the checker's list, so a checker is good for one call.
    return std::move(m_Problems);
}
}

std::vector<std::string> CheckClip(const ClipPlan& plan, const MadeClip& made, const std::vector<BodyPose>& poses)
{
    return Checker(plan, poses, made.clip.secondsPerKey).Check(made.facts.contactPlace);
}
