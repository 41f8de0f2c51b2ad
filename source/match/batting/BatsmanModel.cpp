/*
 * Looks up the parts of a batsman's model once, in the constructor, and then moves, shows and
 * measures them through handles. Methods resolve a handle when they need it and do without a part
 * that is gone. TakeGuard and CarryBat settle which bat is visible and record it in
 * `m_IsRightBat`, which later picks the collider, tip, hand, bone and review surface, so one of
 * them comes before anything that uses the bat. KeepBatInHand and LookAt correct the pose that the
 * animator has left. The review methods look up their surfaces by name at each call.
 */
#include "match/batting/BatsmanModel.h"

#include "core/defines/BatsmanAnimation.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Drawable.h"
#include "engine/physics/Collider.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanStats.h"
#include "match/cast/BatRenderersRef.h"
#include "match/cast/ShirtName.h"

using Defines::BatsmanHand;

namespace
{
// Of all animations after BatsmanAnimation::kMaxShot, in that order
constexpr std::array<std::string_view, 42> Triggers{
    "Trigger_Defence_Leave",
    "Trigger_Radical_Leave",
    "Trigger_Defence_Leave",
    "Trigger_Brute_Leave",
    "TriggerStance",
    "TriggerReady",
    "TriggerMoveFront",
    "TriggerMoveBack",
    "TriggerRunnerIdle",
    "TriggerRBW_Cancel",
    "TriggerRBW_Run",
    "TriggerRBW_RunNonStriker",
    "TriggerRBW_StopNormal",
    "TriggerRBW_RunStopStand",
    "TriggerRunnerReady",
    "TriggerRBW_StopAndTurn",
    "TriggerSettleToCreaseFast",
    "TriggerSettleToCreaseSlow",
    "TriggerDefaultIdle",
    "TriggerIdle_v1",
    "TriggerIdle_v2",
    "TriggerIdle_v3",
    "TriggerIdle_v4",
    "TriggerIdle_v5",
    "TriggerIdle_v1_R",
    "TriggerIdle_v2_R",
    "TriggerIdle_v3_R",
    "TriggerIdle_v4_R",
    "TriggerIdle_v5_R",
    "TriggerStanceBalanced",
    "TriggerStanceBrute",
    "TriggerStanceDefensive",
    "TriggerStanceRadical",
    "TriggerBatsmanWalkAfterOut",
    "Trigger_HitByBall",
    "Trigger_LookBackOnBallMiss",
    "TriggerRBW_RunDiveStand",
    "TriggerDuck",
    "TriggerRBW_Run_R",
    "Trigger_Run_Double",
    "Trigger_RBW_Dive",
    "Trigger_RBW_DoubleRunCancel",
};
// The value right after kMaxShot has index 0 in the table.
constexpr int FirstTrigger = static_cast<int>(BatsmanAnimation::kMaxShot) + 1;
// This compares only the lengths: a new animation without a trigger doesn't compile, but two
// entries in the wrong order do.
static_assert(FirstTrigger + Triggers.size() == static_cast<std::size_t>(BatsmanAnimation::kMaxAnimations));

// The right-hander's, then the left-hander's
constexpr std::string_view ReviewBats[]  = { "bat_colliders_right_replay", "bat_colliders_left_replay" };
// The right pad comes first, because ShowHotSpot uses `isLeftPad` as the index.
constexpr std::string_view PadSurfaces[] = { "RPad_Mesh_Collider", "LPad_Mesh_Collider" };

// A missing child gives an empty handle, so a model without that part can still be constructed.
template <class T>
Handle<T> FindPart(const GameObject& object, std::string_view name)
{
    const GameObject* part = object.FindBelow(name);
    return part ? part->Get<T>() : nullptr;
}

// A missing part gives the origin, which a caller can't tell from a part that really stands there.
Vector3 GetPlace(const Handle<GameObject>& part)
{
    const GameObject* object = part.Get();
    return object ? object->GetTransform().GetPosition() : Zero;
}
}

BatsmanModel::BatsmanModel(GameObject& object)
    : m_Object(&object)
    , m_Animator(object.Get<Animator>())
    , m_Parts(object.Get<BatRenderersRef>())
    , m_RightBatCollider(FindPart<BoxCollider>(object, "bat_colliders_right"))
    , m_LeftBatCollider(FindPart<BoxCollider>(object, "bat_colliders_left"))
    , m_RightBatTip(object.FindBelow("bat_tip_right"))
    , m_LeftBatTip(object.FindBelow("bat_tip_left"))
    , m_RightHand(object.FindBelow("Hand_R_J"))
    , m_LeftHand(object.FindBelow("Hand_L_J"))
    , m_Head(object.FindBelow("Head_J"))
    , m_RightBat(FindPart<Drawable>(object, "Bat_R"))
    , m_LeftBat(FindPart<Drawable>(object, "Bat_L"))
{
    // These copies of the bats are hidden; they only carry the hot spots.
    for (const std::string_view name : ReviewBats)
        if (BoxCollider* collider = FindPart<BoxCollider>(object, name).Get())
            collider->SetEnabled(false);
}

Vector3 BatsmanModel::GetPosition() const
{
    return GetPlace(m_Object);
}

void BatsmanModel::SetPose(Vector3 position, Quaternion rotation) const
{
    if (GameObject* object = m_Object.Get())
        object->GetTransform().SetPose(position, rotation);
}

void BatsmanModel::TakeGuard(BatsmanHand hand)
{
    // Every value but kLeftHand counts as right-handed, kNone included.
    const bool isRight = hand != BatsmanHand::kLeftHand;
    if (Animator* animator = m_Animator.Get())
    {
        // At the crease both flags agree. CarryBat changes only the second, which BetweenWickets
        // reads to choose the running clip.
        animator->SetBool("IsMirror", isRight);
        animator->SetBool("IsMirrorRunner", isRight);
    }
    ShowBat(isRight);
    // Only the collider on the side of the visible bat is on, so the ball can't meet the hidden
    // one.
    if (BoxCollider* collider = m_RightBatCollider.Get())
        collider->SetEnabled(isRight);
    if (BoxCollider* collider = m_LeftBatCollider.Get())
        collider->SetEnabled(!isRight);
    EnableBody(true);
}

// Leaves "IsMirror" as it was, so the bat can change hands without changing the batting hand. The
// colliders switched off here stay off until TakeGuard.
void BatsmanModel::CarryBat(bool isInRightHand)
{
    if (Animator* animator = m_Animator.Get())
        animator->SetBool("IsMirrorRunner", isInRightHand);
    ShowBat(isInRightHand);
    DisableBat();
    EnableBody(false);
}

void BatsmanModel::ShowBat(bool isRight)
{
    // Stored even if the drawables are missing, because the choice of collider, tip and hand
    // depends on it.
    m_IsRightBat = isRight;
    if (Drawable* bat = m_RightBat.Get())
        bat->SetEnabled(isRight);
    if (Drawable* bat = m_LeftBat.Get())
        bat->SetEnabled(!isRight);
}

void BatsmanModel::EnableBody(bool isEnabled) const
{
    const BatRenderersRef* parts = m_Parts.Get();
    if (!parts)
        return;
    for (const Handle<CapsuleCollider>& part : parts->bodyColliders)
        if (CapsuleCollider* collider = part.Get())
            collider->SetEnabled(isEnabled);
}

BoxCollider* BatsmanModel::GetBatCollider() const
{
    return (m_IsRightBat ? m_RightBatCollider : m_LeftBatCollider).Get();
}

// Scales just the collider in use; the other keeps its own scale, so the size has to be set again
// after a change of hand.
void BatsmanModel::SetBatSize(Vector3 size) const
{
    if (const BoxCollider* collider = GetBatCollider())
        collider->GetTransform().SetLocalScale(size);
}

void BatsmanModel::DisableBat() const
{
    for (const Handle<BoxCollider>& bat : { m_RightBatCollider, m_LeftBatCollider })
        if (BoxCollider* collider = bat.Get())
            collider->SetEnabled(false);
}

GameObject* BatsmanModel::GetBat() const
{
    const BatRenderersRef* parts = m_Parts.Get();
    return !parts ? nullptr : (m_IsRightBat ? parts->batRoot_R : parts->batRoot_L).Get();
}

// The feet are in the order left, left back, right, right back. Without the renderers' component
// they keep their default values.
GroundedParts BatsmanModel::GetGroundedParts() const
{
    GroundedParts grounded{ .batTip = GetPlace(m_IsRightBat ? m_RightBatTip : m_LeftBatTip) };
    if (const BatRenderersRef* parts = m_Parts.Get())
        grounded.feet = { GetPlace(parts->footTipLeft), GetPlace(parts->footTipLeft_back), GetPlace(parts->footTipRight),
                          GetPlace(parts->footTipRight_back) };
    return grounded;
}

void BatsmanModel::Play(BatsmanAnimation animation) const
{
    // A shot gives a negative difference, which the cast turns into a huge number, so the single
    // test against the size rejects both shots and values past the end. For example, kMaxShot
    // gives -1 and is ignored, and the next value gives 0, the first trigger.
    const auto index    = static_cast<std::size_t>(static_cast<int>(animation) - FirstTrigger);
    Animator*  animator = m_Animator.Get();
    if (animator && index < Triggers.size())
        animator->SetTrigger(Triggers[index]);
}

// While two clips blend, the bat moves straight but the hand swings round, so the bat is put back into the hand.
void BatsmanModel::KeepBatInHand() const
{
    constexpr float Grip = 0.12f, FromWrist = 0.1f;  // the first from the end of the handle

    const Animator* animator = m_Animator.Get();
    if (!animator || !animator->GetIsBlendingInto(animator->GetStateName()))
        return;
    GameObject*       bat  = GetBat();
    const GameObject* hand = (m_IsRightBat ? m_RightHand : m_LeftHand).Get();
    if (!bat || !hand)
        return;
    Transform&    place = bat->GetTransform();
    // The point on the handle that should be in the hand, 0.12 below the bat's origin along its
    // own axis.
    const Vector3 grip  = place.GetPosition() - place.GetUp() * Grip;
    // Starts at the hand and goes at most 0.1 towards the grip. A grip 0.25 away is thus brought
    // to 0.1 from the hand, and one 0.06 away stays where it is. Adding the same offset back moves
    // the bat without rotating it.
    place.SetPosition(MoveTowards(hand->GetTransform().GetPosition(), grip, FromWrist) + place.GetUp() * Grip);
}

// The turn is added to the head's present rotation, so a second call on the same pose would turn
// it further.
void BatsmanModel::LookAt(Vector3 place, float weight) const
{
    constexpr float FarthestTurn = 55 * RadiansPerDegree;

    GameObject* head = m_Head.Get();
    if (!head || weight <= 0)
        return;
    Transform&    pose = head->GetTransform();
    const Vector3 way  = place - pose.GetPosition();
    // The head turns about the line at right angles to both directions. The cross and dot products
    // grow alike with the distance, so `way` needs no normalizing for the angle.
    const Vector3 axis = glm::cross(pose.GetForward(), way);
    // The axis vanishes if the place is straight ahead, straight behind or in the head itself, and
    // normalizing it would then divide by zero.
    if (glm::length(axis) < 0.001f)
        return;
    // A batsman doesn't turn his head to a ball right behind him.
    const float angle = std::atan2(glm::length(axis), glm::dot(pose.GetForward(), way));
    // At full weight, 30 degrees off gives a turn of 30, 90 gives 55 and 160 gives 20, so the head
    // eases back to the front as the ball passes behind instead of snapping. A weight of 0.5
    // halves each of these.
    const float turn  = std::min({ angle, FarthestTurn, Pi - angle }) * weight;
    pose.SetRotation(glm::angleAxis(turn, glm::normalize(axis)) * pose.GetRotation());
}

void BatsmanModel::SetPose(const ActorPose& pose) const
{
    SetPose(pose.position, pose.rotation);
    if (Animator* animator = m_Animator.Get())
        animator->Play(pose.stateHash, pose.statePart);
}

GameObject* BatsmanModel::ShowHotSpot(const BallContact& contact) const
{
    constexpr float BladeEnd = 0.45f;

    const bool        isPad    = contact.kind == BallContact::Kind::Pad;
    const bool        isInside = contact.batSide == BatCollisionType::INSIDE_EDGE;
    const GameObject* object   = m_Object.Get();
    // The flags serve as indices: false is 0, the right pad, and a visible right bat gives 0, the
    // right-hander's surface.
    const GameObject* surface =
        !object ? nullptr : object->FindBelow(isPad ? PadSurfaces[contact.isLeftPad] : ReviewBats[!m_IsRightBat]);
    GameObject* mark = !surface ? nullptr
                                : surface->FindBelow(isPad      ? "PadDecal"
                                                     : isInside ? "InsideEdgeDecal"
                                                                : "OutsideEdgeDecal");
    if (!mark)
        return nullptr;
    // Marks shown earlier stay on until HideHotSpots is called.
    mark->SetActive(true);
    Transform& place = mark->GetTransform();
    // A pad contact sets the whole position. On the bat only the local z comes from the contact,
    // held within the blade, so 0.6 becomes 0.45; x and y stay, which keeps the mark on its edge.
    if (isPad)
        place.SetPosition(contact.onPad);
    else
        place.SetLocalPosition({ Vector2(place.GetLocalPosition()), std::clamp(contact.onBat.z, -BladeEnd, BladeEnd) });
    return mark;
}

// Goes through both bats and both pads, whichever hand is in use, and hides each direct child, so
// anything put directly below these surfaces is treated as a mark.
void BatsmanModel::HideHotSpots() const
{
    const GameObject* object = m_Object.Get();
    for (const std::string_view name : { ReviewBats[0], ReviewBats[1], PadSurfaces[0], PadSurfaces[1] })
        if (const GameObject* surface = object ? object->FindBelow(name) : nullptr)
            for (GameObject* mark : surface->GetChildren())
                mark->SetActive(false);
}

float BatsmanModel::GetDistanceToBat(Vector3 place) const
{
    const GameObject* object = m_Object.Get();
    const GameObject* blade  = object ? object->FindBelow(ReviewBats[!m_IsRightBat]) : nullptr;
    // The largest float makes a missing blade farther away than any real one.
    if (!blade)
        return std::numeric_limits<float>::max();
    const Transform& box = blade->GetTransform();
    // In its own space the blade is a cube from -0.5 to 0.5, so clamping gives its nearest point:
    // (0.2, 0, 0.9) becomes (0.2, 0, 0.5). The distance is measured back in the world, where the
    // blade's scale doesn't distort it. A place inside gives about 0.
    return glm::distance(place, box.ToWorld(glm::clamp(box.ToLocal(place), Vector3(-0.5f), Vector3(0.5f))));
}

void BatsmanModel::ResetTriggers() const
{
    if (Animator* animator = m_Animator.Get())
        animator->ResetAllTriggers();
}

void BatsmanModel::Dress(const BatsmanStats& batsman) const
{
    const GameObject* object = m_Object.Get();
    if (!object)
        return;
    if (ShirtName* shirt = object->GetBelow<ShirtName>(true))
        shirt->Write(batsman.name, batsman.jerseyNumber);
}
