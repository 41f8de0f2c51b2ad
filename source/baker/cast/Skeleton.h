#pragma once

#include "engine/Math.h"

#include <array>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <string>

// The bones of every human. Content, meshes and code find them by path, so their order may change.
enum class Bone : std::uint8_t {
    MainRoot,
    Root,
    Spine,
    Chest,
    Neck,
    Head,
    Jaw,

    RightClavicle,
    RightShoulder,  // turns half as much as the upper arm, so that a raised shoulder stays round
    RightUpperArm,
    RightForeArm,
    RightForeTwist,
    RightHand,
    RightThumb1,
    RightThumb2,
    RightIndex1,
    RightIndex2,
    RightMiddle1,
    RightMiddle2,
    RightRing1,
    RightRing2,
    RightLittle1,
    RightLittle2,
    RightThigh,
    RightShin,
    RightFoot,
    RightToe,

    LeftClavicle,
    LeftShoulder,
    LeftUpperArm,
    LeftForeArm,
    LeftForeTwist,
    LeftHand,
    LeftThumb1,
    LeftThumb2,
    LeftIndex1,
    LeftIndex2,
    LeftMiddle1,
    LeftMiddle2,
    LeftRing1,
    LeftRing2,
    LeftLittle1,
    LeftLittle2,
    LeftThigh,
    LeftShin,
    LeftFoot,
    LeftToe,

    Count
};
inline constexpr std::size_t BoneCount = static_cast<std::size_t>(Bone::Count);

enum class Side { Right, Left };

inline Vector3 MirrorX(Vector3 place)
{
    return Vector3(-place.x, place.y, place.z);
}
inline Vector3 OnRightSide(Vector3 place)
{
    return Vector3(std::abs(place.x), place.y, place.z);
}

struct RestingBone
{
    std::string path;  // "MainRoot/Root_J/Spine_J"
    Bone        parent = Bone::MainRoot;
    Vector3     place  = Zero;  // in the model's space, at rest: arms half raised, toes forward
};

// The measures of a finger at rest. Gloves use the same fingers, only thicker.
struct Finger
{
    Vector3 root      = Zero;
    Vector3 direction = Forward;
    float   length    = 0;
    float   radius    = 0;
};

namespace Skeleton
{
const std::array<RestingBone, BoneCount>& GetBones();
const RestingBone&                        Get(Bone bone);

Bone GetMirrored(Bone bone);
Bone OnSide(Bone rightBone, Side side);  // the same bone of the other arm or leg

// The bat has a bone of its own, which the hands follow. It is on the right for right-handers.
std::string GetBatPath(Side side);

// Measures for the right side; the left side mirrors them.
Vector3 GetShoulder();
Vector3 GetArmDirection();
Vector3 GetBackOfHand();  // the direction in which the back of the hand looks
Vector3 GetHip();
Vector3 GetAnkle();

inline constexpr float UpperArmLength = 0.292f;
inline constexpr float ForeArmLength  = 0.262f;
inline constexpr float WristAlongArm  = UpperArmLength + ForeArmLength;

inline constexpr std::size_t FingerCount = 5;  // thumb first
using Fingers                            = std::array<Finger, FingerCount>;
Fingers GetFingers(float fatness = 1, float spread = 1);

// The middle joint's position along the finger.
inline constexpr float FingerBend = 0.5f;
}
