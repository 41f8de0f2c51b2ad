#pragma once

#include "baker/cast/Skeleton.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>

// A pose says where things are: hips, hands, feet, bat, and where elbows and knees point. PoseSolver finds the joints.
// The player stands at the origin and looks forward, his right hand to the right. Metres; turns are degrees of pitch, yaw
// and roll. All of it is numbers, so that any two poses can be blended.
struct ArmPose
{
    Vector3              hand    = Zero;
    Vector3              elbow   = Zero;               // a direction
    Vector3              fingers = Zero, palm = Zero;  // directions; none: as the wrist says
    Vector3              wrist = Zero;                 // how the hand turns from its forearm: the axis, as long as the angle
    std::array<float, 5> curls{};                      // of each finger, thumb first: 0 stretched, 90 a fist
    float                spread = 0;                   // degrees between two fingers
    float                swings = 0;                   // 1: it follows the strides even while the rest of the body is posed
};

struct LegPose
{
    Vector3 foot     = Zero;  // the ankle: 0.088 above the ground when the sole is flat
    Vector3 footTurn = Zero;
    Vector3 knee     = Zero;  // a direction
    float   toes     = 0;     // bent up
};

struct BatPose
{
    float   isHeld       = 0;           // by both hands, which then follow it
    float   isHeldByOne  = 0;           // by the lower hand alone
    float   isCarried    = 0;           // by the same hand; the bat follows it
    float   isLeftHanded = 0;           // whose right hand is on top
    Vector3 handle       = Zero;        // its end
    Vector3 toToe = Zero, face = Zero;  // directions

    Side  GetLowerHand() const { return isLeftHanded < 0.5f ? Side::Right : Side::Left; }
    float GetHolding(Side side) const { return Clamp01(side == GetLowerHand() ? std::max(isHeld, isHeldByOne) : isHeld); }
};

struct BodyPose
{
    Vector3                place  = Zero;  // of the whole player, from where the clip began
    float                  facing = 0;
    Vector3                hips = Zero, hipsTurn = Zero;
    Vector3                spine = Zero, chest = Zero, neck = Zero, head = Zero;  // turns
    Vector3                gaze     = Zero;
    float                  isGazing = 0;  // 1: neck and head turn towards `gaze`, as far as necks do
    std::array<ArmPose, 2> arms{};        // by Side
    std::array<LegPose, 2> legs{};
    BatPose                bat{};
    Vector3                mood     = Zero;  // joy, dismay, and how far the mouth is open: see match/cast/Expression.h
    float                  isSeated = 0;
    float                  running  = 0;  // how much he runs: see Gait and Footsteps
    float                  posing   = 0;  // how much arms and trunk still do as posed while the legs run
};

BodyPose Blend(const BodyPose& from, const BodyPose& to, float part);
BodyPose Mirror(const BodyPose& pose);
BodyPose GetStandingPose();
// The same trunk and arms on a chair 0.46 m high, whose seat is around the origin.
BodyPose SitDown(const BodyPose& pose);

// Between what the player sees and the ground on which his clip began.
Vector3 FromPlayer(const BodyPose& pose, Vector3 place);
Vector3 ToPlayer(const BodyPose& pose, Vector3 place);

inline bool GetIsRunning(const BodyPose& pose)
{
    return pose.running > 0.01f;  // more than what blending leaves over
}

// What a text says about a pose: everything else stays as it was in the pose that it begins with.
struct ArmChange
{
    std::optional<Vector3>              at, elbow, fingers, palm;
    std::optional<Vector3>              stretched;  // in place of `at`: the direction of a straight arm
    std::optional<float>                curl;       // of all fingers
    std::optional<std::array<float, 5>> curls;
    std::optional<float>                spread;
};

struct LegChange
{
    std::optional<Vector3> at, turn, knee;
    std::optional<float>   toes;
};

struct BatChange
{
    std::optional<float>   isHeld, isHeldByOne, isCarried;
    std::optional<Vector3> handle, toToe, face;
};

struct PoseChange
{
    std::string            from;                // the name of another pose
    bool                   isMirrored = false;  // that one, left and right exchanged
    bool                   sits       = false;  // that one, on a chair
    std::optional<Vector3> place;
    std::optional<float>   facing;
    std::optional<Vector3> hips, hipsTurn, spine, chest, neck, head;
    std::optional<Vector3> gaze;
    std::optional<float>   isGazing;
    ArmChange              rightHand, leftHand;
    LegChange              rightFoot, leftFoot;
    BatChange              bat;
    std::optional<float>   running, posing;
    std::optional<float>   joy, dismay, mouth;
};
using PoseLibrary = std::map<std::string, PoseChange>;

// None if a name is missing or leads back to itself; `problem` then says which. A change without a name is one of `start`.
std::optional<BodyPose> ResolvePose(const PoseChange& change, const PoseLibrary& library, std::string& problem,
                                    const BodyPose& start = GetStandingPose());
