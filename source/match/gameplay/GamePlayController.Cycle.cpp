/*
 * Carries the match from a dead ball to the next one. ShowUmpireSignalOnBallCollection picks the
 * signals, ResetGamePlayCycle scores, saves and clears the ball, and PrepareBall then either sets
 * the actors or deals with a stoppage. EndStoppage settles a stoppage in the book and returns to
 * PrepareBall, so several in a row are worked off one by one. The steps share m_BallOutcome, which
 * must stay intact until it has been scored.
 */
#include "match/gameplay/GamePlayController.h"

#include "core/defines/Constants.h"
#include "core/events/EventManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchCast.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/RainRules.h"
#include "match/gameplay/ReplayData.h"
#include "match/gameplay/Scoring.h"
#include "match/umpiring/SignalChoice.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "presentation/scoreboard/UIScoreBar.h"
#include "presentation/stadium/Stadium.h"
#include "user/manager/GameManager.h"

namespace
{
// Seconds until the next ball begins when there is nothing to signal.
constexpr float PauseWithBowler = 0.3f;
constexpr float PauseWithOthers = 2;
}

void GamePlayController::OnStadiumLoaded()
{
    m_Stadium         = GameObject::FindFirst<Stadium>();
    GameManager* game = GameManager::Instance();
    if (!m_MatchInfo || !game)
        return;
    // A match that was left goes on as it was.
    if (!game->isMatchActive)
        OnTossCompleted();
    Scheduler::Get().Start(StartMatch(true),
                           { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

Routine GamePlayController::StartMatch(bool)
{
    SetGamePaused(false, true);
    // Nothing has been bowled, so nothing is scored. The call stops the layer in which this
    // routine runs, so no work that matters may be added after it.
    ResetGamePlayCycle(false, true, false);
    co_return;
}

void GamePlayController::ShowUmpireSignalOnBallCollection(float delay, bool isBowlerFielding)
{
    // Whoever comes second, a fielder with a ball that has crossed the rope, has nothing to add.
    if (std::exchange(m_IsBallDead, true))
        return;
    if (BatsmanController* batsmen = GetBatsmanController())
        batsmen->HideHUDControls();
    // The outcome is announced here but is not yet in the book, because scoring waits for
    // ResetGamePlayCycle. Listeners still see the score from before this ball.
    MatchEvents::Get().onBallDead.Call(m_BallOutcome);
    ShowWicket();
    if (Stadium* stadium = GetStadium(); stadium && m_BallOutcome.GetIsSix())
        stadium->ShowFireworksParticle();
    const UmpireCall call = ChooseSignals(m_BallOutcome, GetSignalSituation(m_MatchInfo.get()));
    umpireSignals         = call.signals;
    // With nothing to signal, the caller's delay is not used: the next ball follows after 0.3
    // seconds if the bowler has the ball, and after 2 if somebody else does.
    if (umpireSignals.empty())
        return ResetGamePlayCycleWithDelay(isBowlerFielding ? PauseWithBowler : PauseWithOthers, true, true);
    // Without an umpire nobody would show the signals, so the cycle is reset after the same delay
    // and the match doesn't stand still.
    if (UmpireController* umpires = GetUmpireController())
        umpires->SetUmpireSignals(umpireSignals, call.outType, call.umpire, delay);
    else
        ResetGamePlayCycleWithDelay(delay, true, true);
}

void GamePlayController::ResetGamePlayCycleWithDelay(float delay, bool updateScore, bool showTransition)
{
    // Waits in a layer that ResetGamePlayCycle stops. If the cycle is reset earlier by another
    // way, this wait is dropped and the ball isn't scored twice.
    Scheduler::Get().Start(EndBall(delay, updateScore, showTransition),
                           { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

Routine GamePlayController::EndBall(float delay, bool updateScore, bool showTransition)
{
    co_await Seconds(delay);
    ResetGamePlayCycle(updateScore, showTransition, false);
}

void GamePlayController::ResetGamePlayCycle(bool bUpdateScore, bool, bool forceUpdateScore)
{
    CancelCalls("OnBallHangs");
    // Whatever still moves somebody belongs to the last ball.
    for (const int layer : { Defines::GAMEPLAY, Defines::RBW, Defines::KEEPER_STUMPS, Defines::FIELD })
        Scheduler::Get().StopLayer(layer);

    // With both flags off the book stays untouched and is not saved, as at the start of a match,
    // but the ball is still cleared below.
    if (m_MatchInfo && (bUpdateScore || forceUpdateScore))
    {
        // Settled first, because the description and the score are both made from the outcome that
        // it may change.
        SettleAppeal(m_BallOutcome);
        // Described before ScoreBall, while the book still shows the state in which the ball was
        // bowled.
        if (GetBowlerController())
            Log::Info(DescribeBall(*m_MatchInfo, m_BallOutcome));
        ScoreBall(*m_MatchInfo, m_BallOutcome);
        if (PresetFieldingArrangement* field = GetPresetFieldingArrangement())
            field->SetFieldingByAiBasedOnBatsmanShots(m_BallOutcome.runs, m_BallOutcome.isBoundary);
        // Asked after scoring, so the decision takes this ball into account, and before the save,
        // so a declaration is stored with it.
        if (canAiDeclare(*m_MatchInfo, Random::Play().Part()))
            Declare(*m_MatchInfo);
        SaveMatch(*m_MatchInfo);
    }
    m_BallOutcome = {};
    m_IsBallDead  = false;
    umpireSignals.clear();
    PrepareBall();
}

void GamePlayController::PrepareBall()
{
    if (UIScoreBar* bar = GetUIScoreBar())
        bar->UpdateScorebar();

    // Without a match there is no stoppage, and the actors are simply placed for another ball.
    const Stoppage stoppage = m_MatchInfo ? GetStoppage(*m_MatchInfo) : Stoppage::None;
    UpdateStadium(stoppage);
    if (stoppage == Stoppage::Match)
        EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);

    // A listener of onStoppage takes charge of the break. If there is none, it is settled at once,
    // with the follow-on enforced whenever it can be, and a match that is over stays as it is.
    if (stoppage == Stoppage::None)
        ResetActors();
    else if (!onStoppage.GetIsEmpty())
        onStoppage.Call(stoppage);
    else if (stoppage != Stoppage::Match)
        EndStoppage(CanEnforceFollowOn(*m_MatchInfo));
}

void GamePlayController::UpdateStadium(Stoppage stoppage)
{
    Stadium* stadium = GetStadium();
    if (!stadium || !m_MatchInfo)
        return;
    // Comes before the panel, the weather and the rockets, so that it cannot undo what is set for
    // them below.
    stadium->Reset();
    stadium->UpdateStadiumScorePanel(*m_MatchInfo);
    stadium->ShowWeather(GetWeather(*m_MatchInfo));
    // The match must be over and won by the user's team. A draw or a tie has -1 as its winner and
    // gets no rockets.
    if (GameObject* rockets = stadium->Rocket_FireWorks())
        rockets->SetActive(stoppage == Stoppage::Match && GetFinalResult(*m_MatchInfo).winner == m_MatchInfo->userTeam);
}

void GamePlayController::EndStoppage(bool isFollowOn)
{
    if (!m_MatchInfo)
        return;
    // Worked out from the book again instead of being passed in, so it fits the match as it is
    // when the break ends.
    switch (GetStoppage(*m_MatchInfo))
    {
    case Stoppage::Rain:
        SuspendPlay(*m_MatchInfo);
        ResumePlay(*m_MatchInfo);
        break;
    case Stoppage::Session: m_MatchInfo->changeSession(); break;
    case Stoppage::Innings: ChangeInnings(isFollowOn); break;
    // Leaves without PrepareBall, which would raise ON_MATCH_ENDED a second time.
    case Stoppage::Match: return;
    default: CSimulator::SendInWhoIsMissing(*m_MatchInfo, Random::Play()); break;
    }
    SaveMatch(*m_MatchInfo);
    // Without a listener, PrepareBall calls this method again while a stoppage remains. Each case
    // above must therefore remove its own from the book, or the two would call each other without
    // end.
    PrepareBall();
}

void GamePlayController::ChangeInnings(bool followOn)
{
    ::ChangeInnings(*m_MatchInfo, followOn, Random::Play());
    if (GameManager* game = GameManager::Instance())
    {
        // Read after the book has changed innings and not just flipped, since after a follow-on
        // the same side bats again.
        game->isUserBatting = m_MatchInfo->GetIsUserBatting();
        game->SaveGameEntryPrefs();
    }
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement())
        field->SetDefaultFielding();
}

void GamePlayController::ResetActors()
{
    // The new ball's values are in the recorder before the actors are reset, so one that reads
    // them while resetting gets those of this ball.
    GetRecorder().Begin({ .values = createRandomisers(Random::Play()) }, false);
    GetCommands().Clear();
    GetVisibility().RestoreAll();
    // A paused game keeps its scale, because setting it to 1 would start the clock behind the
    // pause.
    if (GameManager* game = GameManager::Instance(); game && !mb_IsGamePaused)
        game->SetTimeScale(1);
    for (Stumps* stumps : { GetStumpAtBatsman(), GetStumpAtBowler() })
        if (stumps)
            stumps->Reset();
    if (Ball* ball = GetBallController())
        ball->Reset();
    if (BowlerController* bowler = GetBowlerController())
        bowler->GetGameObject().SetActive(true);  // the umpire's signal was filmed without him

    // Everybody looks at those before him: the bowler moves his camera, the batsmen stand by the side of the wicket from which he
    // bowls, and the field by the striker's hand.
    m_Cast->Update(*this);
    setStartCamera();
    if (BowlerController* bowler = GetBowlerController())
        bowler->Reset();
    if (BatsmanController* batsmen = GetBatsmanController())
        batsmen->Reset();
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement())
        field->SetFieldingBasedOnBatsmanHand();
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->Reset();
    m_Cast->HandOutHeadgear(*this);
    if (UmpireController* umpires = GetUmpireController())
        umpires->Reset();
    // Called after the last reset, so listeners find all the actors in place for the new ball.
    MatchEvents::Get().onActorsPlaced.Call();
    MatchEvents::Get().onBallArmed.Call();
    // The user may take his time before he bowls, so the time limit is not started here for a ball
    // of his.
    if (!GetIsUserBowling())
        WatchBall();
}

void GamePlayController::setStartCamera()
{
    ReplayCameraController* cameras = GetReplayCameraController();
    if (!cameras)
        return;
    cameras->ResetFielderList();
    cameras->ActivateCamera(Defines::ReplayCameraType::BowlingViewWithAnim);
}
