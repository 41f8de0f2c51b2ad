/*
 * Computes the places and turns of the bones from a BodyPose. Solver works from the trunk
 * outwards: gaze and jaw refine the head, the bat is placed, and arms and legs are bent towards
 * their targets as limbs of two bones. Hands that hold the bat follow it, whereas a carried bat
 * follows the hand, so it is placed last. The results collect in one SolvedPose, which also tells
 * how far hands and feet miss their targets. The free functions run a Solver for one pose, or use
 * the same geometry to adjust a pose or measure a solved one.
 */
#include "baker/clips/PoseSolver.h"

#include <algorithm>
#include <cmath>

namespace
{
// SolveArm blends the posed curls towards this as the hand takes hold of the bat.
constexpr float GripCurl = 78;  // degrees, of fingers around a handle

std::size_t IndexOf(Bone bone)
{
    return static_cast<std::size_t>(bone);
}

Vector3 RestOf(Bone bone)
{
    return Skeleton::Get(bone).place;
}

Vector3 Flatten(Vector3 vector, Vector3 normal)
{
    // This is only right for a normal of length 1.
    return vector - normal * glm::dot(vector, normal);
}

Vector3 NormalizeOr(Vector3 vector, Vector3 otherwise)
{
    return glm::length(vector) > 1e-4f ? glm::normalize(vector) : otherwise;
}

// The rotation that turns one pair of directions into another. The second direction of a pair only decides the rotation around
// the first.
Quaternion TurnBetween(Vector3 fromAlong, Vector3 fromSide, Vector3 toAlong, Vector3 toSide)
{
    // Builds three perpendicular axes. The two directions must not be parallel, or nothing would
    // be left of the second one to normalize.
    const auto frame = [](Vector3 along, Vector3 side) {
        const Vector3 a = glm::normalize(along), b = glm::normalize(Flatten(side, a));
        return glm::mat3(a, b, glm::cross(a, b));
    };
    // The transposed frame is the inverse one, so this first undoes the old directions and then
    // applies the new ones.
    return glm::normalize(glm::quat_cast(frame(toAlong, toSide) * glm::transpose(frame(fromAlong, fromSide))));
}

// A solved limb: its middle joint, the end it really reaches, the axis it bends around, and the
// direction in which the middle joint sticks out.
struct Bend
{
    Vector3 middle, end;
    Vector3 hinge, outward;
};

// Turns a knee aside that would be below the ground. `middle` is the point that it turns around, `outward` the direction from
// there to the joint.
Vector3 TurnOffGround(Vector3 middle, Vector3 way, Vector3 outward, float distance)
{
    // The least height of the joint in metres. Elbows pass through here too, as BendTwoBones
    // serves both arms and legs.
    constexpr float Thickness = 0.055f;

    const Vector3 up     = Flatten(Up, way);
    const float   height = glm::length(up);  // the highest place of the joint, for each metre of distance
    // Nothing to do if the joint is high enough. If the limb is nearly vertical or nearly
    // straight, turning it would hardly raise the joint.
    if (middle.y + outward.y * distance >= Thickness || height < 0.1f || distance < 0.01f)
        return outward;
    // With the middle at 0.03, a distance of 0.2 and a level limb, 0.125 is enough: 0.03 + 0.2 *
    // 0.125 = 0.055. If even straight up is too low, the limit of 1 gives the highest place there
    // is.
    const float   upwards = std::clamp((Thickness - middle.y) / (distance * height), -1.0f, 1.0f);
    // The level part of the old direction keeps the joint on its side. If it pointed straight
    // down, either side would do, and the cross product picks one.
    const Vector3 aside   = NormalizeOr(Flatten(outward, up / height), glm::cross(way, up / height));
    return up / height * upwards + aside * std::sqrt(1 - upwards * upwards);
}

// Computes a limb of two bones from a joint to a target. The joint between them points to `pole`.
Bend BendTwoBones(Vector3 from, Vector3 to, float first, float second, Vector3 pole)
{
    constexpr float AlmostStretched = 0.998f;  // completely stretched limbs jump when they bend

    const Vector3 way = NormalizeOr(to - from, -Up);
    // The bones can't reach farther than their sum or closer than their difference. For targets
    // outside these limits, the end stays on the line to the target but misses it.
    const float   distance =
        std::clamp(glm::distance(from, to), std::abs(first - second) + 0.01f, (first + second) * AlmostStretched);
    // The law of cosines: bones of 0.4 and 0.3 with a distance of 0.5 put the joint 0.32 along the
    // way and 0.24 beside it.
    const float   alongWay  = (first * first - second * second + distance * distance) / (2 * distance);
    const float   offTheWay = std::sqrt(std::max(0.0f, first * first - alongWay * alongWay));
    // A pole along the limb gives no direction, so Forward decides then, and Right if the limb
    // points forward as well.
    const Vector3 outward   = TurnOffGround(
        from + way * alongWay, way, NormalizeOr(Flatten(pole, way), NormalizeOr(glm::cross(way, Forward), Right)), offTheWay);
    return { from + way * alongWay + outward * offTheWay, from + way * distance, glm::cross(way, -outward), outward };
}

constexpr float OnlyHand   = 0.10f;                       // from the end of the handle
constexpr float ToKnuckles = 0.080f, PalmDepth = 0.026f;  // from the wrist to the middle of the grip

class Solver
{
public:
    // Keeps only a reference, so the pose must live as long as the solver.
    explicit Solver(const BodyPose& pose)
        : m_Pose(pose)
    {}

    SolvedPose Solve();
    Vector3    FindShoulder(Side side);

private:
    Side GetLowerHand() const { return m_Pose.bat.GetLowerHand(); }

    Vector3&    Place(Bone bone) { return m_Solved.places[IndexOf(bone)]; }
    Quaternion& Turn(Bone bone) { return m_Solved.turns[IndexOf(bone)]; }

    // Places a bone relative to its parent, which must be solved already.
    void Hang(Bone bone, Quaternion turn = NoRotation)
    {
        const Bone parent = Skeleton::Get(bone).parent;
        // Turns are counted from the resting skeleton: without a turn of its own, a bone keeps its
        // resting position relative to its parent.
        Place(bone)       = Place(parent) + Turn(parent) * (RestOf(bone) - RestOf(parent));
        Turn(bone)        = Turn(parent) * turn;
    }

    void SolveTrunk();
    void SolveGaze();
    void OpenJaw();
    void SolveBat();
    void CarryBat();
    void SolveArm(Side side);
    void LiftShoulder(Side side, Vector3 target);
    void RoundShoulder(Side side);
    void TurnHand(Side side, Quaternion gripping, float holding);
    void TwistForeArm(Side side);
    void CurlFingers(Side side, const std::array<float, 5>& curls, float spread);
    void SolveLeg(Side side);

    const BodyPose& m_Pose;
    SolvedPose      m_Solved;
    Vector3         m_ToToe = -Up;
};

// At rest, the right arm points half down to the right; the left arm mirrors it.
struct RestingArm
{
    explicit RestingArm(Side side)
        : sign(side == Side::Right ? 1.0f : -1.0f)
        , along(side == Side::Right ? Skeleton::GetArmDirection() : MirrorX(Skeleton::GetArmDirection()))
        , palm(side == Side::Right ? -Skeleton::GetBackOfHand() : MirrorX(-Skeleton::GetBackOfHand()))
    {}
    float   sign;
    Vector3 along, palm;
    // The same for both arms, because mirroring changes only x.
    Vector3 thumb = Forward;
};

void Solver::SolveTrunk()
{
    Place(Bone::MainRoot) = Zero;
    Turn(Bone::MainRoot)  = NoRotation;
    // The hips are placed directly; the rest of the trunk hangs on them, each parent before its
    // child.
    Place(Bone::Root)     = m_Pose.hips;
    Turn(Bone::Root)      = FromEulerDegrees(m_Pose.hipsTurn);
    Hang(Bone::Spine, FromEulerDegrees(m_Pose.spine));
    Hang(Bone::Chest, FromEulerDegrees(m_Pose.chest));
    Hang(Bone::Neck, FromEulerDegrees(m_Pose.neck));
    Hang(Bone::Head, FromEulerDegrees(m_Pose.head));
}

void Solver::SolveGaze()
{
    constexpr float   NeckShare = 0.45f, MostYaw = 78, MostPitch = 50, MostRoll = 25, Levelled = 0.75f;
    constexpr Vector3 EyesFromHead(0, 0.09f, 0.08f);
    if (m_Pose.isGazing <= 0)
        return;

    const Quaternion chest  = Turn(Bone::Chest);
    // Seen from the chest, and from where the eyes are in the posed head, so SolveTrunk must have
    // placed neck and head before.
    const Vector3    toGaze = glm::inverse(chest) * (m_Pose.gaze - Place(Bone::Head) - Turn(Bone::Head) * EyesFromHead);
    const float      yaw    = std::clamp(std::atan2(toGaze.x, toGaze.z) * DegreesPerRadian, -MostYaw, MostYaw);
    // Negative, because a positive pitch turns the face down.
    const float      pitch =
        std::clamp(-std::atan2(toGaze.y, glm::length(Vector2(toGaze.x, toGaze.z))) * DegreesPerRadian, -MostPitch, MostPitch);

    const Vector3 wanted = Vector3(pitch, yaw, 0);
    // Neck and head share the wanted turn and keep 15% of their posed one. A gaze 60 degrees to
    // the side adds 27 to the neck and 33 to the head.
    const auto    mix    = [&](Vector3 posed, float share) {
        return glm::mix(posed, posed * 0.15f + wanted * share, m_Pose.isGazing);
    };
    // Replaces what SolveTrunk has set. The neck comes first, as the head hangs on it.
    Hang(Bone::Neck, FromEulerDegrees(mix(m_Pose.neck, NeckShare)));
    Hang(Bone::Head, FromEulerDegrees(mix(m_Pose.head, 1 - NeckShare)));

    // A player who looks at a ball keeps his eyes level, even if he leans.
    const float roll = std::asin(std::clamp((Turn(Bone::Head) * Right).y, -1.0f, 1.0f)) * DegreesPerRadian;
    // Takes back three quarters of the roll, at most 25 degrees: of 20 degrees, 15 are undone; of
    // 40, only 25.
    Turn(Bone::Head) *= FromEulerDegrees({ 0, 0, -std::clamp(roll * Levelled, -MostRoll, MostRoll) * m_Pose.isGazing });
}

void Solver::OpenJaw()
{
    constexpr float ShoutDegrees = 11, LaughDegrees = 3;
    // The wider opening counts, not the sum, so mixed moods don't open the mouth too far.
    Hang(Bone::Jaw,
         FromEulerDegrees({ std::max(ShoutDegrees * Clamp01(m_Pose.mood.z), LaughDegrees * Clamp01(m_Pose.mood.x)), 0, 0 }));
}

void Solver::SolveBat()
{
    // SolveArm needs this direction and the turn of the bat, so both are set before the arms.
    m_ToToe           = NormalizeOr(m_Pose.bat.toToe, -Up);
    m_Solved.batPlace = m_Pose.bat.handle;
    m_Solved.batTurn  = GetBatTurn(m_Pose.bat);
}

// The bat continues the direction of the thumb, but the wrist keeps it pointing forward and down.
void Solver::CarryBat()
{
    constexpr Vector3 Steady(0, -0.72f, 0.7f);
    constexpr float   Steadiness = 0.7f;
    const float       carrying   = Clamp01(m_Pose.bat.isCarried);
    if (carrying <= 0)
        return;

    const RestingArm rest(GetLowerHand());
    const Bone       bone  = Skeleton::OnSide(Bone::RightHand, GetLowerHand());
    // The directions of the hand as solved, so this must run after SolveArm.
    const Vector3    along = Turn(bone) * rest.along, palm = Turn(bone) * rest.palm, thumb = Turn(bone) * rest.thumb;
    const BatPose    bat{ .toToe = glm::normalize(glm::mix(thumb, Steady, Steadiness)), .face = palm };
    const Vector3    grip = Place(bone) + along * ToKnuckles + palm * PalmDepth;
    // The handle ends 0.10 metres behind the grip. While he begins to carry the bat, it moves
    // gradually from its posed place to the hand.
    m_Solved.batPlace     = glm::mix(m_Solved.batPlace, grip - bat.toToe * OnlyHand, carrying);
    m_Solved.batTurn      = glm::slerp(m_Solved.batTurn, GetBatTurn(bat), carrying);
}

// Shoulders rise with raised arms, and move forward with arms that reach forward.
void Solver::LiftShoulder(Side side, Vector3 target)
{
    const Bone  clavicle = Skeleton::OnSide(Bone::RightClavicle, side);
    const Bone  upperArm = Skeleton::OnSide(Bone::RightUpperArm, side);
    const float sign     = RestingArm(side).sign;
    Hang(clavicle);

    // Where the shoulder would be without any lift; the direction to the target is measured from
    // there.
    const Vector3 shoulder = Place(clavicle) + Turn(Bone::Chest) * (RestOf(upperArm) - RestOf(clavicle));
    const Vector3 way      = NormalizeOr(glm::inverse(Turn(Bone::Chest)) * (target - shoulder), -Up);
    // Starts when the arm is a little below level. An arm straight up gives 1.25 * 26 = 32.5
    // degrees, a hanging one 0.
    const float   lift     = std::max(0.0f, way.y + 0.25f) * 26;
    // Reaching forward adds up to 14 degrees, reaching across the chest up to 16. Arms that reach
    // back pull the shoulder back by 4.2 at most.
    const float   forward  = std::clamp(way.z, -0.3f, 1.0f) * 14 + std::max(0.0f, -way.x * sign) * 16;
    Turn(clavicle)         = Turn(Bone::Chest) * FromEulerDegrees({ 0, -forward * sign, lift * sign });
}

void Solver::SolveArm(Side side)
{
    constexpr float UpperHand = 0.055f, LowerHand = 0.150f;  // from the end of the handle

    const ArmPose&   arm = m_Pose.arms[static_cast<std::size_t>(side)];
    const RestingArm rest(side);
    const Bone upperArm = Skeleton::OnSide(Bone::RightUpperArm, side), foreArm = Skeleton::OnSide(Bone::RightForeArm, side),
               hand = Skeleton::OnSide(Bone::RightHand, side);

    // The upper hand is nearer to the end of the handle. The lower one slides from 0.150 up to
    // 0.10 as the other hand lets go.
    const bool    isOnTop = side != GetLowerHand();
    const Vector3 grip =
        m_Pose.bat.handle + m_ToToe * (isOnTop ? UpperHand : Lerp(LowerHand, OnlyHand, m_Pose.bat.isHeldByOne));
    const float   holding  = m_Pose.bat.GetHolding(side);
    const Vector3 reachFor = glm::mix(arm.hand, grip, holding);
    // Must come before the upper arm is placed, because it moves the shoulder.
    LiftShoulder(side, reachFor);
    Hang(upperArm);

    Vector3       target   = arm.hand;
    Quaternion    gripping = NoRotation;
    Bend          bend{};
    // Both hands hold the handle from its inside edge. If the forearm is parallel to the bat, this usual grip decides the side.
    const Vector3 usualGrip =
        m_Solved.batTurn * Vector3(GetLowerHand() == Side::Right ? 1 : -1, 0, 0) * (0.45f * Clamp01(m_Pose.bat.isHeld));
    // Grip and wrist depend on each other, so this repeats until they match.
    for (int round = 0; round < (holding > 0 ? 3 : 1); ++round)
    {
        if (holding > 0)
        {
            // The first round guesses an elbow 0.2 metres from the shoulder; later rounds use the
            // one just computed.
            const Vector3 from   = round > 0 ? bend.middle : Place(upperArm) + arm.elbow * 0.2f;
            // The hand lies across the handle, so only the part of the direction that is
            // perpendicular to the bat counts.
            const Vector3 across = NormalizeOr(Flatten(NormalizeOr(grip - from, Forward), m_ToToe) + usualGrip, Forward);
            const Vector3 inward = glm::cross(across, m_ToToe) * (side == Side::Right ? 1.0f : -1.0f);
            // The target is the wrist, not the grip, so the way from the wrist to the middle of
            // the grip is taken off.
            target               = glm::mix(arm.hand, grip - across * ToKnuckles - inward * PalmDepth, holding);
            gripping             = TurnBetween(rest.along, rest.palm, across, inward);
        }
        bend = BendTwoBones(Place(upperArm), target, Skeleton::UpperArmLength, Skeleton::ForeArmLength, arm.elbow);
    }

    // The axis of a resting elbow that points back, built just as BendTwoBones builds its hinge.
    // If they differed, the bones would be twisted around their length.
    const Vector3 restHinge = glm::cross(rest.along, rest.thumb);
    Turn(upperArm)          = TurnBetween(rest.along, restHinge, bend.middle - Place(upperArm), bend.hinge);
    Turn(foreArm)           = TurnBetween(rest.along, restHinge, bend.end - bend.middle, bend.hinge);
    Place(foreArm)          = bend.middle;
    Place(hand)             = bend.end;
    // Zero if the wrist reaches its target; otherwise the distance that is left.
    m_Solved.handMisses[static_cast<std::size_t>(side)] = glm::distance(bend.end, target);

    m_Solved.elbows[static_cast<std::size_t>(side)] = bend.outward;

    RoundShoulder(side);
    // TurnHand measures the wrist against the forearm before TwistForeArm turns that, so these two
    // can't change places.
    TurnHand(side, gripping, holding);
    TwistForeArm(side);
    std::array<float, 5> curls = arm.curls;
    for (float& curl : curls)
        curl = Lerp(curl, GripCurl, holding);
    CurlFingers(side, curls, arm.spread * (1 - holding));
}

// Half of the arm's swing, and less of its twist. They are computed separately, because half of the whole rotation would jump
// when the arm is overhead.
void Solver::RoundShoulder(Side side)
{
    constexpr float SwingShare = 0.5f, TwistShare = 0.35f;

    const Vector3    along = RestingArm(side).along;
    const Quaternion turn =
        glm::inverse(Turn(Skeleton::OnSide(Bone::RightClavicle, side))) * Turn(Skeleton::OnSide(Bone::RightUpperArm, side));
    // The part of the turn around the arm itself, brought into half a circle each way, as a
    // quaternion and its negative would give angles a full circle apart.
    const float      twist = std::remainder(2 * std::atan2(glm::dot(Vector3(turn.x, turn.y, turn.z), along), turn.w), 2 * Pi);
    // Taking the twist off leaves the pure swing.
    const Quaternion swing = turn * glm::angleAxis(-twist, along);
    Hang(Skeleton::OnSide(Bone::RightShoulder, side),
         glm::slerp(NoRotation, swing, SwingShare) * glm::angleAxis(twist * TwistShare, along));
}

void Solver::TurnHand(Side side, Quaternion gripping, float holding)
{
    const Bone       hand = Skeleton::OnSide(Bone::RightHand, side), foreArm = Skeleton::OnSide(Bone::RightForeArm, side);
    const ArmPose&   arm           = m_Pose.arms[static_cast<std::size_t>(side)];
    const bool       hasDirections = glm::length(arm.fingers) > 1e-3f && glm::length(arm.palm) > 1e-3f;
    // Without directions, `wrist` counts: its direction is the axis and its length the angle in
    // radians, relative to the forearm.
    const Quaternion free = hasDirections ? TurnBetween(RestingArm(side).along, RestingArm(side).palm, arm.fingers, arm.palm)
                                          : Turn(foreArm) * glm::angleAxis(glm::length(arm.wrist), NormalizeOr(arm.wrist, Up));
    Turn(hand)            = glm::slerp(free, gripping, holding);

    Quaternion wrist = glm::inverse(Turn(foreArm)) * Turn(hand);
    // Of the two signs for the same turn, this one gives an angle of at most half a circle.
    wrist            = wrist.w < 0 ? -wrist : wrist;
    const Vector3 axis(wrist.x, wrist.y, wrist.z);
    // In the same form as the wrist of an ArmPose, so a solved wrist can be put back into a pose,
    // as PoseCurve does.
    m_Solved.wrists[static_cast<std::size_t>(side)] = NormalizeOr(axis, Up) * (2 * std::atan2(glm::length(axis), wrist.w));
}

// The rotation of the hand is spread along the forearm.
void Solver::TwistForeArm(Side side)
{
    constexpr float NearElbow = 0.12f, NearWrist = 0.55f;

    const Bone foreArm = Skeleton::OnSide(Bone::RightForeArm, side), twist = Skeleton::OnSide(Bone::RightForeTwist, side),
               hand           = Skeleton::OnSide(Bone::RightHand, side);
    const Vector3    along    = RestingArm(side).along;
    const Quaternion relative = glm::inverse(Turn(foreArm)) * Turn(hand);
    const float      angle =
        std::remainder(2 * std::atan2(glm::dot(Vector3(relative.x, relative.y, relative.z), along), relative.w), 2 * Pi);

    // Both shares start from this turn, which the next line overwrites. A hand rolled by 90
    // degrees turns the forearm by 10.8 and the twist bone by 49.5. The wrist stays in place,
    // because the axis runs along the bone.
    const Quaternion untwisted = Turn(foreArm);
    Turn(foreArm)              = untwisted * glm::angleAxis(angle * NearElbow, along);
    Place(twist)               = Place(foreArm) + untwisted * (RestOf(twist) - RestOf(foreArm));
    Turn(twist)                = untwisted * glm::angleAxis(angle * NearWrist, along);
}

void Solver::CurlFingers(Side side, const std::array<float, 5>& curls, float spread)
{
    constexpr float SecondJoint = 1.05f, ThumbAcross = 0.7f, ThumbCurl = 0.3f;

    const RestingArm rest(side);
    const Vector3    curlAxis = glm::cross(rest.along, rest.palm);
    for (std::size_t finger = 0; finger < curls.size(); ++finger)
    {
        // Relies on the order of Bone: two bones for each finger, one finger after the other,
        // beginning with the thumb.
        const Bone  root  = Skeleton::OnSide(static_cast<Bone>(IndexOf(Bone::RightThumb1) + 2 * finger), side);
        const Bone  tip   = Skeleton::OnSide(static_cast<Bone>(IndexOf(Bone::RightThumb1) + 2 * finger + 1), side);
        const float angle = curls[finger] * RadiansPerDegree;
        if (finger == 0)
        {
            // The thumb closes across the palm.
            Hang(root,
                 glm::angleAxis(angle * ThumbAcross * rest.sign, rest.along) * glm::angleAxis(angle * ThumbCurl, curlAxis));
            Hang(tip, glm::angleAxis(angle * ThumbCurl, curlAxis));
            continue;
        }
        // The four fingers get 1.5, 0.5, -0.5 and -1.5, so a spread of 10 degrees moves the outer
        // ones 15 to either side.
        const float fromMiddle = 2.5f - static_cast<float>(finger);
        const float apart      = fromMiddle * spread * RadiansPerDegree * rest.sign;
        // The finger is curled first and then moved sideways around the palm's direction, so the
        // spread doesn't tilt the axis of the curl.
        Hang(root, glm::angleAxis(apart, rest.palm) * glm::angleAxis(angle, curlAxis));
        Hang(tip, glm::angleAxis(angle * SecondJoint, curlAxis));
    }
}

void Solver::SolveLeg(Side side)
{
    const LegPose& leg   = m_Pose.legs[static_cast<std::size_t>(side)];
    const Bone     thigh = Skeleton::OnSide(Bone::RightThigh, side), shin = Skeleton::OnSide(Bone::RightShin, side),
               foot = Skeleton::OnSide(Bone::RightFoot, side), toe = Skeleton::OnSide(Bone::RightToe, side);
    const Vector3 restThigh = RestOf(shin) - RestOf(thigh), restShin = RestOf(foot) - RestOf(shin);

    Hang(thigh);
    const Bend bend = BendTwoBones(Place(thigh), leg.foot, glm::length(restThigh), glm::length(restShin), leg.knee);
    // At rest, a knee points forward, unlike an elbow, hence the opposite direction for the axis.
    Turn(thigh)     = TurnBetween(restThigh, glm::cross(restThigh, -Forward), bend.middle - Place(thigh), bend.hinge);
    Turn(shin)      = TurnBetween(restShin, glm::cross(restShin, -Forward), bend.end - bend.middle, bend.hinge);
    Place(shin)     = bend.middle;
    Place(foot)     = bend.end;
    // Set directly and not relative to the shin, so the foot keeps its angle to the ground however
    // the leg bends.
    Turn(foot)      = FromEulerDegrees(leg.footTurn);
    // A positive value lifts the toes, as a positive pitch would turn them down.
    Hang(toe, FromEulerDegrees({ -leg.toes, 0, 0 }));
    m_Solved.knees[static_cast<std::size_t>(side)]      = bend.outward;
    m_Solved.footMisses[static_cast<std::size_t>(side)] = glm::distance(bend.end, leg.foot);
}

// Needs only the trunk and leaves out the lift of the shoulder, which depends on the hand. So a
// hand can be placed from here without going in circles.
Vector3 Solver::FindShoulder(Side side)
{
    SolveTrunk();
    return Place(Bone::Chest) + Turn(Bone::Chest) * (RestOf(Skeleton::OnSide(Bone::RightUpperArm, side)) - RestOf(Bone::Chest));
}

SolvedPose Solver::Solve()
{
    SolveTrunk();
    SolveGaze();
    OpenJaw();
    // The bat comes before the arms, whose hands may hold it, and is carried after them, when the
    // hand has its final turn.
    SolveBat();
    for (const Side side : { Side::Right, Side::Left })
    {
        SolveArm(side);
        SolveLeg(side);
    }
    CarryBat();
    return m_Solved;
}
}

SolvedPose Solve(const BodyPose& pose)
{
    return Solver(pose).Solve();
}

Vector3 GetShoulder(const BodyPose& pose, Side side)
{
    return Solver(pose).FindShoulder(side);
}

Vector3 GetMiddleOfShoulders(const BodyPose& pose)
{
    return (GetShoulder(pose, Side::Right) + GetShoulder(pose, Side::Left)) / 2.0f;
}

// Shoulder and hand depend on each other.
void StretchArm(BodyPose& pose, Side side, Vector3 direction)
{
    constexpr int Rounds = 3;
    // A new place for the hand lifts the shoulder differently, which moves the arm's start. Each
    // round begins at the shoulder of the last solution, so the error shrinks.
    for (int round = 0; round < Rounds; ++round)
        pose.arms[static_cast<std::size_t>(side)].hand =
            Solve(pose).GetPlace(Bone::RightUpperArm, side) + NormalizeOr(direction, -Up) * Skeleton::WristAlongArm;
}

Quaternion GetBatTurn(const BatPose& bat)
{
    const Vector3 toToe = NormalizeOr(bat.toToe, -Up);
    // Only the part of the face perpendicular to the bat counts. If there is none, Right takes its
    // place, and Forward if the bat itself points to the side.
    const Vector3 face  = NormalizeOr(Flatten(bat.face, toToe), NormalizeOr(Flatten(Right, toToe), Forward));
    // Turns Up into the direction from toe to handle and Forward into the face. Others read both
    // directions back from the turn in this way.
    return glm::normalize(glm::quat_cast(glm::mat3(glm::cross(-toToe, face), -toToe, face)));
}

void LowerHipsIntoReach(BodyPose& pose)
{
    constexpr int   Rounds    = 4;
    constexpr float LegLength = 0.835f;  // stretched as far as it looks natural
    for (int round = 0; round < Rounds; ++round)
        for (const Side side : { Side::Right, Side::Left })
        {
            const Vector3 offset = RestOf(Skeleton::OnSide(Bone::RightThigh, side)) - RestOf(Bone::Root);
            const Vector3 hip    = pose.hips + FromEulerDegrees(pose.hipsTurn) * offset;
            const Vector3 toFoot = pose.legs[static_cast<std::size_t>(side)].foot - hip;
            // Kept below the length of the leg, so that the root stays real for feet that are too
            // far away; those remain out of reach.
            const float   across = std::min(LegLength * 0.98f, glm::length(Vector2(toFoot.x, toFoot.z)));
            // The hips only ever sink. With a hip 0.862 above the ankle, they go down by 0.027; a
            // leg that already reaches changes nothing.
            pose.hips.y += std::min(0.0f, toFoot.y + std::sqrt(LegLength * LegLength - across * across));
        }
}

Vector3 GetBallInHand(const SolvedPose& pose, Side side)
{
    constexpr float ToPalm = 0.085f, PalmDepth = 0.066f;

    const std::size_t hand = IndexOf(Skeleton::OnSide(Bone::RightHand, side));
    const RestingArm  rest(side);
    // The place of the hand bone is the wrist. The resting directions turn with the hand, so the
    // ball stays in the palm.
    return pose.places[hand] + pose.turns[hand] * (rest.along * ToPalm + rest.palm * PalmDepth);
}

float GetSoleHeight(const SolvedPose& pose, Side side)
{
    // Heel and instep hang on the foot, ball and tip on the toes.
    struct SolePoint
    {
        Bone    bone;
        Vector3 fromJoint;
    };
    // Relative to each joint at rest. All x are 0, so the same points serve both feet.
    constexpr std::array Sole{
        SolePoint{ Bone::RightFoot, { 0, -0.086f, -0.07f } },
        SolePoint{ Bone::RightFoot, { 0, -0.086f, 0 } },
        SolePoint{ Bone::RightToe, { 0, -0.027f, 0 } },
        SolePoint{ Bone::RightToe, { 0, -0.020f, 0.065f } },
    };
    float lowest = 1e9f;
    for (const SolePoint& point : Sole)
    {
        // The lowest point counts, so a foot that stands on its heel or its toes alone is still on
        // the ground. Below the ground, the result is negative.
        const std::size_t bone = IndexOf(Skeleton::OnSide(point.bone, side));
        lowest                 = std::min(lowest, (pose.places[bone] + pose.turns[bone] * point.fromJoint).y);
    }
    return lowest;
}
