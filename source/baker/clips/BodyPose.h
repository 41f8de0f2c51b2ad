#pragma once

#include "baker/cast/Skeleton.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>

// A pose says where hips, hands, feet and bat are, and in which direction elbows and knees point; PoseSolver computes the
// joints from it. The player stands at the origin and looks forward, with his right hand to the right. Lengths are in metres,
// turns in degrees of pitch, yaw and roll. All values are numbers, so that any two poses can be blended.
struct ArmPose
{
    Vector3              hand    = Zero;
    Vector3              elbow   = Zero;               // a direction
    Vector3              fingers = Zero, palm = Zero;  // directions; Zero: determined by `wrist`
    Vector3              wrist = Zero;  // turn of the hand relative to the forearm: the axis, multiplied by the angle
    std::array<float, 5> curls{};       // of each finger, thumb first: 0 stretched, 90 a fist
    float                spread = 0;    // degrees between neighbouring fingers
    float                swings = 0;    // 1: the arm swings with the strides, even if the rest of the body is posed
};

struct LegPose
{
    Vector3 foot     = Zero;  // the ankle: 0.088 above the ground if the sole is flat
    Vector3 footTurn = Zero;
    Vector3 knee     = Zero;  // a direction
    float   toes     = 0;     // bent up
};

struct BatPose
{
    float   isHeld       = 0;           // in both hands, which follow the bat
    float   isHeldByOne  = 0;           // in the lower hand only, which follows the bat
    float   isCarried    = 0;           // by the lower hand; the bat follows the hand
    float   isLeftHanded = 0;           // the right hand is on top
    Vector3 handle       = Zero;        // its upper end
    Vector3 toToe = Zero, face = Zero;  // directions

    Side  GetLowerHand() const { return isLeftHanded < 0.5f ? Side::Right : Side::Left; }
    float GetHolding(Side side) const { return Clamp01(side == GetLowerHand() ? std::max(isHeld, isHeldByOne) : isHeld); }
};

struct BodyPose
{
    Vector3                place  = Zero;  // movement of the whole player since the start of the clip
    float                  facing = 0;
    Vector3                hips = Zero, hipsTurn = Zero;
    Vector3                spine = Zero, chest = Zero, neck = Zero, head = Zero;  // turns
    Vector3                gaze     = Zero;
    float                  isGazing = 0;  // 1: neck and head turn towards `gaze`, as far as possible
    std::array<ArmPose, 2> arms{};        // by Side
    std::array<LegPose, 2> legs{};
    BatPose                bat{};
    Vector3                mood     = Zero;  // joy, dismay, and how far the mouth is open: see match/cast/Expression.h
    float                  isSeated = 0;
    float                  running  = 0;  // 1 when he walks or runs: see Gait and Footsteps
    float                  posing   = 0;  // how much arms and trunk keep their pose while the legs run
};

BodyPose Blend(const BodyPose& from, const BodyPose& to, float part);
BodyPose Mirror(const BodyPose& pose);
BodyPose GetStandingPose();
// The same trunk and arms, sitting on a chair that is 0.46 m high, with its seat around the origin.
BodyPose SitDown(const BodyPose& pose);

// Converts a place relative to the player into one relative to the start of his clip.
Vector3 FromPlayer(const BodyPose& pose, Vector3 place);
Vector3 ToPlayer(const BodyPose& pose, Vector3 place);

inline bool GetIsRunning(const BodyPose& pose)
{
    return pose.running > 0.01f;  // ignores tiny remains of blending
}

// The changes to a pose in a text. Everything else stays as in the pose that it starts from.
struct ArmChange
{
    std::optional<Vector3>              at, elbow, fingers, palm;
    std::optional<Vector3>              stretched;  // instead of `at`: the direction of a stretched arm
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
    std::string            from;                // the name of the pose to start from
    bool                   isMirrored = false;  // exchanges left and right of that pose
    bool                   sits       = false;  // puts that pose on a chair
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

// None if a pose is unknown or starts from itself; `problem` then names it. A change without a name starts from `start`.
std::optional<BodyPose> ResolvePose(const PoseChange& change, const PoseLibrary& library, std::string& problem,
                                    const BodyPose& start = GetStandingPose());
