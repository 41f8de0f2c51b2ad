#pragma once

#include "core/defines/BatsmanAnimation.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/batting/BatsmanModel.h"
#include "match/batting/BatsmanStats.h"
#include "match/batting/BetweenWickets.h"
#include "match/batting/StrokeReach.h"
#include "match/gameplay/BallOutcome.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

class Ball;
class MatchInfo;
class UIBattingControl;
struct Clip;
struct InningsData;
struct SimulatedBallData;

// Both batsmen of a match. He who plays tells them what to do, or they decide it themselves for the computer; then they hit the
// ball and run. Their figures are those of MatchInfo, and what comes of the ball stands in BallOutcome.
//
// It only carries out what is decided: UserShot.h, ComputerShot.h, ComputerBatsman.h, BatReach.h, Running.h and RunOut.h decide.
class BatsmanController : public Component
{
    REFLECTED(BatsmanController);

public:
    using ShotType          = Defines::ShotType;
    using ProShotType       = Defines::ProShotType;
    using JoystickDirection = Defines::JoystickDirection;
    using BatsmanHand       = Defines::BatsmanHand;
    using BatsmanType       = Defines::BatsmanType;
    using AnimationIndex    = ::BatsmanAnimation;
    using BattingStatus     = ::BattingStatus;
    using BatsmanStats      = ::BatsmanStats;
    using ButtonTag         = ::BattingButton;
    using RBW_States        = ::RBW_States;

    void Init();   // finds the models; otherwise the first ball does
    void Reset();  // before every ball: both take guard

    // Who bats. The two in the middle have the slots 0 and 1.

    int                 GetOnStrikeIndex() const;
    int                 GetNonStrikeIndex() const { return 1 - GetOnStrikeIndex(); }
    BatsmanHand         GetBatsmanOnStrikeHandType() const { return m_BatsmanOnStrikeHandType; }
    const BatsmanStats* GetOnStrikeBatsmanStats() const { return GetStats(GetOnStrikeIndex()); }  // none until he is chosen
    const BatsmanStats* GetNonStrikeBatsmanStats() const { return GetStats(GetNonStrikeIndex()); }
    const BatsmanStats* GetBatsmanOutStats() const;  // who got out on this ball, if anybody did
    GameObject*         GetOnStrikeBatsmanGameobject() const { return GetStriker().GetObject(); }
    GameObject*         GetOnNonStrikeBatsmanGameobject() const { return GetNonStriker().GetObject(); }
    GameObject*         GetBatsmanObjectForID(int id) const;
    Animator*           GetAnimatorController(bool isOnStrike) const { return GetModel(isOnStrike).GetAnimator(); }

    void SetBatsmanStatsForNets(BatsmanType batsmanType, BatsmanHand batsmanHand);  // one who is alone there
    void InitializeBatsmanObjects(int index);                                       // whoever has this slot now steps into it
    void SetFacemapTexture(int strikeIndex);                                        // he looks like himself

    void SetModelScaleAndPosition();  // both take guard
    void SetNonStrikerBatsmanPosition();
    void ResetBatsmanPositionAfterCutscene() { SetModelScaleAndPosition(); }
    void HideBatsmen();
    void HideBatsmanOnStrike();

    // The batting player's controls. Indices are those of ShotType and ProShotType; 0 and 1 move to the left and to the right.

    void OnBowlingStarted();
    void setBattingControls();
    void HideHUDControls();
    void DisableBattingUIControls() { HideHUDControls(); }

    void OnShotButtonClick(int shotType);
    void OnProShotButtonClick(int shotType);
    void OnMoveButtonClick(int index, bool bIsDoubleStepMove);

    static inline Listeners<JoystickDirection> onGetShotDirection;  // whenever he plays a shot

    // The shot

    ShotType       GetCurrentShotType() const { return m_CurrentShotType; }
    ProShotType    GetCurrentFootType() const { return m_CurrentProShotType; }
    AnimationIndex GetUserBattingShotIndex() const { return m_UserBattingShotIndex; }
    bool           GetIsUserShotPlayed() const { return mb_IsUserShotPlayed; }

    // The bowler is about to let it go, and everybody sees where it will pitch.
    void OnBallComing();

    // The computer's batsmen: a step across before the ball comes, and the shot when it has left the hand.
    void ResolveAIBatsmanMovement();
    void ResolveBatsmanAIShot();

    int   getAIBattingCaseIndex() const;  // from 1, careful, to 4, all or nothing
    int   getTestBattingCase() const;     // up to 5, which waits for the end of the day
    float getBatsmanConfidence(int slot, bool meterUI) const;
    float GetBatsmanOnStrikeTechnique() const;
    bool  isCompulsoryEdge() const;  // the bowler has set him up

    // His bat. It is as easy to hit the ball as it is big.

    void         SetBatsmanPlayingDifficulty(bool isExactSizeOfBat, bool forceoutEnable);
    void         DisableStrikerBatCollider() { GetStriker().DisableBat(); }
    BoxCollider* GetBatColliderRoot() const { return GetStriker().GetBatCollider(); }

    // How they move. Shots begin later or faster by `speedOffset`, the seconds by which they are early.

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
    void  HideUIRBWControls() { HideHUDControls(); }
    bool  IsBatsmanRunning() const { return m_Run.GetIsRunning(); }
    bool  isBatmanCrossMidePitch() const { return m_Run.GetHaveCrossed(); }
    void  SetRBWBatsmenCrossedMidPitch();  // at a catch or a throw: it decides who faces next
    int   GetRunsTakenWhileRunning() const { return m_Run.GetRuns(); }
    float GetApplicableRun() const { return mf_ApplicableRun; }  // what the ball is worth
    float GetStrikerNormalizePosition() const;                   // from 0, his own end, to 1
    float GetNonStrikerNormalizePosition() const;

    // Out or not

    void    SetBatsmanOutEvent(BattingStatus outEvent);  // for this ball
    bool    GetIsOut() const;
    void    SetBallHitWicketWhileRBW(bool isAtStrikersEnd);  // a wicket is put down as they run
    bool    GetBallHitWicketWhileRBW() const { return m_Run.GetIsWicketBroken(); }
    Routine CheckIfRunOut(bool isKeeper);  // whoever appeals starts it, in the fixed-step segment
    void    CheckOutOnStumping();          // the keeper has broken the wicket
    bool    GetIsRunOut() const { return m_Run.GetCall().isOut; }
    bool    GetIsRunOutThirdUmpire() const { return m_Run.GetCall().isReferred; }
    bool    GetIsOutStumping() const { return m_Stumping.isOut; }
    bool    GetIsStumpingThirdUmpire() const { return m_Stumping.isReferred; }
    int     GetBatsmanIDRBW() const;  // who was judged; -1: nobody

protected:
    void OnStart() override;
    void OnStep() override;

private:
    const BatsmanStats* GetStats(int slot) const;
    const BatsmanModel& GetModel(bool isOnStrike) const { return isOnStrike ? GetStriker() : GetNonStriker(); }
    const BatsmanModel& GetStriker() const { return m_Models[static_cast<std::size_t>(GetOnStrikeIndex())]; }
    BatsmanModel&       GetStriker() { return m_Models[static_cast<std::size_t>(GetOnStrikeIndex())]; }
    const BatsmanModel& GetNonStriker() const { return m_Models[static_cast<std::size_t>(GetNonStrikeIndex())]; }
    BatsmanModel&       GetNonStriker() { return m_Models[static_cast<std::size_t>(GetNonStrikeIndex())]; }
    Ball*               GetBall() const;
    static MatchInfo*   GetMatch();
    BallOutcome&        GetOutcome() const;
    bool                GetIsUserBatting() const;
    static std::string  GetDifficulty();
    Routine             LoadShots();

    // Input
    void ReadControls();
    void ReadShot(UIBattingControl& controls);
    void PlayWithStick(ShotType shotType);
    void PlayUserShot(float screenDegrees);
    bool GetCanPlay() const;
    bool GetIsSeenFromBehind() const;
    void LeaveBall();
    void ShowShotControls();
    void ShowRunButtons();
    void OnMoveToLeft() { OnMoveButtonClick(0, false); }
    void OnMoveToRight() { OnMoveButtonClick(1, false); }
    void OnStartRun() { OnRunButtonClick(ButtonTag::kButtonStartRunning); }
    void OnCancelRun() { OnRunButtonClick(ButtonTag::kButtonCancelRunning); }
    void OnDive() { OnRunButtonClick(ButtonTag::kButtonDiveRBW); }

    // Moving across, in metres
    static constexpr float OneStep = 0.23f, TwoSteps = 0.52f;
    void                   Step(float metres);
    void                   MoveAcross(float metres, float seconds);
    void                   AdvanceStep(float seconds);

    // Shots
    Vector2     GetBallInGrid() const;
    void        MeetBall(const GameDataReader::BatsmanShotData& shot, const Clip& clip, float speed);
    float       GetEdgePercent(const GameDataReader::BatsmanShotData& shot, Vector2 miss) const;
    bool        GetIsTimingPerfect() const;
    int         GetBattingCaseNow() const;
    void        TimeComputerShot(const GameDataReader::BatsmanShotData& shot, int battingCase);
    void        PlayLater(AnimationIndex animation, float seconds);
    static void CountShot(InningsData& innings, ShotType type);
    void        OnStrikerPosed();

    // Running
    void AdvanceRun(float seconds);
    bool GetIsDangerAtStrikersEnd() const;

    Handle<UIBattingControl>                            m_UIBattingControl;
    mutable Handle<Ball>                                m_Ball;
    std::array<BatsmanModel, 2>                         m_Models;
    BatsmanModel                                        m_SpareModel;  // the legend's, or that of the one for whom he bats
    int                                                 m_LegendSlot = -1;
    std::array<int, 2>                                  m_Dressed{ -1, -1 };  // as whom, by id
    std::shared_ptr<const GameDataReader::ShotGridInfo> sortedShotGridInfo;
    std::vector<std::shared_ptr<Clip>>                  m_ShotClips;
    BatsmanStats                                        m_NetsBatsman;
    mutable BallOutcome                                 m_OwnOutcome;  // without a ball

    BatsmanHand    m_BatsmanOnStrikeHandType = BatsmanHand::kRightHand;
    ShotType       m_CurrentShotType         = ShotType::Push;
    ProShotType    m_CurrentProShotType      = ProShotType::Frontfoot;
    AnimationIndex m_UserBattingShotIndex    = AnimationIndex::kReady;
    bool           mb_IsUserShotPlayed       = false;
    float          m_WayAcross               = 0;  // metres that he still has to go
    float          mf_BatsmanMoveTimeCounter = 0;  // and the seconds for it

    Defines::BowlingDeliveryType m_LastDelivery = Defines::BowlingDeliveryType::kStraight;

    // What the computer means to do
    ShotType       aIPossibleShotType = ShotType::None;
    AnimationIndex m_NextAnimation    = AnimationIndex::kNone;
    float          m_NextIn           = 0;  // seconds
    float          m_Ambition         = 0;  // of this match, from 0 to 1

    StrokeReach m_Reach;
    float       m_StrokeSeconds = 0;  // of the clip that is played

    BetweenWickets m_Run;
    float          mf_ApplicableRun  = 0;
    bool           mb_AIRBWInitiated = false;
    RunOutCall     m_Stumping;
};
