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
#include "match/ball/BatContact.h"
#include "match/ball/Delivery.h"
#include "match/gameplay/BallOutcome.h"

#include <optional>
#include <vector>

class Body;
class MeshRenderer;
class TrailRenderer;
struct Contact;

// The ball of a match. The bowler gives it its parameters and lets it go; it then knows at once where it will pitch, and where
// and when it will reach the batsman, the stumps and the keeper. What it touches on the way decides what becomes of it: off
// the bat its whole path is known again, and the fielders choose by that.
//
// It only carries out what is decided: Delivery.h, BatContact.h, BallPath.h, BallThrow.h and BallLaws.h decide.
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
    using SimulatedBallData   = ::SimulatedBallData;

    // A ball's life

    void Reset();                                      // the last one is over
    void Activate(bool bThrowBall, bool enableTrail);  // leaves the bowler's hand, or is put away
    void DisableRigidBodyComponent(bool disableRenderer);
    void ShowTrailRenderer(bool bActive);

    CurrentBallState GetBallState() const { return m_CurrentBallState; }
    void             SetBallState(CurrentBallState state) { m_CurrentBallState = state; }
    bool             GetIsBallReleased() const { return mb_IsBallReleased; }
    float            GetTimeSinceRelease() const { return mf_ElapsedTime; }
    float            GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1
    void             SetRandomiser(float randomiser) { m_Randomiser = randomiser; }
    Vector3          GetPosition() const;
    BallOutcome&     GetOutcome();  // the match's; without one, its own

    // Who faces it. None: somebody who stands where batsmen do.
    void                 SetStriker(GameObject* striker, Defines::BatsmanHand hand, float technique = OrdinaryTechnique,
                                    Defines::BatsmanType type = Defines::BatsmanType::kBalanced);
    Vector3              GetStrikerPosition() const;
    Defines::BatsmanHand GetStrikerHand() const { return m_StrikerHand; }

    // Bowling. `speedVariation` is where the speed bar stopped, from 0 to 1; `spinOrSwingIncreaseFactor` how much swing or spin
    // he gives it. From here on its whole way is known.
    void SetPitchPointPosition(Vector3 place) { m_PitchPointPosition = place; }  // before that
    void SetBallReleaseParameters(const GameDataReader::BowlerDeliveryConfigurationKV& bdConfig, BowlerType bowlerType,
                                  Defines::BowlingDeliveryType bowlerSubType, float speedVariation, bool inverseBallParams,
                                  float spinOrSwingIncreaseFactor, Vector3 releasePosition);

    const Delivery&     GetDelivery() const { return m_Delivery; }
    Vector3             GetPitchPointPosition() const { return m_PitchPointPosition; }
    BallLengthCategory  GetBallLengthCategory() const { return m_BallLengthCategory; }
    BallLineCategory    GetBallLineCategory() const { return m_BallLineCategory; }
    BallHeightAtBatsman GetBallHeightAtBatsman() const { return m_BallHeightAtBatsman; }
    Vector3             GetBallPredictedPosition() const { return mf_BallPredictedPositionInAIGrid; }  // at the batsman
    Vector3             GetPredictedPositionAtStumps() const { return m_PredictedPositionAtStumps; }
    bool                GetIsBouncedBall() const { return mb_IsBouncedBall; }  // a bouncer

    // Seconds from now until it reaches the batsman, or a place `deltaPosition` metres before him.
    float CalculateTotalTimeToReachBatsman(float deltaPosition);
    float GetTotalTimeToReachBatsman() const { return mf_TotalTimeToReachBatsman; }

    // Batting. Whoever plays a shot says which one, where it shall go and how far off its moment it is: seconds, early ones
    // above 0. Without a direction it goes where such shots go.
    void ResolveBatsmanUserShot(int shotIndex, float angleY);
    void CalculateTimingMeterParameters(float shotPlayedAtTime, bool isForceOut);

    int                 GetCurrentShotIndex() const { return m_CurrentShotIndex; }  // -1: none yet
    void                SetCurrentShotIndex(int shotIndex) { m_CurrentShotIndex = shotIndex; }
    void                SetShotDirection(float degrees) { m_ShotDirection = degrees; }
    const TimingWindow& GetTimingWindow() const { return m_TimingWindow; }
    ShotTiming          GetShotTiming() const { return m_ShotTiming; }
    float               getShotAngle() const { return m_ShotAngleY; }  // degrees: 0 past the keeper, 90 to the right of him

    // What it has met

    void             ResolveBatCollision(BatCollisionType collisionType, bool isThinEdge);
    void             ResolvePadCollision();
    void             ResolveBodyCollision();
    void             ResolveStumpsBatsmanCollsion();
    void             ResolveByes(Vector3 normal);
    void             Hit(Vector3 place, Vector3 velocity);  // by whoever has no delivery for it
    bool             GetHasHitBat() const { return m_Contacts.hasHitBat; }
    bool             GetHitBody() const { return m_Contacts.hasHitBody; }
    bool             GetHitPad() const { return m_Contacts.hasHitPad; }
    bool             GetHitStumps() const { return m_Contacts.hasHitStumps; }
    bool             GetHitGround() const { return m_Contacts.hasHitGround; }
    bool             GetIsThinEdge() const { return m_Contacts.isThinEdge; }
    bool             GetIsGoneThroughStumps() const { return m_Contacts.hasPassed; }  // past them, untouched
    BatCollisionType GetBatCollisionType() const { return m_Contacts.type; }
    bool             isInsideOrOutSideEdge() const;

    // Its way off the bat, the pads or the body

    const BallPath&                       GetPath() const { return m_Path; }
    const std::vector<SimulatedBallData>& GetBallData() const { return m_Path.GetPoints(); }
    Vector3                               GetVelocityOfBallInFV() const;
    float                                 GetForceAfterHit() const { return m_Force; }  // its speed when it left
    float                                 getBallTraveledTime() const { return m_TotalTime; }

    // The fielders have it

    BallThrowInfo GetBestThrowInfoFromFielder(Vector3 initialposition) const;
    Routine       ThrowBallTowardsWicket(Vector3 startPosition, ThrowType throwType);  // for the fixed-step segment
    ThrowType     GetThrowType() const { return m_ThrowType; }
    void          OnBallPickUpByFielder(bool bIskeeper);
    void          EnableRigidBodyComponentForDropCatch();
    void          OnCelebrationJumpAnim(Vector3 initialPosition);

    // Carried to a place, or to an object wherever that goes, and perhaps caught there by `objectCalled`, which is told
    // "catchTheBall". For the fixed-step segment.
    Routine MoveOverSeconds(Handle<GameObject> objectCalled, Vector3 end, float seconds, BallActionAfterMove action);
    Routine MoveOverSecondsToObject(Handle<GameObject> objectCalled, Handle<GameObject> moveToObject, float seconds,
                                    BallActionAfterMove action);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    // The delivery
    void Forecast();
    void FlyToBatsman();
    void PassStumps();

    // Contacts
    void OnTriggerEnter(const Contact* contact);
    void MeetBat(const Contact& contact);
    void DropOffBatsman(float kept);
    void FlyOn(Vector3 velocity, bool isLively, CurrentBallState state);
    bool GetIsStrokeOffered() const;
    void CountShot(const GameDataReader::BatsmanShotData& shot) const;

    void FlyFromBat();
    void DecideBoundary();

    void FinishMove(Handle<GameObject> objectCalled, BallActionAfterMove action);
    void Show(Vector3 place);
    void Turn(float step);

    Handle<Body>          m_RigidBody;
    Handle<TrailRenderer> m_TrailRenderer;
    Handle<MeshRenderer>  m_Renderer;
    BallOutcome           m_OwnOutcome;  // where there is no match

    Handle<GameObject>   m_Striker;
    Defines::BatsmanHand m_StrikerHand      = Defines::BatsmanHand::kRightHand;
    float                m_StrikerTechnique = OrdinaryTechnique;
    Defines::BatsmanType m_StrikerType      = Defines::BatsmanType::kBalanced;

    CurrentBallState m_CurrentBallState = CurrentBallState::InBowlerView;
    float            m_Randomiser       = 0;
    bool             mb_IsBallReleased  = false;
    float            mf_ElapsedTime     = 0;     // seconds since the release
    Vector3          m_Spin             = Zero;  // radians a second, as it looks

    Vector3             m_PitchPointPosition = Zero;
    Delivery            m_Delivery;
    BallLengthCategory  m_BallLengthCategory             = BallLengthCategory::None;
    BallLineCategory    m_BallLineCategory               = BallLineCategory::None;
    BallHeightAtBatsman m_BallHeightAtBatsman            = BallHeightAtBatsman::None;
    Vector3             mf_BallPredictedPositionInAIGrid = Zero;
    Vector3             m_PredictedPositionAtStumps      = Zero;
    float               mf_TotalTimeToReachBatsman       = 0;
    bool                mb_IsBouncedBall                 = false;

    int                  m_CurrentShotIndex = -1;
    std::optional<float> m_ShotDirection;
    TimingWindow         m_TimingWindow;
    ShotTiming           m_ShotTiming = ShotTiming::EARLY;
    float                m_ShotAngleY = 0;

    // What it has met since it was bowled
    struct Contacts
    {
        BatCollisionType type         = BatCollisionType::NONE;  // with the bat
        bool             isThinEdge   = false;
        bool             hasHitBat    = false;
        bool             hasHitBody   = false;
        bool             hasHitPad    = false;
        bool             hasHitStumps = false;
        bool             hasHitGround = false;
        bool             hasPassed    = false;  // the stumps, untouched

        bool GetIsUntouched() const { return !(hasHitBat || hasHitBody || hasHitPad || hasHitStumps); }
    };
    Contacts m_Contacts;

    BallPath  m_Path;
    float     m_Force             = 0;
    float     m_TotalTime         = 0;  // seconds since the path began
    float     m_StepLeft          = 0;  // seconds that a contact leaves of its step
    bool      m_IsBoundaryDecided = false;
    ThrowType m_ThrowType         = ThrowType::kNone;
};
