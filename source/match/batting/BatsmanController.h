#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/batting/BatsmanAnimation.h"
#include "match/batting/BattingStatus.h"
#include "match/batting/RunningTypes.h"

#include <string>

class Animator;
enum class BatCollisionType;
struct BatsmanStats;
struct SimulatedBallData;

// Both batsmen of a match. He who plays tells them what to do, or they decide it themselves for the computer; then they hit the
// ball and run. Their figures are those of MatchInfo.
class BatsmanController : public Component
{
    REFLECTED(BatsmanController);

public:
    using ShotType           = Defines::ShotType;
    using ProShotType        = Defines::ProShotType;
    using JoystickDirection  = Defines::JoystickDirection;
    using BatsmanHand        = Defines::BatsmanHand;
    using BatsmanType        = Defines::BatsmanType;
    using AnimationIndex     = ::BatsmanAnimation;
    using BattingStatus      = ::BattingStatus;
    using BatsmanStats       = ::BatsmanStats;
    using ButtonTag          = ::BattingButton;
    using RBW_States         = ::RBW_States;
    using RBWSpawnPointIndex = ::RBWSpawnPointIndex;

    void Init();   // the match scene is there
    void Reset();  // before every ball

    // Who bats. The two in the middle have the slots 0 and 1.

    int                 GetOnStrikeIndex() const;
    int                 GetNonStrikeIndex() const { return 1 - GetOnStrikeIndex(); }
    BatsmanHand         GetBatsmanOnStrikeHandType() const { return m_BatsmanOnStrikeHandType; }
    const BatsmanStats* GetOnStrikeBatsmanStats() const;  // none until he is chosen
    const BatsmanStats* GetNonStrikeBatsmanStats() const;
    const BatsmanStats* GetBatsmanOutStats() const;  // who got out on this ball, if anybody did
    GameObject*         GetOnStrikeBatsmanGameobject() const;
    GameObject*         GetOnNonStrikeBatsmanGameobject() const;
    GameObject*         GetBatsmanObjectForID(int id) const;
    Animator*           GetAnimatorController(bool isOnStrike) const;

    void SetUserBatsman(int selectedPlayerID, const std::string& userID_ML);  // the player's next one
    void SelectOpponentBatsMan();                                             // the computer's
    void SetBatsmanStatsForNets(BatsmanType batsmanType, BatsmanHand batsmanHand, bool overrideAnimator);
    void InitializeBatsmanObjects(int index, bool overrideAnimator);  // whoever has this slot now steps into it

    void SetModelScaleAndPosition();  // both take guard
    void SetNonStrikerBatsmanPosition();
    void ResetBatsmanPositionAfterCutscene();
    void HideBatsmen();
    void HideBatsmanOnStrike();

    void SetFacemapTexture(int strikeIndex);
    void SetBatTexture(bool onlyUserBat);
    void setMaterialsForOnStrikeBatsman(bool istransperant, float alpha);  // for cameras that look through him
    bool isCapActive() const;                                              // against spin nobody needs a helmet
    void setFieldingForbatsman(int fieldingMode, int fieldingType);

    // The batting player's controls. Indices are those of ShotType and ProShotType; 0 and 1 move to the left and to the right.

    void OnBowlingStarted();
    void setBattingControls();
    void HideHUDControls();
    void DisableBattingUIControls();
    void EnableBatsmanMoveButton(bool active);
    void SetBowlerMiniScreenActive(bool active);
    void SetRBWMiniScreenActive(bool active);

    void OnShotButtonClick(int shotType);
    void OnShotButtonClickKV(int shotType);
    void OnProShotButtonClick(int shotType);
    void OnMoveButtonClick(int index, bool bIsDoubleStepMove);

    static inline Listeners<JoystickDirection> onGetShotDirection;  // whenever he plays a shot

    // The shot

    ShotType       GetCurrentShotType() const { return m_CurrentShotType; }
    ProShotType    GetCurrentFootType() const { return m_CurrentProShotType; }  // Advanced: he leaves his crease
    AnimationIndex GetUserBattingShotIndex() const { return m_UserBattingShotIndex; }
    bool           GetIsUserShotPlayed() const { return mb_IsUserShotPlayed; }
    float          GetShotAngle() const;  // degrees: 0 past the keeper, 90 to a right-hander's leg side

    // The computer's batsmen. The ball calls the first when it is known where it will go, the second when it leaves the hand.
    void ResolveAIBatsmanMovement();
    void ResolveBatsmanAIShot();

    int   getAIBattingCaseIndex() const;  // from 1, careful, to 4, all or nothing
    int   getTestBattingCase() const;     // up to 5, which waits for the end of the day
    int   getTestBattingCaseNonStriker() const;
    float getBatsmanConfidence(int slot, bool meterUI) const;
    float GetBatsmanOnStrikeTechnique() const;
    bool  isCompulsoryEdge() const;  // the bowler has set him up

    // His bat. It is as easy to hit the ball as it is big.

    void        SetBatsmanPlayingDifficulty(bool isBasedOnShot, bool isExactSizeOfBat, bool forceoutEnable);
    void        DisableStrikerBatCollider();
    void        ResetPadColliderRadius();
    GameObject* GetBatColliderRoot() const;
    GameObject* GetBatColliderRoot_Replay() const;
    GameObject* GetClosestPointOnBat(BatCollisionType collisionType, Vector3 posInColl) const;

    // How they move

    void PlayBatsmanAnim(AnimationIndex animIndex, float speedOffset, bool isOnStrike);
    void playReady();  // the ball comes
    void OnTransitionToStanceAnimation();
    void OnTransitionToIdleAnimation();
    void OnAnimationFinished();
    void OnAnimationFinishedWithParam(int) {}
    void PlaySFXParent(const std::string& param);

    // Between the wickets

    void  OnBallHit(bool isBoundary, bool isThinEdge);  // the fielders have set off
    void  InitiateAIRBW(const SimulatedBallData& simulatedBallData, bool isFromKeeper, float extraTime);  // where it is met
    void  OnRunButtonClick(ButtonTag buttonTag);
    void  ShowRBWControls();
    void  HideUIRBWControls();
    void  OnBallThrowByFielder();
    bool  IsBatsmanRunning() const;
    bool  isBatmanCrossMidePitch() const;
    void  SetRBWBatsmenCrossedMidPitch();  // a catch or a throw decides by it who faces next
    bool  GetRBWHasCrossedMidPitch() const { return mb_RBWHasCrossedMidPitch; }
    int   GetRunsTakenWhileRunning() const { return m_RunsTakenWhileRunning; }
    float GetApplicableRun() const { return mf_ApplicableRun; }  // what the ball is worth
    float GetStrikerNormalizePosition() const;                   // from 0, his own end, to 1
    float GetNonStrikerNormalizePosition() const;

    bool IsBoundary   = false;  // the ball has reached it, or will
    bool IsBallCaught = false;

    // Out or not

    void    SetBatsmanOutEvent(BattingStatus outEvent);  // for this ball
    bool    GetIsOut() const { return mb_IsOut; }
    void    SetBallHitWicketWhileRBW(bool hasHit) { mb_BallHitWicketWhileRBW = hasHit; }  // a wicket was broken as they ran
    bool    GetBallHitWicketWhileRBW() const { return mb_BallHitWicketWhileRBW; }
    Routine CheckIfRunOut(bool isKeeper);  // whoever appeals starts it, in the fixed-step segment
    void    CheckOutOnStumping();          // the keeper has broken the wicket
    bool    GetIsRunOut() const { return mb_IsRunOut; }
    bool    GetIsRunOutThirdUmpire() const { return mb_IsRunOutThirdUmpire; }
    bool    GetIsOutStumping() const { return mb_IsOutStumping; }
    bool    GetIsStumpingThirdUmpire() const { return mb_IsStumpingThirdUmpire; }
    int     GetBatsmanIDRBW() const { return mi_BatsmanIDRBW; }  // who was judged; -1: nobody

private:
    BatsmanHand    m_BatsmanOnStrikeHandType = BatsmanHand::kRightHand;
    ShotType       m_CurrentShotType         = ShotType::Push;
    ProShotType    m_CurrentProShotType      = ProShotType::Frontfoot;
    AnimationIndex m_UserBattingShotIndex    = AnimationIndex::kReady;
    bool           mb_IsUserShotPlayed       = false;

    int   m_RunsTakenWhileRunning  = 0;
    float mf_ApplicableRun         = 0;
    bool  mb_RBWHasCrossedMidPitch = false;

    bool mb_IsOut                 = false;
    bool mb_BallHitWicketWhileRBW = false;
    bool mb_IsRunOut              = false;
    bool mb_IsRunOutThirdUmpire   = false;
    bool mb_IsOutStumping         = false;
    bool mb_IsStumpingThirdUmpire = false;
    int  mi_BatsmanIDRBW          = -1;
};
