#include "match/gameplay/GamePlayController.h"

#include "core/defines/Constants.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/gameplay/MatchInfo.h"
#include "match/manager/GameManager.h"

// Each actor that can be set in the scene has its field here.
REFLECT(GamePlayController)
{}

REFLECT_ENUM(UmpireSignal, kNotOut, kBoundary4, kBoundary6, kFreehit, kNoBall, kNoBall_v2, kOut, kBye,
             kRevokeLastSignalToNotOut, kRevokeLastSignalToOut, kCommencementOfLastOver, kWarningBounceBall, kWideBall, kLegbye,
             kDeadBall, kDeadBall_ML, kThirdUmpire, KStrategicTimeOut)

GamePlayController::GamePlayController()  = default;
GamePlayController::~GamePlayController() = default;

void GamePlayController::OnCreate()
{
    s_Instance = this;
}

bool GamePlayController::GetIsUserBatting() const
{
    const GameManager* game = GameManager::Instance();
    return game && game->isUserBatting;
}

void GamePlayController::SetGamePaused(bool bPause, bool setTimeScale)
{
    mb_IsGamePaused = bPause;
    if (setTimeScale)
        if (GameManager* game = GameManager::Instance())
            game->SetTimeScale(bPause ? 0.0f : 1.0f);
}

Routine GamePlayController::StartMatch(bool)
{
    SetGamePaused(false, true);
    ResetGamePlayCycle(false, true, false);
    co_return;
}

void GamePlayController::ResetGamePlayCycle(bool, bool, bool)
{
    // Whatever still moves somebody belongs to the last ball.
    for (const int layer : { Defines::GAMEPLAY, Defines::RBW, Defines::KEEPER_STUMPS, Defines::FIELD })
        Scheduler::Get().StopLayer(layer);
    m_BallOutcome = {};
    umpireSignals.clear();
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

void GamePlayController::ShowUmpireSignalOnBallCollection(float delay, bool)
{
    ResetGamePlayCycleWithDelay(delay, true, true);
}
