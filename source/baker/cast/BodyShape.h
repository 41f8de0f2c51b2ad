#pragma once

#include "baker/cast/Shapes.h"

inline constexpr float MetresPerMillimetre = 0.001f;

// The shape of the human body that all figures are based on: clothes, head, arms and shoes around the resting skeleton.
namespace BodyShape
{
inline constexpr float ShirtHem   = 0.925f;  // height; the shirt's solid continues below
inline constexpr float JacketCuff = 0.535f;  // along the arm

float GetShirt(Vector3 place);
float GetJacket(Vector3 place);
float GetTrousers(Vector3 place);
float GetHead(Vector3 place);  // including the neck
float GetArms(Vector3 place);
float GetHands(Vector3 place);  // arms with fingers
float GetShoes(Vector3 place);
float GetAll(Vector3 place);  // without fingers

// The point where a ray from within the head leaves it.
Vector3 FindSkinFromInside(Vector3 origin, Vector3 direction);
// A direction from the middle of the skull. `turnDegrees` counts from the nose towards the right ear.
Vector3 GetDirectionInSkull(float turnDegrees, float elevationDegrees);
Vector3 FindSkinOfSkull(float turnDegrees, float elevationDegrees);

LoftAxes    GetArmAxes();  // for the right side, like all limbs here
const Loft& GetTrunkLoft();
const Loft& GetSleeveLoft();
const Loft& GetJacketSleeveLoft();
const Loft& GetArmLoft();
const Loft& GetLegLoft();
const Loft& GetShoeLoft();

Vector3 FromShoe(Vector3 placeInShoe);  // a shoe points a little outwards

// Faces are described in the proportions of drawing books. The actual head is slightly larger than in reality.
Vector3 FromFace(Vector3 placeInFace);
Vector3 ToFace(Vector3 place);
}
