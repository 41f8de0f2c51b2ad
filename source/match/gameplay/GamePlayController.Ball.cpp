#include "match/gameplay/GamePlayController.h"

#include "core/util/MathUtilities.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FielderControllerBase.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cameras/ReplayCameraController.h"

#include <fmt/format.h>

// Who hears of a ball on its way, from the run-up until it is in the field.

namespace
{
constexpr float LongestBall = 40;  // seconds, from the bowler's mark or his hand
}

void GamePlayController::OnBowlingStarted()
{
    GetRecorder().OnRunUp(GetMatchInfo());
    MatchEvents::Get().onRunUp.Call();
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->OnBowlingStarted();
    if (UmpireController* umpires = GetUmpireController())
        umpires->OnBowlingStarted();
}

void GamePlayController::OnBallReleased()
{
    WatchBall();
    GetRecorder().OnRelease();
    MatchEvents::Get().onBallReleased.Call();
}

void GamePlayController::OnBallPlayed()
{
    FieldingManager* fielders = GetFieldingManager();
    const Ball*      ball     = GetBallController();
    if (!fielders || !ball)
        return;
    fielders->SetBallData();

    const BatsmanController* batsmen = GetBatsmanController();
    const bool               isClean = ball->GetHasHitBat() && !ball->isInsideOrOutSideEdge();
    if (ReplayCameraController* cameras = GetReplayCameraController())
        cameras->ActivateFieldingCamera({
            .degrees        = ball->getShotAngle(),
            .isLofted       = batsmen && batsmen->GetCurrentShotType() == Defines::ShotType::Loft,
            .isClean        = isClean && ball->GetShotTiming() == ShotTiming::PERFECT,
            .isOffBody      = ball->GetHitPad() || ball->GetHitBody(),
            .takenAt        = MathUtilities::GetDistanceExcludingYAxis(fielders->GetBallFielderIntersectionPoint(), Zero),
            .isTakenClosely = fielders->GetIsCloseInFielderActivated(),
        });
}

void GamePlayController::ShowWicket()
{
    ReplayCameraController* cameras = GetReplayCameraController();
    if (!cameras)
        return;
    if (m_BallOutcome.outEvent == BattingStatus::kBowled)
        return cameras->ShowWicket(nullptr);

    // The one who caught it
    for (FielderControllerBase* fielder : GameObject::FindAll<FielderControllerBase>())
        if (m_BallOutcome.caughtBy != 0 && fielder->GetFielderStats().ID == m_BallOutcome.caughtBy)
            return cameras->ShowWicket(&fielder->GetBody().GetOwner());
}

// Nobody waits for ever. A ball that somebody has forgotten to end counts for what it has brought so far.
void GamePlayController::WatchBall()
{
    CancelCalls("OnBallHangs");
    CallLater("OnBallHangs", LongestBall);
}

void GamePlayController::OnBallHangs()
{
    const Ball*             ball     = GetBallController();
    const BowlerController* bowler   = GetBowlerController();
    const bool              isBowled = ball && ball->GetIsBallReleased();
    Log::Error(fmt::format(
        "A ball has not ended in {} seconds, and is ended now. The ball: {}; the bowler in state {}; batsmen running: {}.",
        LongestBall, isBowled ? ToText(ball->GetBallState()) : "not bowled",
        bowler ? static_cast<int>(bowler->GetDeliveryState()) : -1, FieldingManager::GetAreBatsmenRunning()));
    m_BallOutcome.isDeadBall = !isBowled;
    ResetGamePlayCycle(true, true, false);
}
