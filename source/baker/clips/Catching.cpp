/*
 * Bends, moves and mirrors a fielder's poses until his hands meet a given ball, and makes a clip
 * of them. MakeTake turns a left-handed take into a right-handed one, lets PoseTake find the
 * poses, and mirrors them back. PoseTake solves the key at the contact first, because the other
 * keys take their places from it. Reacher does that solving in rounds: it puts the hands at the
 * ball, measures what the arms lack, and moves the body by a part of it.
 */
#include "baker/clips/Catching.h"

#include "baker/Curves.h"
#include "baker/clips/PoseSolver.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float TakenOnGround   = 0.15f;  // an ankle's height
constexpr float TakenKneeling   = 0.55f;  // hips
constexpr float Squatting       = 0.36f;
constexpr float HighestStanding = 2.02f;  // above this height he jumps

std::vector<Side> GetSides(ContactKind with)
{
    switch (with)
    {
    case ContactKind::RightHand: return { Side::Right };
    case ContactKind::LeftHand: return { Side::Left };
    default: return { Side::Right, Side::Left };
    }
}

// With both hands, this is the middle between the places that the two hands give.
Vector3 GetBallPlace(const SolvedPose& pose, ContactKind with)
{
    Vector3 place = Zero;
    for (const Side side : GetSides(with))
        place += GetBallInHand(pose, side);
    return place / static_cast<float>(GetSides(with).size());
}

// Bends a body towards a ball, step by step.
class Reacher
{
public:
    Reacher(BodyPose& pose, Vector3 ball, ContactKind with)
        : m_Pose(pose)
        , m_Ball(ball)
        , m_Sides(GetSides(with))
        , m_IsInAir(pose.legs[0].foot.y > TakenOnGround && pose.legs[1].foot.y > TakenOnGround)
        , m_LowestHips(std::min(Squatting, pose.hips.y))
    {}

    void Reach()
    {
        // Each round corrects a part of the error, as bending moves the shoulders and with them
        // the error. Jumps wait for the second half, so the first eight rounds stretch the body as
        // far as it goes.
        constexpr int Rounds     = 16;
        const Vector3 hipsBefore = m_Pose.hips;
        if (!m_IsInAir && m_Pose.hips.y > TakenKneeling)
            Crouch();
        for (int round = 0; round < Rounds; ++round)
        {
            // GetMissing measures up to the hands' targets, so they must be set first.
            PlaceHands();
            const Vector3 missing = GetMissing();
            if (m_IsInAir)
                Lift(missing);
            else
                Bend(missing, round >= Rounds / 2 && m_Ball.y > HighestStanding);
        }
        // The last round moved the body after its hands were placed, so they are placed once more.
        PlaceHands();
        if (m_Sides.size() == 1)  // the other arm keeps its pose
            m_Pose.arms[m_Sides.front() == Side::Right ? 1 : 0].hand += (m_Pose.hips - hipsBefore) * 0.9f;
    }

private:
    // Bends the knees first, more for lower balls.
    void Crouch()
    {
        // A running player can't bend his knees as much, so he bends his back instead.
        const float height = std::min(0.945f, Lerp(0.50f + 0.30f * m_Ball.y, 0.70f + 0.15f * m_Ball.y, m_Pose.running));
        // For a ball at 0.5 m, a standing player aims for 0.65 m and a running one for 0.775 m.
        // Hips at 0.95 m go 85% of the way, to 0.695 m if he stands.
        m_Pose.hips.y      = Lerp(m_Pose.hips.y, height, 0.85f);
        // Below 0.9 m the forward lean stays as posed; from 1.5 m on, 15% of it is left.
        m_Pose.hipsTurn.x *= 1 - 0.85f * SmoothStep(0.9f, 1.5f, m_Ball.y);
    }

    // Fingers point down for low balls, up for high ones, and to the side if the ball is there. Palms face the ball.
    void PlaceHands()
    {
        constexpr float ToPalm = 0.085f, PalmDepth = 0.066f, Apart = 0.048f;

        const SolvedPose solved = Solve(m_Pose);
        for (const Side side : m_Sides)
        {
            const Vector3 shoulder = solved.GetPlace(Bone::RightUpperArm, side);
            // 0 if the ball is at least 0.42 m below the shoulder, 1 from 0.08 m below it upwards.
            // For a shoulder at 1.4 m, the hands turn over between 0.98 and 1.32 m.
            const float   up       = SmoothStep(shoulder.y - 0.42f, shoulder.y - 0.08f, m_Ball.y);
            const Vector3 way      = glm::normalize(m_Ball - shoulder + Vector3(0, 0, 0.05f));
            const float   aside    = SmoothStep(0.25f, 0.6f, std::abs(m_Ball.x - m_Pose.hips.x));
            const Vector3 upDown   = glm::mix(Vector3(0, -0.8f, 0.55f), Vector3(0, 1, 0.2f), up);
            const Vector3 fingers  = glm::normalize(glm::mix(upDown, way, aside * 0.75f));
            Vector3       palm     = glm::mix(Vector3(0, 0.42f, 0.9f), Vector3(0, -0.05f, 1), up);
            // Takes away the part of the palm's direction that runs along the fingers, so that the
            // two are at right angles.
            palm                   = glm::normalize(palm - fingers * glm::dot(palm, fingers));
            const float   sign     = side == Side::Right ? 1.0f : -1.0f;
            const Vector3 across   = m_Sides.size() > 1 ? glm::normalize(glm::cross(palm, fingers)) : Zero;
            // The cross product can point to either side, depending on how the hands are turned.
            // This makes it point right, so that the right hand stays on the right and the hands
            // don't cross.
            const float   toRight  = glm::dot(across, Right) < 0 ? -1.0f : 1.0f;

            ArmPose& arm = m_Pose.arms[static_cast<std::size_t>(side)];
            arm.fingers  = fingers;
            arm.palm     = palm;
            // The hand's own place lies behind the ball, by the lengths along the fingers and the
            // palm. With one hand, `across` is zero and nothing moves it aside.
            arm.hand     = m_Ball - fingers * ToPalm - palm * PalmDepth + across * (toRight * sign * Apart);
            if (m_Sides.size() > 1 && !m_IsInAir)
                arm.elbow = Vector3(sign * 0.65f, -0.7f, -0.35f + 0.3f * up);
            arm.curls  = { 12, 16, 16, 18, 20 };
            arm.spread = 6;
        }
    }

    // The way from the reach of a stretched arm to the ball; it points away from the ball if he is too close.
    Vector3 GetMissing() const
    {
        constexpr float Farthest = 0.50f, Nearest = 0.30f;

        const SolvedPose solved  = Solve(m_Pose);
        Vector3          missing = Zero;
        for (const Side side : m_Sides)
        {
            const Vector3 way = m_Pose.arms[static_cast<std::size_t>(side)].hand - solved.GetPlace(Bone::RightUpperArm, side);
            const float   distance = std::max(0.01f, glm::length(way));
            // Nothing is missing between 0.30 and 0.50 m. At 0.62 m the factor is 1 - 0.50 / 0.62
            // = 0.19, which gives 0.12 m towards the ball; at 0.20 m it is -0.5, which gives 0.10
            // m away from it.
            missing += way * (1 - std::clamp(distance, Nearest, Farthest) / distance);
        }
        return missing / static_cast<float>(m_Sides.size());
    }

    void Bend(Vector3 missing, bool mayJump)
    {
        constexpr float MostPitch = 72, MostRoll = 34;

        // Takes out the turn of the hips, so that z means ahead of the trunk and x to its side.
        // Pitch and roll depend on that.
        const Vector3 ofTrunk = FromEulerDegrees({ 0, -m_Pose.hipsTurn.y, 0 }) * missing;
        // If 0.1 m is missing ahead and 0.1 m below, a standing player leans 2.2 + 2.6 = 4.8
        // degrees more, and a running one 2.2 + 7 = 9.2.
        m_Pose.hipsTurn.x =
            std::clamp(m_Pose.hipsTurn.x + ofTrunk.z * 22 - missing.y * Lerp(26, 70, m_Pose.running), -12.0f, MostPitch);
        m_Pose.hipsTurn.z = std::clamp(m_Pose.hipsTurn.z - ofTrunk.x * 24, -MostRoll, MostRoll);
        m_Pose.hips += missing * Vector3(0.45f, missing.y < 0 ? Lerp(0.5f, 0.3f, m_Pose.running) : 0.5f, 0.35f);
        m_Pose.hips.y = std::max(m_Pose.hips.y, m_LowestHips);
        KeepBalance();

        // LowerHipsIntoReach can change this height. In a jump, both feet rise by the difference
        // and the hips go back to it, so the legs keep their length; otherwise the lowered height
        // stays.
        const float wanted = m_Pose.hips.y;
        LowerHipsIntoReach(m_Pose);
        if (mayJump && wanted > m_Pose.hips.y + 0.02f)
            for (LegPose& leg : m_Pose.legs)
            {
                leg.foot.y += wanted - m_Pose.hips.y;
                leg.footTurn.x = 38;
                leg.toes       = 0;
            }
        m_Pose.hips.y = mayJump ? wanted : m_Pose.hips.y;
    }

    // If he leans forwards, his hips move back.
    void KeepBalance()
    {
        constexpr float InFront = 0.17f, Behind = 0.06f;

        const Vector3 shoulders  = GetMiddleOfShoulders(m_Pose);
        const auto [back, front] = std::minmax(m_Pose.legs[0].foot.z, m_Pose.legs[1].foot.z);
        const float weight       = (m_Pose.hips.z + shoulders.z) / 2;
        // The weight may lie from 0.06 m behind the rear foot to 0.17 m ahead of the front one. If
        // it is 0.13 m too far ahead, the hips go back by 0.078 m; if it is too far back, they go
        // forwards.
        m_Pose.hips.z -= (weight - std::clamp(weight, back - Behind, front + InFront)) * 0.6f;
    }

    // In the air no foot has to stay on the ground, so hips and feet move together and the pose
    // keeps its shape.
    void Lift(Vector3 missing)
    {
        m_Pose.hips += missing;
        for (LegPose& leg : m_Pose.legs)
            leg.foot += missing;
    }

    BodyPose&               m_Pose;
    const Vector3           m_Ball;
    const std::vector<Side> m_Sides;
    // Taken from the pose before anything moves it. A jump in a later round lifts the feet, but he
    // still counts as standing.
    const bool              m_IsInAir;
    // A pose that starts lower than a squat keeps its own height as the limit, so bending doesn't
    // push it up.
    const float             m_LowestHips;
};

// He looks at the ball until he has it in his hands.
void Watch(BodyPose& pose, const TakenBall& ball, float part)
{
    const Vector3 from = Vector3(0, 1.5f, 20) + Vector3(ball.place.x * 0.3f, 0, 0);
    // The square root moves the gaze early: after a quarter of the time it is halfway to the ball.
    // The direction is then turned into the player's own frame.
    pose.gaze = FromEulerDegrees({ 0, -pose.facing, 0 }) * (glm::mix(from, ball.place, std::sqrt(Clamp01(part))) - pose.place);
    // The head doesn't follow the ball completely.
    pose.gaze += Vector3(0, 0.2f, 0.45f) * part;
    // Keeps the point he looks at half a metre ahead of his hips, even if the ball is beside or
    // behind him.
    pose.gaze.z   = std::max(pose.gaze.z, pose.hips.z + 0.5f);
    pose.isGazing = 1;
}

// The hands move back with the ball, and close around it.
void Give(BodyPose& pose, float metres, ContactKind with)
{
    if (metres <= 0)
        return;
    const Vector3 way = pose.hips + Vector3(0, 0.35f, 0.3f) - GetBallPlace(Solve(pose), with);
    for (const Side side : GetSides(with))
    {
        ArmPose& arm = pose.arms[static_cast<std::size_t>(side)];
        // `metres` becomes a share of the way to a point in front of the body, at most 70%. With
        // 0.5 m to go, 0.15 m is a share of 0.3. The lower limit of 0.1 avoids dividing by zero.
        arm.hand += way * std::min(0.7f, metres / std::max(0.1f, glm::length(way)));
        arm.curls = { 40, 52, 54, 56, 58 };
    }
    pose.hips.y -= metres * 0.2f;
}

PoseKey MakeKey(const TakeKey& key, const BodyPose& pose, const TakenBall& ball)
{
    // Negative times are shares of the ball's flight, positive ones are seconds after the contact.
    // With a ball at 2 s, -0.5 gives 1 s and 0.12 gives 2.12 s.
    return { ball.seconds * (key.at < 0 ? 1 + key.at : 1) + std::max(0.0f, key.at), pose, key.stops };
}

std::optional<std::vector<PoseKey>> PoseTake(const TakePlan& take, const TakenBall& ball, const PoseLibrary& poses,
                                             std::string& problem)
{
    const auto contact = std::ranges::find(take.keys, 0.0f, &TakeKey::at);
    if (contact == take.keys.end())
    {
        problem = "Nobody takes the ball. Add the key for it, with \"at\": 0.";
        return std::nullopt;
    }
    std::optional<BodyPose> taking = ResolvePose(contact->pose, poses, problem);
    if (!taking)
        return std::nullopt;

    // He first moves there, then stretches.
    const Vector3 away = ball.place - taking->place - GetBallPlace(Solve(*taking), ball.with);
    // Moves him by the chosen shares of the distance that his hands lack; Reacher must bridge the
    // rest. The height is left to Reacher too.
    taking->place += Vector3(away.x * take.travels.x, 0, away.z * take.travels.y);
    Reacher(*taking, FromEulerDegrees({ 0, -taking->facing, 0 }) * (ball.place - taking->place), ball.with).Reach();
    if (!contact->pose.gaze)
        Watch(*taking, ball, 1);

    std::vector<PoseKey> keys;
    for (const TakeKey& key : take.keys)
    {
        // Compares addresses, so the solved pose takes the place of this very key and the order of
        // the keys stays.
        if (&key == &*contact)
        {
            keys.push_back(MakeKey(key, *taking, ball));
            continue;
        }
        // Later poses change the solved one, so what they don't mention stays as it was at the
        // contact. Earlier ones start from the standing pose.
        std::optional<BodyPose> pose = ResolvePose(key.pose, poses, problem, key.at > 0 ? *taking : GetStandingPose());
        if (!pose)
            return std::nullopt;
        if (key.at > 0)
        {
            pose->place = taking->place + key.pose.place.value_or(Zero);
            Give(*pose, key.gives, ball.with);
        }
        else
        {
            // At -1 he is at the start, at -0.5 he has gone half the way, so he arrives with the
            // ball.
            pose->place += taking->place * (1 + key.at);
            if (!key.pose.gaze)
                Watch(*pose, ball, 1 + key.at);
        }
        keys.push_back(MakeKey(key, *pose, ball));
    }
    return keys;
}
}

std::optional<MadeClip> MakeTake(const TakePlan& take, const TakenBall& ball, const PoseLibrary& poses, std::string& problem)
{
    // Takes are written for the right hand.
    const bool isLeft    = ball.with == ContactKind::LeftHand;
    TakenBall  posedBall = ball;
    if (isLeft)
        posedBall = { ball.seconds, MirrorX(ball.place), ContactKind::RightHand };
    std::optional<std::vector<PoseKey>> keys = PoseTake(take, posedBall, poses, problem);
    if (!keys)
        return std::nullopt;
    for (PoseKey& key : *keys)
        if (isLeft)
            key.pose = Mirror(key.pose);

    ClipPlan plan;
    plan.contact = { ball.seconds, ball.with };
    // Mirroring swaps the feet, which land half a stride apart. The extra half lets the right foot
    // land when it should.
    plan.stride  = { ball.seconds + take.stride.at, take.stride.part + (isLeft ? 0.5f : 0.0f) };
    return MakeClip(plan, *keys);
}
