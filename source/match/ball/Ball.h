#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallContact.h"
#include "match/ball/BallPath.h"
#include "match/ball/BallThrowInfo.h"
#include "match/ball/BallTypes.h"
#include "match/ball/Delivery.h"
#include "match/ball/SnickoRecordingData.h"
#include "match/gameplay/BallOutcome.h"

#include <optional>
#include <span>
#include <vector>

class BallThrow;
class Body;
class MeshRenderer;
class SphereCollider;
class TrailRenderer;
struct BowlerDeliveryConfigurationKV;
struct Contact;
struct LegBeforeCall;

// The ball of a match. From its release it knows where it will pitch, and where and when it will reach the batsman, the stumps
// and the keeper. After a contact its whole path is computed again, and the fielders plan by that.
//
// A contact is first decided, as a BallContact, and then applied; a replay only applies. The rules are in Delivery.h,
// BatContact.h, BallPath.h, BallThrow.h and BallLaws.h.
class Ball : public Component
{
    REFLECTED(Ball);

public:
    using BowlerType = ::BowlingStyle;

    // A ball's life

    void Reset();                                      // before each delivery
    void Activate(bool bThrowBall, bool enableTrail);  // leaves the bowler's hand, or is put away
    void DisableRigidBodyComponent(bool disableRenderer);
    void ShowTrailRenderer(bool bActive);

    CurrentBallState GetBallState() const { return m_CurrentBallState; }
    bool             GetIsBallReleased() const { return mb_IsBallReleased; }
    float            GetTimeSinceRelease() const { return mf_ElapsedTime; }
    float            GetRandomiser() const;        // the random value of this delivery, from 0 to 1
    bool             GetIsOnWayToBatsman() const;  // or past the striker, untouched
    Vector3          GetPosition() const;
    BallOutcome&     GetOutcome();  // the match's; without a match, the ball's own

    // Who faces the ball. Without an object, a batsman at the usual place is assumed.
    void                 SetStriker(GameObject* striker, Defines::BatsmanHand hand);
    Vector3              GetStrikerPosition() const;
    Defines::BatsmanHand GetStrikerHand() const { return m_StrikerHand; }

    // Bowling. `speedVariation` is where the speed bar stopped, from 0 to 1; `spinOrSwingIncreaseFactor` how much swing or spin
    // the bowler puts on the ball. After SetBallReleaseParameters or SetDelivery its whole way is known.
    void SetPitchPointPosition(Vector3 place) { m_PitchPointPosition = place; }  // call it before SetBallReleaseParameters
    void SetBallReleaseParameters(const BowlerDeliveryConfigurationKV& bdConfig, BowlerType bowlerType,
                                  Defines::BowlingDeliveryType bowlerSubType, float speedVariation, bool inverseBallParams,
                                  float spinOrSwingIncreaseFactor, Vector3 releasePosition);
    void SetDelivery(const Delivery& delivery);  // one that is already aimed
    void SetBowledPerfectly(bool isPerfect) { m_IsBowledPerfectly = isPerfect; }

    bool            GetIsBowledPerfectly() const { return m_IsBowledPerfectly; }  // the speed line was stopped in its best band
    const Delivery& GetDelivery() const { return m_Delivery; }
    Vector3         GetPitchPointPosition() const { return m_PitchPointPosition; }
    BallLineCategory GetBallLineCategory() const { return m_BallLineCategory; }
    Vector3          GetBallPredictedPosition() const { return mf_BallPredictedPositionInAIGrid; }  // at the batsman
    Vector3          GetPredictedPositionAtStumps() const { return m_PredictedPositionAtStumps; }
    bool             GetIsBouncedBall() const { return mb_IsBouncedBall; }  // a bouncer

    // Seconds from now until the ball reaches the batsman, or a place `deltaPosition` metres in front of him.
    float CalculateTotalTimeToReachBatsman(float deltaPosition) const;

    // Batting

    void       SetShot(const ShotIntent& shot) { m_Shot = shot; }
    int        GetCurrentShotIndex() const { return m_Shot.shotIndex; }  // -1: none yet
    bool       GetIsStrokeOffered() const;                               // a leave or a duck is none
    ShotTiming GetShotTiming() const { return m_Shot.timing; }
    float      getShotAngle() const;  // degrees off the bat: 0 past the keeper, 90 towards positive x

    // What the ball has touched

    void             ApplyContact(const BallContact& contact);
    void             ResolveByes(Vector3 normal);
    void             Hit(Vector3 place, Vector3 velocity);  // for callers without a delivery
    void             HitNet(Vector3 normal);                // the ball drops at the practice nets
    bool             GetHasHitBat() const { return m_Contacts.hasHitBat; }
    bool             GetHitBody() const { return m_Contacts.hasHitBody; }
    bool             GetHitPad() const { return m_Contacts.hasHitPad; }
    bool             GetHitStumps() const { return m_Contacts.hasHitStumps; }
    bool             GetIsThinEdge() const { return m_Contacts.withBat.isThinEdge; }
    bool             GetIsGoneThroughStumps() const { return m_Contacts.hasPassed; }  // past them, untouched
    BatCollisionType GetBatCollisionType() const { return m_Contacts.withBat.batSide; }
    bool             isInsideOrOutSideEdge() const { return m_Contacts.withBat.GetIsEdge(); }

    // Reviews

    const BallContact&         GetBatContact() const { return m_Contacts.withBat; }  // empty unless GetHasHitBat
    const BallContact&         GetLastContact() const { return m_Contacts.last; }
    const SnickoRecordingData& GetSnickoRecordingData() const { return m_SnickoRecordingData; }
    void                       ShowForReview(Vector3 position, Quaternion rotation);  // the ball stays there, untouched

    // The ball's way off the bat, the pads or the body

    const BallPath&                       GetPath() const { return m_Path; }
    const std::vector<SimulatedBallData>& GetBallData() const { return m_Path.GetPoints(); }
    Vector3                               GetVelocityOfBallInFV() const;
    float                                 getBallTraveledTime() const { return m_TotalTime; }
    bool                                  GetIsLyingStill() const;

    // Throws by the fielders

    BallThrowInfo GetBestThrowInfoFromFielder(Vector3 initialposition, std::span<const Vector3> bystanders = {}) const;
    // For the fixed-step segment.
    Routine       ThrowBallTowardsWicket(Vector3 startPosition, ThrowType throwType, bool isFlat = true);
    Routine       LobBack(Vector3 startPosition, bool isToKeeper);  // a dead ball, to the keeper or the bowler
    ThrowType     GetThrowType() const { return m_ThrowType; }
    void          OnBallPickUpByFielder(bool bIskeeper);
    void          EnableRigidBodyComponentForDropCatch();
    void          OnCelebrationJumpAnim(Vector3 initialPosition);

    // Carries the ball to an object, wherever that moves. `catcher` catches it there, by its method "catchTheBall". For the
    // fixed-step segment.
    Routine MoveOverSecondsToObject(Handle<GameObject> catcher, Handle<GameObject> moveToObject, float seconds);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    // The delivery
    void       Forecast();
    void       FlyToBatsman();
    void       PassStumps();
    BallPassed DecidePass();
    bool       GetIsCloseToBat() const;
    void       ApplyPass(const BallPassed& passed);
    void       RecordDRSObjectsData();

    // Contacts
    void                       OnTriggerEnter(const Contact* contact);
    std::optional<BallContact> DecideContact(const Contact& contact) const;
    BallContact                DecideBatContact(Vector3 placeInBat) const;
    void                       ResolveBatCollision(const BallContact& contact);
    LegBeforeCall              JudgeLegBefore() const;  // as the umpire sees it
    void                       ResolvePadCollision(const BallContact& contact);
    void                       ResolveBodyCollision(const BallContact& contact);
    void                       ResolveStumpsBatsmanCollsion(const BallContact& contact);
    void                       DropOffBatsman(const BallContact& contact);
    void                       Deflect(const BallContact& contact, CurrentBallState state);

    // The start of a path
    struct Launch
    {
        Vector3 place    = Zero;
        Vector3 velocity = Zero;
        bool    isLively = false;  // off the bat the ball bounces higher
        float   seconds  = 0;      // of this path that have already passed
    };
    void FlyOn(const Launch& launch, CurrentBallState state);
    void FlyFromBat();
    void DecideBoundary();

    Routine Fly(BallThrow way);  // until the ball arrives, or something else has taken hold of it

    void Show(Vector3 place);
    void Turn(float step);
    void SetReach(float radius);  // how near something must be to touch the ball

    Handle<Body>           m_RigidBody;
    Handle<SphereCollider> m_Collider;
    Handle<TrailRenderer>  m_TrailRenderer;
    Handle<MeshRenderer>   m_Renderer;
    BallOutcome            m_OwnOutcome;  // used where there is no match

    Handle<GameObject>   m_Striker;
    Defines::BatsmanHand m_StrikerHand = Defines::BatsmanHand::kRightHand;
    ShotIntent           m_Shot;

    CurrentBallState m_CurrentBallState = CurrentBallState::InBowlerView;
    bool             mb_IsBallReleased  = false;
    float            mf_ElapsedTime     = 0;     // seconds since the release
    Vector3          m_Spin             = Zero;  // radians a second; only for the look

    Vector3             m_PitchPointPosition = Zero;
    Delivery            m_Delivery;
    BallLineCategory    m_BallLineCategory               = BallLineCategory::None;
    BallHeightAtBatsman m_BallHeightAtBatsman            = BallHeightAtBatsman::None;
    Vector3             mf_BallPredictedPositionInAIGrid = Zero;
    Vector3             m_PredictedPositionAtStumps      = Zero;
    bool                m_IsBowledPerfectly              = false;
    bool                m_IsPastBatsman                  = false;
    bool                mb_IsBouncedBall                 = false;

    // What the ball has touched since it was bowled
    struct Contacts
    {
        BallContact withBat, last;
        bool        hasHitBat    = false;
        bool        hasHitBody   = false;
        bool        hasHitPad    = false;
        bool        hasHitStumps = false;
        bool        hasHitGround = false;
        bool        hasPassed    = false;  // the stumps, untouched

        bool GetIsUntouched() const { return !(hasHitBat || hasHitBody || hasHitPad || hasHitStumps); }
    };
    Contacts            m_Contacts;
    SnickoRecordingData m_SnickoRecordingData;

    BallPath  m_Path;
    float     m_Force                 = 0;
    float     m_TotalTime             = 0;  // seconds since the path began
    float     m_SecondsToBoundaryCall = 0;
    bool      m_IsBoundaryDecided     = false;
    ThrowType m_ThrowType             = ThrowType::kNone;
};

// The ball in somebody's hand looks like the one that is bowled.
void ShowHeldBall(const Handle<GameObject>& held, bool isShown);
