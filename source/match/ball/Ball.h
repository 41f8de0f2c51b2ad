#pragma once

#include "core/defines/PlayDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallPath.h"
#include "match/ball/BallThrowInfo.h"
#include "match/ball/BallTypes.h"
#include "match/ball/Delivery.h"

class Body;
class Collider;
class SphereCollider;
class Stumps;
class TrailRenderer;
struct Contact;

// The ball of a match. The bowler gives it its parameters and lets it go; it then knows at once where it will pitch, and where
// and when it will reach the batsman, the stumps and the keeper. What it touches on the way decides what becomes of it: off
// the bat its whole path is known again, and the fielders choose by that.
//
// It only carries out what is decided: Delivery.h, BatContact.h, BallPath.h, BallThrow.h and LegBefore.h decide.
class Ball : public Component
{
    REFLECTED(Ball);

public:
    using CurrentBallState    = ::CurrentBallState;
    using BowlerType          = ::BowlingStyle;
    using BallLengthCategory  = ::BallLengthCategory;
    using BallLineCategory    = ::BallLineCategory;
    using BallHeightAtBatsman = ::BallHeightAtBatsman;
    using BatCollisionType    = ::BatCollisionType;
    using ShotTiming          = ::ShotTiming;
    using ThrowType           = ::ThrowType;
    using DRSStates           = ::DRSStates;
    using ReviewType          = ::ReviewType;
    using SimulatedBallData   = ::SimulatedBallData;

    // A ball's life

    void Initialize();                                 // for a delivery from where it lies
    void Reset();                                      // the ball is over
    void Activate(bool bThrowBall, bool enableTrail);  // leaves the bowler's hand, or is put away
    void DisableRigidBodyComponent(bool disableRenderer);
    void ShowTrailRenderer(bool bActive);

    CurrentBallState GetBallState() const { return m_CurrentBallState; }
    void             SetBallState(CurrentBallState state) { m_CurrentBallState = state; }
    DRSStates        GetDRSState() const { return m_DRSState; }
    void             SetDRSState(DRSStates state) { m_DRSState = state; }
    bool             GetIsBallReleased() const { return mb_IsBallReleased; }
    float            GetTimeSinceRelease() const { return mf_ElapsedTime; }
    float            GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1
    void             SetRandomiser(float randomiser) { m_Randomiser = randomiser; }
    float            GetBallRadius() const;

    // Bowling. `speedVariation` is where the speed bar stopped, from 0 to 1; `spinOrSwingIncreaseFactor` how much he gives it.
    void SetBallReleaseParameters(const GameDataReader::BowlerDeliveryConfigurationKV& bdConfig, BowlerType bowlerType,
                                  Defines::BowlingDeliveryType bowlerSubType, float speedVariation, bool inverseBallParams,
                                  float spinOrSwingIncreaseFactor, Vector3 releasePosition);
    void SetPitchPointPosition(Vector3 place);         // where there is no pitch cursor to ask
    BallLengthCategory CaluclateBallLengthCategory();  // of where the cursor is now

    Vector3             GetPitchPointPosition() const { return m_Delivery.pitchPoint; }
    const Delivery&     GetDelivery() const { return m_Delivery; }
    BallLengthCategory  GetBallLengthCategory() const { return m_BallLengthCategory; }
    BallLineCategory    GetBallLineCategory() const { return m_BallLineCategory; }
    BallHeightAtBatsman GetBallHeightAtBatsman() const { return m_BallHeightAtBatsman; }
    Vector3             GetBallPredictedPosition() const { return mf_BallPredictedPositionInAIGrid; }  // at the batsman
    Vector3             GetPredictedPositionAtStumps() const { return m_PredictedPositionAtStumps; }
    Vector3             GetKeeperResolveBallPos() const { return m_KeeperResolveBallPos; }
    float               GetKeeperResolveTime() const { return m_KeeperResolveTime; }  // seconds from the release
    bool                GetIsBouncedBall() const { return mb_IsBouncedBall; }         // a bouncer

    // Seconds from now until it reaches the batsman, or a place `deltaPosition` metres before him.
    float CalculateTotalTimeToReachBatsman(float deltaPosition);
    float GetTotalTimeToReachBatsman() const { return mf_TotalTimeToReachBatsman; }

    // Batting. The shot that meets the ball, and how far off its moment it was: seconds, early ones above 0.
    void       ResolveBatsmanUserShot(int shotIndex, float angleY);
    void       CalculateTimingMeterParameters(float shotPlayedAtTime, bool isForceOut);
    int        GetCurrentShotIndex() const { return m_CurrentShotIndex; }
    void       SetCurrentShotIndex(int shotIndex) { m_CurrentShotIndex = shotIndex; }
    ShotTiming GetShotTiming() const { return m_ShotTiming; }
    void       SetShotTiming(ShotTiming timing) { m_ShotTiming = timing; }
    float      GetShotSpeed() const { return m_ShotSpeed; }  // of the shot's clip
    void       SetShotSpeed(float speed) { m_ShotSpeed = speed; }
    float      getShotAngle() const { return m_ShotAngleY; }  // degrees: 0 past the keeper, 90 to a right-hander's leg side

    // Contacts
    void             ResolveBatCollision(BatCollisionType collisionType, bool isThinEdge);
    void             ResolvePadCollision(const Collider* collider);
    void             ResolveBodyCollision();
    void             ResolveStumpsBatsmanCollsion();
    void             ResolveByes(Vector3 normal);
    bool             GetHasHitBat() const { return mb_HitBat; }
    void             SetHasHitBat(bool hasHit) { mb_HitBat = hasHit; }
    bool             GetHitBody() const { return mb_HitBody; }
    bool             GetHitPad() const { return mb_HitPad; }
    bool             GetHitStumps() const { return mb_HitStumps; }
    void             SetHitStumps(bool hasHit) { mb_HitStumps = hasHit; }
    bool             GetHitGround() const { return mb_HitGround; }
    bool             GetBallHitFielder() const { return m_IsHitFielder; }
    void             SetBallHitFielder(bool hasHit) { m_IsHitFielder = hasHit; }
    bool             GetIsThinEdge() const { return mb_IsThinEdge; }
    bool             GetIsGoneThroughStumps() const { return mb_IsGoneThroughStumps; }  // past them, untouched
    BatCollisionType GetBatCollisionType() const { return m_BatCollisionType; }
    bool             isInsideOrOutSideEdge() const;
    bool             GetIsLBW() const { return mb_IsLBW; }
    bool             GetIsLBWAppeal() const { return mb_IsLBWAppeal; }
    void             SetIsLBWAppeal(bool isAppeal) { mb_IsLBWAppeal = isAppeal; }
    bool             GetLBWOutOriginalDecision() const { return mb_LBWOutOriginalDecision; }
    bool             GetIsEdgeOutAppeal() const { return mb_IsEdgeOutAppeal; }
    void             SetIsEdgeOutAppeal(bool isAppeal) { mb_IsEdgeOutAppeal = isAppeal; }
    bool             GetIsEdgeOutOriginalDecision() const { return mb_IsEdgeOutOriginalDecision; }

    // Off the bat, pads or body
    const std::vector<SimulatedBallData>& GetBallData() const { return m_Path.GetPoints(); }
    const BallPath&                       GetPath() const { return m_Path; }
    Vector3                               GetFirstBouncePosition() const;  // zero if it has none
    Vector3                               GetVelocityOfBallInFV() const;
    float                                 GetForceAfterHit() const { return m_Force; }  // its speed then
    float                                 getBallTraveledTime() const { return m_TotalTime; }

    // The fielders have it
    BallThrowInfo GetBestThrowInfoFromFielder(Vector3 initialposition) const;
    Routine       ThrowBallTowardsWicket(Vector3 startPosition, ThrowType throwType);  // for the fixed-step segment
    ThrowType     GetThrowType() const { return m_ThrowType; }
    void          OnBallPickUpByFielder(bool bIskeeper);
    void          EnableRigidBodyComponentForDropCatch();
    void          OnCelebrationJumpAnim(Vector3 initialPosition);

    // Carried to a place, or to an object wherever that goes, and perhaps caught there by the fielder `objectCalled`. For the
    // fixed-step segment.
    Routine MoveOverSeconds(Handle<GameObject> objectCalled, Vector3 end, float seconds, BallActionAfterMove action);
    Routine MoveOverSecondsToObject(Handle<GameObject> objectCalled, Handle<GameObject> moveToObject, float seconds,
                                    BallActionAfterMove action);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    void OnTriggerEnter(const Contact* contact);

    Delivery            m_Delivery;
    BallLengthCategory  m_BallLengthCategory             = BallLengthCategory::None;
    BallLineCategory    m_BallLineCategory               = BallLineCategory::None;
    BallHeightAtBatsman m_BallHeightAtBatsman            = BallHeightAtBatsman::None;
    Vector3             mf_BallPredictedPositionInAIGrid = Zero;
    Vector3             m_PredictedPositionAtStumps      = Zero;
    Vector3             m_KeeperResolveBallPos           = Zero;
    float               m_KeeperResolveTime              = 0;
    float               mf_TotalTimeToReachBatsman       = 0;
    bool                mb_IsBouncedBall                 = false;

    CurrentBallState m_CurrentBallState = CurrentBallState::InBowlerView;
    DRSStates        m_DRSState         = DRSStates::kNone;
    float            m_Randomiser       = 0;
    float            mf_ElapsedTime     = 0;  // seconds since the release
    bool             mb_IsBallReleased  = false;

    int        m_CurrentShotIndex = -1;  // none
    ShotTiming m_ShotTiming       = ShotTiming::EARLY;
    float      m_ShotSpeed        = 1;
    float      m_ShotAngleY       = 0;

    BatCollisionType m_BatCollisionType           = BatCollisionType::NONE;
    bool             mb_HitBat                    = false;
    bool             mb_HitBody                   = false;
    bool             mb_HitPad                    = false;
    bool             mb_HitStumps                 = false;
    bool             mb_HitGround                 = false;
    bool             m_IsHitFielder               = false;
    bool             mb_IsThinEdge                = false;
    bool             mb_IsGoneThroughStumps       = false;
    bool             mb_IsLBW                     = false;
    bool             mb_IsLBWAppeal               = false;
    bool             mb_LBWOutOriginalDecision    = false;
    bool             mb_IsEdgeOutAppeal           = false;
    bool             mb_IsEdgeOutOriginalDecision = false;

    BallPath  m_Path;
    float     m_Force     = 0;
    float     m_TotalTime = 0;  // seconds since it left the bat, pads or body
    ThrowType m_ThrowType = ThrowType::kNone;
};
