#include "baker/clips/Stroke.h"

#include "baker/clips/BatChecks.h"
#include "baker/clips/PoseSolver.h"
#include "match/batting/BattingGrid.h"
#include "match/batting/StrokeReach.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr const char* ContactKey = "Contact";

Vector3 Level(Vector3 vector)
{
    return Vector3(vector.x, 0, vector.z);
}

// The angle in degrees, seen from above, from one direction to the other.
float GetTurn(Vector3 from, Vector3 to)
{
    const float degrees = (std::atan2(to.x, to.z) - std::atan2(from.x, from.z)) * DegreesPerRadian;
    return std::remainder(degrees, 360.0f);
}

Quaternion TurnAround(float degrees)
{
    return FromEulerDegrees({ 0, degrees, 0 });
}

Quaternion GetShortestTurn(Vector3 from, Vector3 to)
{
    const Vector3 axis = glm::cross(from, to);
    const float   sine = glm::length(axis);
    return sine > 1e-4f ? glm::angleAxis(std::atan2(sine, glm::dot(from, to)), axis / sine) : NoRotation;
}

constexpr int ReachRounds = 6;

void BringBodyToBat(BodyPose& pose)
{
    for (int round = 0; round < ReachRounds; ++round)
    {
        pose.hips += GetMissingReach(pose);
        LowerHipsIntoReach(pose);
    }
}

void KeepBatInReach(BodyPose& pose)
{
    for (int round = 0; round < ReachRounds; ++round)
        pose.bat.handle -= GetMissingReach(pose) * 1.1f;
}

// Moves the bat into the hands' reach, and away from his own body.
void KeepClear(BodyPose& pose)
{
    constexpr float Room = 1.5f;  // more than necessary, for the way to the next pose
    for (int round = 0; round < ReachRounds; ++round)
        pose.bat.handle += GetWayOutOfBody(Solve(pose)) * Room;
    KeepBatInReach(pose);
}

// An elbow's direction was posed for one ball, and may be wrong for another. This replaces it with the natural direction,
// outwards and down.
void LetElbowsHang(BodyPose& pose)
{
    const SolvedPose solved = Solve(pose);
    const Quaternion chest  = solved.turns[static_cast<std::size_t>(Bone::Chest)];
    pose.arms[0].elbow      = glm::normalize(pose.arms[0].elbow) * 0.6f + chest * Vector3(0.7f, -0.7f, 0);
    pose.arms[1].elbow      = glm::normalize(pose.arms[1].elbow) + chest * Vector3(-0.7f, -0.3f, 0);
}

// The stroke with the keys of all strokes that it begins as.
struct WholeStroke
{
    struct Key
    {
        float    at = 0, follows = 1;
        bool     stops = false;
        BodyPose pose;
    };
    StruckBall                 ball;
    float                      frontFoot = 0.8f, backFoot = 0.25f, swing = 0.6f;
    std::map<std::string, Key> keys;
};

class StrokeReader
{
public:
    StrokeReader(const StrokeLibrary& strokes, const PoseLibrary& poses, std::string& problem)
        : m_Strokes(strokes)
        , m_Poses(poses)
        , m_Problem(problem)
    {}

    bool Read(const StrokePlan& plan, WholeStroke& stroke, std::size_t depth = 0)
    {
        if (!plan.from.empty())
        {
            const auto base = m_Strokes.find(plan.from);
            if (base == m_Strokes.end() || depth > m_Strokes.size())
            {
                m_Problem = base == m_Strokes.end()
                                ? "There is no stroke \"" + plan.from + "\". Add it to content/Strokes, or correct the name."
                                : "The stroke \"" + plan.from + "\" begins as itself. Let one of them begin elsewhere.";
                return false;
            }
            if (!Read(base->second, stroke, depth + 1))
                return false;
        }
        const auto take = [](auto& value, const auto& change) { value = change.value_or(value); };
        if (plan.contact)
            stroke.ball.contact = ToPlaceOfContact(*plan.contact);
        take(stroke.ball.to, plan.to);
        take(stroke.ball.degreesUp, plan.degreesUp);
        take(stroke.ball.speed, plan.speed);
        take(stroke.frontFoot, plan.frontFoot);
        take(stroke.backFoot, plan.backFoot);
        take(stroke.swing, plan.swing);
        for (const auto& [name, change] : plan.keys)
        {
            const bool        isNew = !stroke.keys.contains(name);
            WholeStroke::Key& key   = stroke.keys[name];
            take(key.at, change.at);
            take(key.follows, change.follows);
            take(key.stops, change.stops);
            const std::optional<BodyPose> pose =
                ResolvePose(change.pose, m_Poses, m_Problem, isNew ? GetStandingPose() : key.pose);
            if (!pose)
                return false;
            key.pose = *pose;
        }
        return true;
    }

private:
    const StrokeLibrary& m_Strokes;
    const PoseLibrary&   m_Poses;
    std::string&         m_Problem;
};

// The changes at the contact for another ball. The poses around it get a part of them.
struct Adjustment
{
    Vector3                hips = Zero, lean = Zero;
    std::array<Vector3, 2> feet{};
    float                  turn    = 0;           // of the body, degrees
    Quaternion             batLean = NoRotation;  // see KeepHandsLow
};

class Adapter
{
public:
    Adapter(const WholeStroke& stroke, const StruckBall& ball)
        : m_Stroke(stroke)
        , m_Ball(ball)
    {}

    std::vector<PoseKey> Adapt();

private:
    static BatPose PlaceBat(BatPose bat, const StruckBall& ball, float turn);

    void     Adjust(BodyPose& pose, float share) const;
    void     MeetBall();
    BodyPose FollowThrough(const WholeStroke::Key& key) const;
    void     Look(BodyPose& pose, float seconds) const;
    void     AddSwing(std::vector<PoseKey>& keys) const;
    void     AddWayBack(std::vector<PoseKey>& keys) const;

    const WholeStroke& m_Stroke;
    const StruckBall&  m_Ball;
    BodyPose           m_Contact;
    Adjustment         m_Adjustment;
};

// Batsmen don't raise their hands above their eyes to play a ball at chest height; they tilt the bat instead.
Vector3 KeepHandsLow(Vector3 toToe, const StruckBall& ball)
{
    constexpr float BallAtWaist = 0.77f, HandsAtWaistBall = 1.30f, RiseOfHands = 0.45f, ToBall = 0.52f;
    const float     highest = HandsAtWaistBall + RiseOfHands * std::max(0.0f, ball.contact.y - BallAtWaist);
    const float     down    = std::max(toToe.y, (ball.contact.y - highest) / ToBall);
    if (down <= toToe.y)
        return toToe;
    const Vector3 face  = Level(ball.GetFace());
    const Vector3 toOff = glm::normalize(glm::cross(face, Up) * (glm::cross(face, Up).z < 0 ? -1.0f : 1.0f));
    return toOff * std::sqrt(1 - down * down) + Up * down;
}

// Places the bat so that its middle hits the ball, and its face sends the ball in the right direction.
BatPose Adapter::PlaceBat(BatPose bat, const StruckBall& ball, float turn)
{
    const Vector3 face  = ball.GetFace();
    const Vector3 toToe = KeepHandsLow(glm::normalize(TurnAround(turn) * bat.toToe), ball);
    bat.face            = face;
    bat.toToe           = glm::normalize(toToe - face * glm::dot(toToe, face));
    // The point of contact and the height of the hands depend on each other, so this repeats until they match.
    bat.handle = ball.contact;
    for (int round = 0; round < 2 * ReachRounds; ++round)
        bat.handle = glm::mix(bat.handle, ball.contact - StrokeReach::GetSweetSpot(bat.handle, bat.toToe), 0.7f);
    return bat;
}

void Adapter::Adjust(BodyPose& pose, float share) const
{
    pose.hips += m_Adjustment.hips * share;
    pose.hipsTurn.y += m_Adjustment.turn * 0.5f * share;
    pose.chest.y += m_Adjustment.turn * 0.5f * share;
    pose.spine += m_Adjustment.lean * share;
    for (std::size_t side = 0; side < pose.legs.size(); ++side)
        pose.legs[side].foot += m_Adjustment.feet[side] * share;
}

// The body keeps its place relative to the bat: the feet move towards the ball, the hips follow, and leaning does the rest.
void Adapter::MeetBall()
{
    constexpr float BodyTurn = 0.5f, LargestLean = 22, RiseOfHips = 0.55f, BendOfKnees = 0.35f;
    constexpr int   Rounds = 8;

    const BodyPose& posed     = m_Stroke.keys.at(ContactKey).pose;
    const BatPose   posedBat  = PlaceBat(posed.bat, m_Stroke.ball, 0);
    const float     turn      = GetTurn(m_Stroke.ball.GetFace(), m_Ball.GetFace());
    const Vector3   fromHands = GetMiddleOfShoulders(posed) - posedBat.handle;
    m_Contact                 = posed;
    m_Contact.bat             = PlaceBat(posed.bat, m_Ball, turn);
    const Vector3 shoulders   = m_Contact.bat.handle + TurnAround(turn * BodyTurn) * fromHands;
    const Vector3 moved       = shoulders - (posedBat.handle + fromHands);
    m_Adjustment.turn         = turn * BodyTurn;
    m_Adjustment.feet         = { Level(moved) * m_Stroke.backFoot, Level(moved) * m_Stroke.frontFoot };
    m_Adjustment.hips         = (m_Adjustment.feet[0] + m_Adjustment.feet[1]) / 2.0f;
    m_Adjustment.hips.y       = moved.y * (moved.y > 0 ? RiseOfHips : BendOfKnees);
    m_Adjustment.batLean      = GetShortestTurn(TurnAround(turn) * posedBat.toToe, m_Contact.bat.toToe);
    const BodyPose before     = m_Contact;
    for (int round = 0; round < Rounds; ++round)
    {
        m_Contact = before;
        Adjust(m_Contact, 1);
        const Vector3 missing = shoulders - GetMiddleOfShoulders(m_Contact);
        const Vector3 ofTrunk = glm::inverse(TurnAround(m_Contact.hipsTurn.y)) * missing;
        m_Adjustment.lean.x   = std::clamp(m_Adjustment.lean.x + ofTrunk.z * 60, -LargestLean, LargestLean);
        m_Adjustment.lean.z   = std::clamp(m_Adjustment.lean.z - ofTrunk.x * 60, -LargestLean, LargestLean);
        m_Adjustment.hips += Level(missing) * 0.35f;
    }
    m_Contact = before;
    Adjust(m_Contact, 1);
}

// After the contact, the bat follows the ball's direction, and the body turns with it.
BodyPose Adapter::FollowThrough(const WholeStroke::Key& key) const
{
    constexpr float LargestTurn = 50;

    BodyPose pose = key.pose;
    Adjust(pose, key.follows);
    // He reaches the ball with one step, and doesn't move his feet during the swing.
    if (key.at < 0 && key.follows > 0)
        for (std::size_t side = 0; side < pose.legs.size(); ++side)
            pose.legs[side].foot = Level(m_Contact.legs[side].foot) + Up * pose.legs[side].foot.y;
    float turn = 0;
    if (key.at > 0)
        turn = std::clamp(GetTurn(m_Stroke.ball.GetDirection(), m_Ball.GetDirection()) * m_Stroke.swing, -LargestTurn,
                          LargestTurn) *
               key.follows;
    // A tilted bat becomes upright again.
    constexpr float  SecondsToRight = 0.2f;
    const float      leaning        = Clamp01(1 - std::abs(key.at) / SecondsToRight) * key.follows;
    const Quaternion around         = glm::slerp(NoRotation, m_Adjustment.batLean, leaning) * TurnAround(turn);
    pose.bat.handle                 = pose.hips + around * (key.pose.bat.handle - key.pose.hips);
    pose.bat.toToe                  = around * key.pose.bat.toToe;
    pose.bat.face                   = around * key.pose.bat.face;
    for (ArmPose& arm : pose.arms)
        arm.elbow = around * arm.elbow;
    return pose;
}

// He looks at the ball. After the contact, the head stays down for a moment.
void Adapter::Look(BodyPose& pose, float seconds) const
{
    constexpr Vector3 BallInHand(-17, 2, 0.5f), Eyes(0, 1.5f, 0), BeforeBat(-0.7f, 0.1f, 0);
    constexpr float   StaysDown = 0.12f, Distance = 2;  // the same distance in all keys, so that the head turns evenly

    const Vector3 met  = m_Ball.contact + BeforeBat;
    const Vector3 ball = seconds <= 0 ? glm::mix(BallInHand, met, std::pow(Clamp01(1 + seconds / m_Ball.seconds), 0.25f))
                                      : met + m_Ball.GetDirection() * (std::max(0.0f, seconds - StaysDown) * m_Ball.speed / 2);
    pose.isGazing      = 1;
    pose.gaze          = Eyes + glm::normalize(ball - Eyes) * Distance;
}

// Around the contact, the blade moves around the hands in the direction that it faces. So it also hits balls that arrive a
// little early or late.
void Adapter::AddSwing(std::vector<PoseKey>& keys) const
{
    constexpr float HardestSpeed = 30, SecondsAway = 0.05f;
    struct Moment
    {
        float seconds, degreesAtRest, degreesAtHardest, handsMove, handsLag;
    };
    constexpr std::array Moments{ Moment{ -SecondsAway, 14, 46, -0.10f, 0.2f }, Moment{ SecondsAway, 8, 26, 0.08f, 0 } };

    const auto     contact = std::ranges::find(keys, m_Ball.seconds, &PoseKey::at);
    const BodyPose pose = contact->pose, before = std::prev(contact)->pose, after = std::next(contact)->pose;
    const float    secondsBefore = contact->at - std::prev(contact)->at, secondsAfter = std::next(contact)->at - contact->at;
    const float    hardness = Clamp01(m_Ball.speed / HardestSpeed);
    for (const Moment& moment : Moments)
    {
        const bool isBefore = moment.seconds < 0;
        BodyPose   swinging = Blend(pose, isBefore ? before : after, SecondsAway / (isBefore ? secondsBefore : secondsAfter));
        // As much as the legs, the ground and the ball allow
        for (float share = 1; share > 0.1f; share -= 0.15f)
        {
            const float angle  = Lerp(moment.degreesAtRest, moment.degreesAtHardest, hardness) * share * RadiansPerDegree;
            const float ahead  = isBefore ? -std::sin(angle) : std::sin(angle);
            swinging.bat       = pose.bat;
            swinging.bat.toToe = pose.bat.toToe * std::cos(angle) + pose.bat.face * ahead;
            swinging.bat.face  = pose.bat.face * std::cos(angle) - pose.bat.toToe * ahead;
            swinging.bat.handle += Level(pose.bat.face) * (moment.handsMove * hardness * share);
            // For shots across the line, the hands also swing round from the side.
            swinging.bat.handle += Level(pose.bat.toToe) * (moment.handsLag * share);
            KeepBatInReach(swinging);
            const SolvedPose solved = Solve(swinging);
            if (GetBatInGround(solved) < 0 && GetWayOutOfBody(solved) == Zero &&
                GetIsBatInTheWay(solved, m_Ball.contact, Right))
                break;
        }
        keys.push_back({ m_Ball.seconds + moment.seconds, swinging, false });
    }
}

// First he lowers the bat in front of him, wherever it is, and then he moves his feet back.
void Adapter::AddWayBack(std::vector<PoseKey>& keys) const
{
    constexpr Vector3 Hands(0, 0.25f, 0.38f), ToToe(0, -0.55f, 0.83f);  // from his hips

    const PoseKey &held = keys[keys.size() - 2], &rest = keys.back();
    BodyPose       lowered = Blend(held.pose, rest.pose, 0.4f);
    lowered.legs           = held.pose.legs;
    LowerHipsIntoReach(lowered);

    const BatPose&   through = std::next(std::ranges::find(keys, m_Ball.seconds, &PoseKey::at))->pose.bat;
    const Quaternion ahead   = TurnAround(lowered.hipsTurn.y + lowered.chest.y);
    lowered.bat.handle       = lowered.hips + ahead * Hands;
    lowered.bat.toToe        = ahead * ToToe;
    lowered.bat.face         = GetShortestTurn(glm::normalize(through.toToe), lowered.bat.toToe) * through.face;
    KeepClear(lowered);
    keys.insert(keys.end() - 1, { Lerp(held.at, rest.at, 0.55f), lowered });
}

std::vector<PoseKey> Adapter::Adapt()
{
    MeetBall();
    std::vector<PoseKey> keys;
    for (const auto& [name, key] : m_Stroke.keys)
    {
        const float seconds   = key.at < 0 ? key.at * m_Ball.seconds : key.at;
        const bool  isContact = name == ContactKey;
        BodyPose    pose      = isContact ? m_Contact : FollowThrough(key);
        LowerHipsIntoReach(pose);
        if (key.follows > 0)
        {
            Look(pose, seconds);
            LetElbowsHang(pose);
        }
        isContact ? BringBodyToBat(pose) : KeepClear(pose);
        keys.push_back({ m_Ball.seconds + seconds, pose, key.stops });
    }
    std::ranges::sort(keys, {}, &PoseKey::at);
    AddWayBack(keys);
    AddSwing(keys);
    std::ranges::sort(keys, {}, &PoseKey::at);
    return keys;
}
}

Vector3 StruckBall::GetDirection() const
{
    const float angle = to * RadiansPerDegree, up = degreesUp * RadiansPerDegree;
    return Vector3(std::cos(angle) * std::cos(up), std::sin(up), -std::sin(angle) * std::cos(up));
}

// The face's direction: halfway between the ball's old and new direction, like a wall, and closer to the new one for harder
// shots. Shots along the ground are hit downwards.
Vector3 StruckBall::GetFace() const
{
    constexpr float SpeedOfBall = 28, GroundLimit = 15, Glancing = 0.75f;
    const Vector3   away = GetDirection() * std::max(Glancing, speed / SpeedOfBall);
    Vector3         face = away - Right;
    face.y               = degreesUp > GroundLimit ? away.y * 0.75f : -0.16f * glm::length(Level(face));
    return glm::normalize(face);
}

Vector3 ToPlaceOfContact(Vector3 legUpBowler)
{
    return Vector3(-legUpBowler.z, legUpBowler.y, BatsmanLine - legUpBowler.x);
}

std::optional<std::vector<PoseKey>> MakeStroke(const StrokePlan& plan, const StruckBall& ball, const StrokeLibrary& strokes,
                                               const PoseLibrary& poses, std::string& problem)
{
    WholeStroke stroke;
    if (!StrokeReader(strokes, poses, problem).Read(plan, stroke))
        return std::nullopt;
    if (!stroke.keys.contains(ContactKey))
    {
        problem = "The stroke has no key \"Contact\". Add it, or begin as another stroke does.";
        return std::nullopt;
    }
    return Adapter(stroke, ball).Adapt();
}
