/*
 * Works out how strongly each bone moves a place on the resting body, as smooth blends over
 * height, depth or distance along a limb. The trunk and arm blends add a given share into weights
 * that start at zero, so the shirt can mix both with clavicle, shoulder and thighs, while the bare
 * head and arm take one of them whole. Arms and legs are measured on the right side only, and the
 * sign of x then picks the bone.
 */
#include "baker/cast/Skinning.h"

#include "baker/cast/BodyShape.h"

#include <algorithm>

namespace
{
float& Of(BoneWeights& weights, Bone bone)
{
    return weights[static_cast<std::size_t>(bone)];
}

Side SideOf(Vector3 place)
{
    return place.x < 0 ? Side::Left : Side::Right;
}

// The height ranges of spine, chest and neck don't overlap, so each has reached 1 before the next
// leaves 0. At y = 1.255 the chest is halfway through its range, and Spine and Chest each get half
// of `share`.
void AddTrunk(BoneWeights& weights, Vector3 place, float share)
{
    // Chin and face are below the head's joint, but still move with the head.
    const float faceHangs = std::max(0.0f, place.z) * 0.35f;

    const float spine = SmoothStep(1.00f, 1.15f, place.y);
    const float chest = SmoothStep(1.17f, 1.34f, place.y);
    const float neck  = SmoothStep(1.50f, 1.56f, place.y);
    // A place with z = 0.10 counts as 0.035 higher, so its change from neck to head begins at y =
    // 1.54 instead of 1.575.
    const float head  = SmoothStep(1.575f, 1.645f, place.y + faceHangs);
    Of(weights, Bone::Root) += share * (1 - spine);
    Of(weights, Bone::Spine) += share * spine * (1 - chest);
    Of(weights, Bone::Chest) += share * chest * (1 - neck);
    Of(weights, Bone::Neck) += share * neck * (1 - head);
    Of(weights, Bone::Head) += share * head;
}

void AddArm(BoneWeights& weights, Vector3 place, float share)
{
    const Side  side  = SideOf(place);
    const float along = BodyShape::GetArmLoft().GetAlong(OnRightSide(place));
    const float elbow = Skeleton::UpperArmLength, wrist = Skeleton::WristAlongArm;

    const float foreArm = SmoothStep(elbow - 0.045f, elbow + 0.045f, along);
    const float twist   = SmoothStep(elbow + 0.06f, elbow + 0.20f, along);
    const float hand    = SmoothStep(wrist - 0.025f, wrist + 0.02f, along);
    Of(weights, Skeleton::OnSide(Bone::RightUpperArm, side)) += share * (1 - foreArm);
    Of(weights, Skeleton::OnSide(Bone::RightForeArm, side)) += share * foreArm * (1 - twist) * (1 - hand);
    Of(weights, Skeleton::OnSide(Bone::RightForeTwist, side)) += share * foreArm * twist * (1 - hand);
    Of(weights, Skeleton::OnSide(Bone::RightHand, side)) += share * hand;
}
}

BoneWeights Skinning::OfShirt(Vector3 place)
{
    BoneWeights   weights{};
    const Vector3 half    = OnRightSide(place);
    const Vector3 outward = glm::normalize(Vector3(0.93f, -0.36f, 0));

    // Near the flank, height also limits the arm's influence. With the distance from the shoulder alone, the surface would tear
    // there.
    const float beyondShoulder = glm::dot(half - Skeleton::GetShoulder(), outward) + (place.y - 1.45f) * 0.15f;
    const float aboveFlank     = std::max(SmoothStep(0.195f, 0.245f, half.x), SmoothStep(1.27f, 1.375f, place.y));
    // One number for the whole way: at 0.25 trunk and shoulder have half each, at 0.5 the shoulder
    // has everything, at 0.75 shoulder and arm have half each.
    const float towardsArm     = SmoothStep(-0.085f, 0.065f, beyondShoulder) * aboveFlank;
    // Weights pass from the trunk to the shoulder and then to the arm, so that no place follows two bones that turn very
    // differently.
    const float arm = std::max(0.0f, 2 * towardsArm - 1), trunk = std::max(0.0f, 1 - 2 * towardsArm);
    // Takes up to three quarters of the trunk's part, and AddTrunk gets only the rest, so the sum
    // stays 1. It is 0 within 0.03 of the middle, which hides the change of side at x = 0.
    const float clavicle = trunk * SmoothStep(0.03f, 0.17f, half.x) * SmoothStep(1.28f, 1.46f, place.y) * 0.75f;

    Of(weights, Skeleton::OnSide(Bone::RightClavicle, SideOf(place))) += clavicle;
    Of(weights, Skeleton::OnSide(Bone::RightShoulder, SideOf(place))) += 1 - arm - trunk;
    AddArm(weights, place, arm);
    AddTrunk(weights, place, trunk - clavicle);

    // The hem moves with the thighs, most in front, or a lifted leg would come through it. Its middle follows both.
    const float hem =
        SmoothStep(1.07f, BodyShape::ShirtHem, place.y) * (1 - arm) * Lerp(0.22f, 0.55f, SmoothStep(-0.06f, 0.08f, place.z));
    const float right = SmoothStep(-0.08f, 0.08f, place.x);
    // Makes room for the thighs before they are added, so the sum doesn't change. In front, at the
    // foot of the hem and on the middle line, hem is 0.55: the other bones keep 0.45 and each
    // thigh gets 0.275.
    for (float& weight : weights)
        weight *= 1 - hem;
    Of(weights, Bone::RightThigh) += hem * right;
    Of(weights, Bone::LeftThigh) += hem * (1 - right);
    return weights;
}

BoneWeights Skinning::OfTrousers(Vector3 place)
{
    BoneWeights   weights{};
    const Side    side  = SideOf(place);
    const Vector3 half  = OnRightSide(place);
    const float   along = BodyShape::GetLegLoft().GetAlong(half);

    // Places further out or further back count as lower, so the outer hip and the seat pass to the
    // thigh higher up. At half.x = 0.19 the gain is 0.03.
    const float belowHip = along + (half.x - 0.09f) * 0.3f + std::max(0.0f, -place.z) * 0.1f;
    const float leg      = SmoothStep(-0.07f, 0.10f, belowHip) * SmoothStep(-0.012f, 0.035f, half.x);
    const float shin     = SmoothStep(0.375f, 0.475f, along + place.z * 0.25f);
    Of(weights, Bone::Root) += 1 - leg;
    Of(weights, Skeleton::OnSide(Bone::RightThigh, side)) += leg * (1 - shin);
    Of(weights, Skeleton::OnSide(Bone::RightShin, side)) += leg * shin;
    return weights;
}

BoneWeights Skinning::OfHead(Vector3 place)
{
    BoneWeights weights{};
    AddTrunk(weights, place, 1);
    return weights;
}

// The lips separate sharply; towards the ears, the whole height of the cheek stretches.
void Skinning::HangOnJaw(Cage& cage)
{
    constexpr float Mouth = 1.633f;
    for (Cage::Corner& corner : cage.corners)
    {
        const Vector3 inFace          = BodyShape::ToFace(corner.place);
        const float   soft            = Lerp(0.007f, 0.04f, SmoothStep(0.012f, 0.05f, std::abs(inFace.x)));
        // The higher edge comes first, so the share falls with height: in the middle of the face
        // it is 1 at 1.626, one half at 1.633 and 0 at 1.640. The second factor keeps the back of
        // the head still.
        const float   share           = SmoothStep(Mouth + soft, Mouth - soft, inFace.y) * SmoothStep(-0.01f, 0.05f, inFace.z);
        // Reads the head's weight before the next line reduces it. The jaw's weight is set, not
        // added, so this may run only once on a cage: a second pass would lose part of it.
        Of(corner.weights, Bone::Jaw) = Of(corner.weights, Bone::Head) * share;
        Of(corner.weights, Bone::Head) *= 1 - share;
    }
}

BoneWeights Skinning::OfArm(Vector3 place)
{
    BoneWeights weights{};
    AddArm(weights, place, 1);
    return weights;
}

BoneWeights Skinning::OfShoe(Vector3 place)
{
    BoneWeights weights{};
    const float toe                                               = SmoothStep(0.085f, 0.14f, place.z);
    Of(weights, Skeleton::OnSide(Bone::RightFoot, SideOf(place))) = 1 - toe;
    Of(weights, Skeleton::OnSide(Bone::RightToe, SideOf(place)))  = toe;
    return weights;
}

BoneWeights Skinning::OfSock(Vector3 place)
{
    BoneWeights weights{};
    const float foot                                              = SmoothStep(0.16f, 0.07f, place.y);
    Of(weights, Skeleton::OnSide(Bone::RightFoot, SideOf(place))) = foot;
    Of(weights, Skeleton::OnSide(Bone::RightShin, SideOf(place))) = 1 - foot;
    return weights;
}

BoneWeights Skinning::OfFinger(std::size_t finger, float length, float along)
{
    constexpr float SoftRoot = 0.010f, SoftBend = 0.009f;

    // Each finger has two bones in a row, counted from the right thumb, so finger 2 begins four
    // after RightThumb1. This relies on the order of Bone.
    const auto  root = static_cast<Bone>(static_cast<std::size_t>(Bone::RightThumb1) + finger * 2);
    const auto  tip  = static_cast<Bone>(static_cast<std::size_t>(root) + 1);
    const float bend = length * Skeleton::FingerBend;

    BoneWeights weights{};
    const float own              = SmoothStep(-SoftRoot, SoftRoot, along);
    const float beyondBend       = SmoothStep(bend - SoftBend, bend + SoftBend, along);
    Of(weights, Bone::RightHand) = 1 - own;
    Of(weights, root)            = own * (1 - beyondBend);
    Of(weights, tip)             = own * beyondBend;
    return weights;
}
