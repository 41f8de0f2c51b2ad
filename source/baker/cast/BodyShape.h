#pragma once

#include "baker/cast/Shapes.h"

inline constexpr float MetresPerMillimetre = 0.001f;

// The one human that every figure is made from, as solids: clothes, head, arms and shoes lie around the resting skeleton.
namespace BodyShape
{
inline constexpr float ShirtHem   = 0.925f;  // above the ground; its solid goes on below
inline constexpr float JacketCuff = 0.535f;  // along the arm

float GetShirt(Vector3 place);
float GetJacket(Vector3 place);
float GetTrousers(Vector3 place);
float GetHead(Vector3 place);  // with the neck
float GetArms(Vector3 place);
float GetHands(Vector3 place);  // arms with fingers
float GetShoes(Vector3 place);
float GetAll(Vector3 place);  // without fingers

// Where a ray from within the head comes out.
Vector3 FindSkinFromInside(Vector3 origin, Vector3 direction);
// The same from the middle of the skull; the turn counts from the nose towards his right.
Vector3 GetDirectionInSkull(float turnDegrees, float elevationDegrees);
Vector3 FindSkinOfSkull(float turnDegrees, float elevationDegrees);

LoftAxes    GetArmAxes();  // of the right side, like all limbs here
const Loft& GetTrunkLoft();
const Loft& GetSleeveLoft();
const Loft& GetJacketSleeveLoft();
const Loft& GetArmLoft();
const Loft& GetLegLoft();
const Loft& GetShoeLoft();

Vector3 FromShoe(Vector3 placeInShoe);  // a shoe points a little outwards

// Faces are drawn and measured in the proportions of the drawing books; the head is then a touch larger than life.
Vector3 FromFace(Vector3 placeInFace);
Vector3 ToFace(Vector3 place);
}
