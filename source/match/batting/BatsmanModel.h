#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "match/ball/BallContact.h"
#include "match/ball/SnickoRecordingData.h"
#include "match/batting/RunOut.h"

class Animator;
class BatRenderersRef;
class BoxCollider;
class Drawable;
class GameObject;
enum class BatsmanAnimation;
struct BatsmanStats;

// A batsman's model, with the parts of it that the match moves and measures. Any of them may be missing.
class BatsmanModel
{
public:
    BatsmanModel() = default;
    explicit BatsmanModel(GameObject& object);

    GameObject* GetObject() const { return m_Object.Get(); }
    Animator*   GetAnimator() const { return m_Animator.Get(); }
    Vector3     GetPosition() const;
    void        SetPose(Vector3 position, Quaternion rotation) const;

    // TakeGuard: ready to bat, and the ball can touch him. CarryBat: stands or runs with the bat in one hand, and the ball
    // passes through him.
    void TakeGuard(Defines::BatsmanHand hand);
    void CarryBat(bool isInRightHand);

    BoxCollider*  GetBatCollider() const;  // the right- or left-hander's, whichever is in use
    void          SetBatSize(Vector3 size) const;
    void          DisableBat() const;
    void          EnableBody(bool isEnabled) const;  // and the pads
    GameObject*   GetBat() const;                    // the bone that carries it
    GroundedParts GetGroundedParts() const;

    void Play(BatsmanAnimation animation) const;  // any animation except a shot
    void ResetTriggers() const;
    void KeepBatInHand() const;                      // call it after every new pose
    void LookAt(Vector3 place, float weight) const;  // turns the head; call it after every new pose

    // Reviews
    void        SetPose(const ActorPose& pose) const;
    GameObject* ShowHotSpot(const BallContact& contact) const;  // on his bat or pad; null without a mark
    void        HideHotSpots() const;
    float       GetDistanceToBat(Vector3 place) const;  // from the bat's blade, in metres

    void Dress(const BatsmanStats& batsman) const;

private:
    void ShowBat(bool isRight);

    Handle<GameObject>      m_Object;
    Handle<Animator>        m_Animator;
    Handle<BatRenderersRef> m_Parts;
    Handle<BoxCollider>     m_RightBatCollider, m_LeftBatCollider;
    Handle<GameObject>      m_RightBatTip, m_LeftBatTip;
    Handle<GameObject>      m_RightHand, m_LeftHand, m_Head;
    Handle<Drawable>        m_RightBat, m_LeftBat;
    bool                    m_IsRightBat = true;  // which of the two bats is visible
};
