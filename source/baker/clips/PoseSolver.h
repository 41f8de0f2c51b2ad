#pragma once

#include "baker/clips/BodyPose.h"

// A solved pose: the place of every bone relative to the player, and its rotation from the rest pose.
struct SolvedPose
{
    std::array<Vector3, BoneCount>    places{};
    std::array<Quaternion, BoneCount> turns{};
    Vector3                           batPlace = Zero;  // the end of its handle
    Quaternion                        batTurn  = NoRotation;

    // The distance of hands and feet from where the pose wants them, by Side.
    std::array<float, 2>   handMisses{}, footMisses{};
    // From the pose; elbows and knees at right angles to their limbs.
    std::array<Vector3, 2> elbows{}, wrists{}, knees{};

    Vector3 GetPlace(Bone rightBone, Side side) const
    {
        return places[static_cast<std::size_t>(Skeleton::OnSide(rightBone, side))];
    }
};
SolvedPose Solve(const BodyPose& pose);

// Before the arm raises it.
Vector3 GetShoulder(const BodyPose& pose, Side side);
Vector3 GetMiddleOfShoulders(const BodyPose& pose);
void    StretchArm(BodyPose& pose, Side side, Vector3 direction);

// The bat's rotation from its rest, where it stands on its toe and faces forward.
Quaternion GetBatTurn(const BatPose& bat);

// Lowers the hips until the feet can reach their places.
void LowerHipsIntoReach(BodyPose& pose);

// The middle of a ball in this hand.
Vector3 GetBallInHand(const SolvedPose& pose, Side side);

// The lowest point of a shoe, in metres above the ground.
float GetSoleHeight(const SolvedPose& pose, Side side);
