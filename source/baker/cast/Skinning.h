#pragma once

#include "baker/cast/Cage.h"

// Which bones carry a place of the resting body. Joints bend softly: weights pass from bone to bone along each limb.
namespace Skinning
{
BoneWeights OfShirt(Vector3 place);
BoneWeights OfTrousers(Vector3 place);
BoneWeights OfHead(Vector3 place);
BoneWeights OfArm(Vector3 place);
BoneWeights OfShoe(Vector3 place);
BoneWeights OfSock(Vector3 place);

// After OfHead, for heads and beards: what lies below the mouth goes with the jaw.
void HangOnJaw(Cage& cage);

// `along` is the distance from the finger's root.
BoneWeights OfFinger(std::size_t finger, float length, float along);
}
