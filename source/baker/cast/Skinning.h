#pragma once

#include "baker/cast/Cage.h"

// Decides which bones move each place of the resting body. Joints bend softly, because the weights change gradually along each
// limb.
namespace Skinning
{
BoneWeights OfShirt(Vector3 place);
BoneWeights OfTrousers(Vector3 place);
BoneWeights OfHead(Vector3 place);
BoneWeights OfArm(Vector3 place);
BoneWeights OfShoe(Vector3 place);
BoneWeights OfSock(Vector3 place);

// For heads and beards, after OfHead: everything below the mouth moves with the jaw.
void HangOnJaw(Cage& cage);

// `along` is the distance from the finger's root.
BoneWeights OfFinger(std::size_t finger, float length, float along);
}
