#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/Drivers.h"
#include "match/umpiring/UmpireSignal.h"

#include <memory>
#include <vector>

class Ball;
class BallRecorder;
class BatsmanController;
class BowlerController;
class CommandQueue;
class CutScenesController;
class FieldingArrangement;
class FieldingManager;
class KeeperController;
class MatchCast;
class MatchInfo;
class MatchMode;
class MatchVisibility;
class PitchCursor;
class PresetFieldingArrangement;
class RBWController;
class ReplayCameraController;
class Stadium;
class Stages;
class Stumps;
class TransitionController;
class UIDRSSelection;
class UIInGameScreens;
class UIScoreBar;
class UmpireController;
class VirtualGridOverlay;
struct Presenters;
enum class Stoppage;

// The match scene's one controller. Everybody who takes part finds the others and the match through it, and every ball
// begins and ends here.
class GamePlayController : public Component
{
    REFLECTED(GamePlayController);

public:
    GamePlayController();
    ~GamePlayController() override;

    // None outside a match scene.
    static GamePlayController* Instance() { return s_Instance.Get(); }

    // None in nets.
    MatchInfo* GetMatchInfo() const { return m_MatchInfo.get(); }

    // Begins with each ball. Whoever decides something about it writes it here.
    BallOutcome& GetBallOutcome() { return m_BallOutcome; }

    // The way through a ball: see source/match/README.md.
    CommandQueue&    GetCommands() const;
    Drivers          GetDrivers() const;
    BallRecorder&    GetRecorder() const;
    Stages&          GetStages() const;
    Presenters&      GetPresenters() const;
    MatchVisibility& GetVisibility() const;
    MatchMode&       GetMode() const;
    bool             GetIsReplay() const;

    // Who is in the scene. Each may be missing: in tests, in nets, in tools.
    Ball*               GetBallController() const { return m_BallController.Get(); }
    BatsmanController*  GetBatsmanController() const { return m_BatsmanController.Get(); }
    BowlerController*   GetBowlerController() const { return m_BowlerController.Get(); }
    KeeperController*   GetKeeperController() const { return m_KeeperController.Get(); }
    FieldingManager*    GetFieldingManager() const { return m_FieldingManager.Get(); }
    UmpireController*   GetUmpireController() const { return m_UmpireController.Get(); }
    Stumps*             GetStumpAtBatsman() const { return m_StumpAtBatsman.Get(); }
    Stumps*             GetStumpAtBowler() const { return m_StumpAtBowler.Get(); }
    PitchCursor*        GetPitchCursor() const { return m_PitchCursor.Get(); }
    VirtualGridOverlay* GetBowlerAIGridOverlay() const { return m_BowlerAIGridOverlay.Get(); }
    RBWController*      GetRBWController() const { return m_RBWController.Get(); }
    Stadium*            GetStadium() const { return m_Stadium.Get(); }

    PresetFieldingArrangement* GetPresetFieldingArrangement() const { return objFieldingArrangement.Get(); }
    FieldingArrangement*       GetFieldingArrangement() const { return fieldingArrangement.Get(); }

    CutScenesController*    GetCutScenesController() const { return m_CutScenesController.Get(); }
    ReplayCameraController* GetReplayCameraController() const { return m_ReplayCameraController.Get(); }
    TransitionController*   GetTransitionController() const { return transitionController.Get(); }
    UIInGameScreens*        GetUIInGameHUD() const { return m_UIInGameHUD.Get(); }
    UIScoreBar*             GetUIScoreBar() const { return m_UIScoreBar.Get(); }
    UIDRSSelection*         GetUIDRSSelectionScreen() const { return m_UIDRSSelectionScreen.Get(); }

    // Who plays. While the computer plays for both sides, neither is true.
    bool GetIsUserBatting() const { return !isPlayedByComputer && GetIsUsersInnings(); }
    bool GetIsUserBowling() const { return !isPlayedByComputer && !GetIsUsersInnings(); }
    bool isPlayedByComputer = false;

    bool GetIsGamePaused() const { return mb_IsGamePaused; }
    void SetGamePaused(bool bPause, bool setTimeScale);

    // The match as it was left, or a new one as it was set up. After the toss it is made anew, for now it is known who bats.
    void InstantiateMatchInfo();
    void OnTossCompleted();
    void RestartMatch();  // the current innings

    // There is a ground to play on: the first ball begins.
    void OnStadiumLoaded();

    // A ball

    // Begins the next one: everybody takes his place.
    Routine StartMatch(bool resetFieldChangeTimer);

    // Nothing more will come of it, because somebody has the ball: the umpires signal, then it ends.
    void                             ShowUmpireSignalOnBallCollection(float delay, bool isBowlerFielding);
    const std::vector<UmpireSignal>& GetUmpireSignals() const { return umpireSignals; }

    // Ends it, or without a score only brings everybody back to his place.
    void ResetGamePlayCycle(bool bUpdateScore, bool showTransition, bool forceUpdateScore);
    void ResetGamePlayCycleWithDelay(float delay, bool updateScore, bool showTransition);

    void OnBallPlayed();  // it flies off the bat, the pads or the body

    // What stops the match between two balls, from a missing batsman to its end. Whoever listens shows it, may choose players
    // for his side, and then ends it; if nobody does, the match goes on at once and the computer chooses.
    Listeners<Stoppage> onStoppage;
    void                EndStoppage(bool isFollowOn);

    bool ReplayEnabled   = false;  // a replay of the last ball is due
    bool hasFieldChanged = false;  // by the computer, which is shown before the next ball

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    Routine EndBall(float delay, bool updateScore, bool showTransition);
    void    PrepareBall();
    void    ChangeInnings(bool followOn);
    void    UpdateStadium(Stoppage stoppage);
    void    ResetActors();
    void    setStartCamera();
    bool    GetIsUsersInnings() const;

    // A ball on its way
    void OnBowlingStarted();
    void OnBallReleased();
    void ShowWicket();
    void WatchBall();
    void OnBallHangs();

    static inline Handle<GamePlayController> s_Instance;

    struct Parts;
    std::unique_ptr<Parts>     m_Parts;
    std::unique_ptr<MatchInfo> m_MatchInfo;
    std::unique_ptr<MatchCast> m_Cast;
    BallOutcome                m_BallOutcome;
    std::vector<UmpireSignal>  umpireSignals;
    bool                       m_IsBallDead    = false;  // and its end on the way
    bool                       mb_IsGamePaused = false;

    Handle<Ball>                      m_BallController;
    Handle<BatsmanController>         m_BatsmanController;
    Handle<BowlerController>          m_BowlerController;
    Handle<KeeperController>          m_KeeperController;
    Handle<FieldingManager>           m_FieldingManager;
    Handle<UmpireController>          m_UmpireController;
    Handle<Stumps>                    m_StumpAtBatsman;
    Handle<Stumps>                    m_StumpAtBowler;
    Handle<PitchCursor>               m_PitchCursor;
    Handle<VirtualGridOverlay>        m_BowlerAIGridOverlay;
    Handle<RBWController>             m_RBWController;
    Handle<Stadium>                   m_Stadium;
    Handle<PresetFieldingArrangement> objFieldingArrangement;
    Handle<FieldingArrangement>       fieldingArrangement;
    Handle<CutScenesController>       m_CutScenesController;
    Handle<ReplayCameraController>    m_ReplayCameraController;
    Handle<TransitionController>      transitionController;
    Handle<UIInGameScreens>           m_UIInGameHUD;
    Handle<UIScoreBar>                m_UIScoreBar;
    Handle<UIDRSSelection>            m_UIDRSSelectionScreen;
};
