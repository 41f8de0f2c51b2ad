#include "match/gameplay/GamePlayController.h"

#include "core/defines/Constants.h"
#include "core/events/EventManager.h"
#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/RainRules.h"
#include "match/gameplay/Scoring.h"
#include "match/manager/GameManager.h"
#include "match/umpiring/SignalChoice.h"
#include "presentation/scoreboard/UIScoreBar.h"

namespace
{
// Seconds until the next ball begins when there is nothing to signal.
constexpr float PauseWithBowler = 0.3f;
constexpr float PauseWithOthers = 2;
}

Routine GamePlayController::StartMatch(bool)
{
    SetGamePaused(false, true);
    ResetGamePlayCycle(false, true, false);
    co_return;
}

void GamePlayController::ShowUmpireSignalOnBallCollection(float delay, bool isBowlerFielding)
{
    umpireSignals     = ChooseSignals(m_BallOutcome, m_MatchInfo && m_MatchInfo->laws.isTest);
    const float pause = isBowlerFielding ? PauseWithBowler : PauseWithOthers;
    ResetGamePlayCycleWithDelay(umpireSignals.empty() ? pause : delay, true, true);
}

void GamePlayController::ResetGamePlayCycleWithDelay(float delay, bool updateScore, bool showTransition)
{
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
    // Whatever still moves somebody belongs to the last ball.
    for (const int layer : { Defines::GAMEPLAY, Defines::RBW, Defines::KEEPER_STUMPS, Defines::FIELD })
        Scheduler::Get().StopLayer(layer);

    if (m_MatchInfo && (bUpdateScore || forceUpdateScore))
    {
        ScoreBall(*m_MatchInfo, m_BallOutcome);
        if (canAiDeclare(*m_MatchInfo, Random::Play().Part()))
            Declare(*m_MatchInfo);
        SaveMatch(*m_MatchInfo);
    }
    m_BallOutcome = {};
    umpireSignals.clear();
    PrepareBall();
}

void GamePlayController::PrepareBall()
{
    if (UIScoreBar* bar = GetUIScoreBar())
        bar->UpdateScorebar();

    const Stoppage stoppage = m_MatchInfo ? GetStoppage(*m_MatchInfo) : Stoppage::None;
    if (stoppage == Stoppage::Match)
        EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);

    if (stoppage == Stoppage::None)
        ResetActors();
    else if (!onStoppage.GetIsEmpty())
        onStoppage.Call(stoppage);
    else if (stoppage != Stoppage::Match)
        EndStoppage(CanEnforceFollowOn(*m_MatchInfo));
}

void GamePlayController::EndStoppage(bool isFollowOn)
{
    if (!m_MatchInfo)
        return;
    switch (GetStoppage(*m_MatchInfo))
    {
    case Stoppage::Rain:
        SuspendPlay(*m_MatchInfo);
        ResumePlay(*m_MatchInfo);
        break;
    case Stoppage::Session: m_MatchInfo->changeSession(); break;
    case Stoppage::Innings: ChangeInnings(isFollowOn); break;
    case Stoppage::Match: return;
    default: CSimulator::SendInWhoIsMissing(*m_MatchInfo, Random::Play()); break;
    }
    SaveMatch(*m_MatchInfo);
    PrepareBall();
}

void GamePlayController::ChangeInnings(bool followOn)
{
    ::ChangeInnings(*m_MatchInfo, followOn, Random::Play());
    if (GameManager* game = GameManager::Instance())
    {
        game->isUserBatting = m_MatchInfo->GetIsUserBatting();
        game->SaveGameEntryPrefs();
    }
}

void GamePlayController::ResetActors()
{
    for (Stumps* stumps : { GetStumpAtBatsman(), GetStumpAtBowler() })
        if (stumps)
            stumps->Reset();
    if (Ball* ball = GetBallController())
        ball->Reset();
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement())
        field->SetFieldingBasedOnBatsmanHand();
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->Reset();
    if (BowlerController* bowler = GetBowlerController())
        bowler->Reset();
    if (BatsmanController* batsmen = GetBatsmanController())
        batsmen->Reset();
}
