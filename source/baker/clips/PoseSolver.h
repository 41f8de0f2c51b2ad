#pragma once

#include "baker/clips/BodyPose.h"

// A pose as joints: where every bone is in the player's own space, and how it is turned from its rest.
struct SolvedPose
{
    std::array<Vector3, BoneCount>    places{};
    std::array<Quaternion, BoneCount> turns{};
    Vector3                           batPlace = Zero;  // the end of its handle
    Quaternion                        batTurn  = NoRotation;

    // How far hands and feet stay away from where the pose wants them, by Side.
    std::array<float, 2>   handMisses{}, footMisses{};
    // As a pose has them; elbows and knees point square from their limbs.
    std::array<Vector3, 2> elbows{}, wrists{}, knees{};

    Vector3 GetPlace(Bone rightBone, Side side) const
    {
        return places[static_cast<std::size_t>(Skeleton::OnSide(rightBone, side))];
    }
};
SolvedPose Solve(const BodyPose& pose);

// Before the arm lifts it.
Vector3 GetShoulder(const BodyPose& pose, Side side);
Vector3 GetMiddleOfShoulders(const BodyPose& pose);
void    StretchArm(BodyPose& pose, Side side, Vector3 direction);

// How a held bat is turned from its rest, in which it stands on its toe and looks forward.
Quaternion GetBatTurn(const BatPose& bat);

// Nobody stands so high that a foot can't reach its place.
void LowerHipsIntoReach(BodyPose& pose);

// The middle of a ball that lies in the hand.
Vector3 GetBallInHand(const SolvedPose& pose, Side side);

// The lowest point of a shoe, in metres above the ground.
float GetSoleHeight(const SolvedPose& pose, Side side);
