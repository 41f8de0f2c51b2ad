#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/Drivers.h"

#include <memory>

class Ball;
class BallRecorder;
class BatsmanController;
class BowlerController;
class CommandQueue;
class FieldingManager;
class KeeperController;
class MatchAccount;
class MatchFlow;
class MatchInfo;
class MatchMode;
class MatchVisibility;
class PitchCursor;
class PresetFieldingArrangement;
class Resume;
class Stages;
class Stumps;
class UmpireController;
struct MatchTerms;
struct Presenters;
struct ReplayData;
struct RoleValues;

// The controller of the match scene. All actors find each other and the match through it. MatchFlow decides what happens
// between two balls, and in which order.
class GamePlayController : public Component
{
    REFLECTED(GamePlayController);

public:
    GamePlayController();
    ~GamePlayController() override;

    // Null outside a match scene.
    static GamePlayController* Instance() { return s_Instance.Get(); }

    // Null in nets. In a replay this is a temporary copy, as the match was before that ball.
    MatchInfo* GetMatchInfo() const { return m_MatchInfo.get(); }

    // Also in nets.
    const MatchTerms& GetTerms() const;

    // Null if nothing of this match counts: it is played by the computer, or there is no account.
    MatchAccount* FindAccount() const;

    // Empty at the start of each ball. The actors write their decisions into it.
    BallOutcome& GetBallOutcome() { return m_BallOutcome; }

    // For the way through a ball, see source/match/README.md.
    CommandQueue&    GetCommands() const;
    Drivers          GetDrivers() const;
    BallRecorder&    GetRecorder() const;
    Stages&          GetStages() const;
    Presenters&      GetPresenters() const;
    MatchVisibility& GetVisibility() const;
    MatchMode&       GetMode() const;
    MatchFlow&       GetFlow() const;

    // The actors of the scene. Any of them may be missing: in tests, in nets, in tools.
    Ball*              GetBallController() const { return m_BallController.Get(); }
    BatsmanController* GetBatsmanController() const { return m_BatsmanController.Get(); }
    BowlerController*  GetBowlerController() const { return m_BowlerController.Get(); }
    KeeperController*  GetKeeperController() const { return m_KeeperController.Get(); }
    FieldingManager*   GetFieldingManager() const { return m_FieldingManager.Get(); }
    UmpireController*  GetUmpireController() const { return m_UmpireController.Get(); }
    Stumps*            GetStumpAtBatsman() const { return m_StumpAtBatsman.Get(); }
    Stumps*            GetStumpAtBowler() const { return m_StumpAtBowler.Get(); }
    PitchCursor*       GetPitchCursor() const { return m_PitchCursor.Get(); }

    PresetFieldingArrangement* GetPresetFieldingArrangement() const { return objFieldingArrangement.Get(); }

    // For displays; actors use GetDrivers. False in both cases while the computer plays for both sides.
    bool GetIsUserBatting() const { return !isPlayedByComputer && GetIsUsersInnings(); }
    bool GetIsUserBowling() const { return !isPlayedByComputer && !GetIsUsersInnings(); }
    bool isPlayedByComputer = false;  // the match is then neither saved nor paid for

    // Resuming restores the time scale from before the pause.
    bool GetIsGamePaused() const { return mb_IsGamePaused; }
    void SetGamePaused(bool bPause, bool setTimeScale);

    // Loads the saved match, or makes a new one from the settings. After the toss a new match is made again, because now it is
    // known who bats.
    void InstantiateMatchInfo();
    void OnTossCompleted();
    bool GetIsResumed() const { return m_IsResumed; }
    void OnStadiumLoaded();  // starts the match, or leaves the scene if there is none
    void RestartMatch();     // restarts the current innings

    // A ball

    // Puts the actors back to their marks during a ball. Cut scenes call it after they have moved one.
    void PlaceActors();
    void SetRandomisers(const RoleValues& values);  // replaces the random values of the next ball

    void OnBallPlayed();  // the ball has left the bat, the pads or the body

    // The ball is dead: the umpires signal after `delay` seconds. Only the first call for a ball counts.
    void ShowUmpireSignalOnBallCollection(float delay, bool isBowlerFielding);
    bool GetIsBallDead() const { return m_IsBallDead; }

    // Cancels everything that the match waits for, scores the outcome if asked to, and goes on to the next ball.
    void ResetGamePlayCycle(bool bUpdateScore, bool showTransition, bool forceUpdateScore);
    void ResetGamePlayCycleWithDelay(float delay, bool updateScore, bool showTransition);

    bool hasFieldChanged = false;  // the computer has changed its field, which is shown before the next ball

    // Replays

    // The actors play a recorded ball again, between two live ones. Afterwards match, outcome and record are as before.
    // GameSpeed::SetPlaybackSpeed sets the speed until it ends.
    void PlayRecord(ReplayData record, Resume done);
    void StopRecord();  // skips the rest of it
    bool GetIsReplay() const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void OnLateFrame() override;

private:
    friend class MatchFlow;
    struct Parts;

    void MakeMatchInfo();
    bool GetIsUsersInnings() const;
    void SetTimeScale(float scale);

    void BeginBall();
    void ArmBall();
    void StopBall();
    void OnBowlingStarted();
    void OnBallReleased();
    void WatchBall();
    void OnBallHangs();

    static inline Handle<GamePlayController> s_Instance;

    std::unique_ptr<Parts>     m_Parts;
    std::unique_ptr<MatchInfo> m_MatchInfo;
    BallOutcome                m_BallOutcome;
    bool                       m_IsBallDead       = false;  // true until the next ball begins
    bool                       m_IsResumed        = false;  // the match was loaded from a save
    bool                       mb_IsGamePaused    = false;
    float                      m_ScaleBeforePause = 1;

    Handle<Ball>                      m_BallController;
    Handle<BatsmanController>         m_BatsmanController;
    Handle<BowlerController>          m_BowlerController;
    Handle<KeeperController>          m_KeeperController;
    Handle<FieldingManager>           m_FieldingManager;
    Handle<UmpireController>          m_UmpireController;
    Handle<Stumps>                    m_StumpAtBatsman;
    Handle<Stumps>                    m_StumpAtBowler;
    Handle<PitchCursor>               m_PitchCursor;
    Handle<PresetFieldingArrangement> objFieldingArrangement;
};
