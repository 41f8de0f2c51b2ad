/*
 * Runs a ball through its stages and lets a recorded ball take the place of the live one.
 * BeginBall starts the record and places the actors, OnBowlingStarted and OnBallReleased follow
 * the bowler, and ShowUmpireSignalOnBallCollection ends the ball once. After that a live ball goes
 * on to MatchFlow, while a replay stops itself. PlayRecord sets the live book, record and outcome
 * aside in Parts::live and StopRecord puts them back, so the same members serve both kinds of
 * ball.
 */
#include "match/gameplay/GamePlayController.Parts.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/GameSpeed.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/MatchEvents.h"
#include "match/umpiring/UmpireController.h"

#include <fmt/format.h>

// One ball, live or recorded, from placing the actors until the ball is dead.

namespace
{
constexpr float LongestBall       = 40;    // seconds from the run-up
constexpr float ShortestReplayEnd = 0.3f;  // seconds that a replay stays on a dead ball

// A replay stays on a dead ball for half as long as live play. Highlights also show how a catch is celebrated.
float GetReplayEnd(const BallOutcome& ball, float liveSeconds, bool isHighlight)
{
    constexpr float CelebrationFactor = 2.5f;

    const bool isCelebrated = isHighlight && ball.outEvent == BattingStatus::kCatchOut;
    // If live play would wait 2 seconds, a replay waits 1, or 2.5 for a catch in the highlights. A
    // wait of 0 still becomes 0.3.
    return std::max(liveSeconds / 2 * (isCelebrated ? CelebrationFactor : 1), ShortestReplayEnd);
}

// Compares two generators by the next number each would give. They are taken by value, so the
// check itself does not advance the generator it is checking.
bool GetDrawTheSame(Random first, Random second)
{
    constexpr int Range = std::numeric_limits<int>::max();
    return first.Int(0, Range) == second.Int(0, Range);
}

// Calls `then` after so many seconds, unless the ball is stopped first.
void CallInThisBall(GameObject& owner, float seconds, std::function<void()> then)
{
    // The lambda must not capture anything: its arguments are kept in the coroutine's frame, but
    // captures would be gone once this function has returned.
    const auto wait = [](float delay, std::function<void()> call) -> Routine {
        co_await Seconds(delay);
        call();
    };
    // The GAMEPLAY layer is among those that StopBall stops, and that is what drops a call still
    // waiting.
    Scheduler::Get().Start(wait(seconds, std::move(then)),
                           { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &owner });
}
}

void GamePlayController::SetRandomisers(const RoleValues& values)
{
    m_Parts->nextValues = values;
}

void GamePlayController::BeginBall()
{
    // The exchange empties nextValues, so values passed to SetRandomisers serve one ball, and the
    // ball after it draws its own.
    const std::optional<RoleValues> given = std::exchange(m_Parts->nextValues, {});
    // A ball that another device decides is played from its record, which grows as the messages arrive.
    GetRecorder().Begin({ .values = given ? *given : createRandomisers(Random::Play()) }, !GetDrivers().resolvesBall);
    // Cleared so that a ball which ends before its run-up is not checked against the generator of
    // the ball before.
    m_Parts->luckAtRunUp.reset();
    m_BallOutcome = {};
    m_IsBallDead  = false;
    SetTimeScale(1);
    GetVisibility().RestoreAll();
    PlaceActors();
    MatchEvents::Get().onActorsPlaced.Call();
}

void GamePlayController::PlaceActors()
{
    for (Stumps* stumps : { GetStumpAtBatsman(), GetStumpAtBowler() })
        if (stumps)
            stumps->Reset();
    if (Ball* ball = GetBallController())
        ball->Reset();
    m_Parts->cast.Update(*this);

    // Order matters: the batsmen stand by the bowler's side of the wicket, and the field by the striker's hand.
    if (BowlerController* bowler = GetBowlerController())
        bowler->Reset();
    if (BatsmanController* batsmen = GetBatsmanController())
        batsmen->Reset();
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement())
        field->SetFieldingBasedOnBatsmanHand();
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->Reset();
    m_Parts->cast.HandOutHeadgear(*this);
    if (UmpireController* umpires = GetUmpireController())
        umpires->Reset();
}

void GamePlayController::ArmBall()
{
    MatchEvents::Get().onBallArmed.Call();
}

void GamePlayController::StopBall()
{
    CancelCalls(&GamePlayController::OnBallHangs);
    for (const int layer : { Defines::GAMEPLAY, Defines::RBW, Defines::KEEPER_STUMPS, Defines::FIELD })
        Scheduler::Get().StopLayer(layer);
    // Until BeginBall or PlayRecord clears this, a late call to ShowUmpireSignalOnBallCollection
    // returns at its first check.
    m_IsBallDead = true;
    SetTimeScale(1);
}

void GamePlayController::OnBowlingStarted()
{
    WatchBall();
    GetRecorder().OnRunUp(GetMatchInfo());
    // A copy of the generator as it is now. When the ball ends, it is compared with the generator
    // of that moment to find out whether anything has drawn from it.
    m_Parts->luckAtRunUp = Random::Play();
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->OnBowlingStarted();
    MatchEvents::Get().onRunUp.Call();
}

void GamePlayController::OnBallReleased()
{
    GetRecorder().OnRelease();
    MatchEvents::Get().onBallReleased.Call();
}

void GamePlayController::OnBallPlayed()
{
    const Ball* ball = GetBallController();
    if (!ball)
        return;
    // The fielders get the ball's data before onBallPlayed is called, so its listeners find them
    // up to date.
    if (FieldingManager* fielders = GetFieldingManager())
        fielders->SetBallData();

    const BatsmanController* batsmen   = GetBatsmanController();
    // Needs contact with the bat and no edge, so a ball that only meets the pad is never clean,
    // whatever its timing.
    const bool               isMiddled = ball->GetHasHitBat() && !ball->isInsideOrOutSideEdge();
    MatchEvents::Get().onBallPlayed.Call({
        .contact   = ball->GetBatCollisionType(),
        .timing    = ball->GetShotTiming(),
        .degrees   = ball->getShotAngle(),
        .isLofted  = batsmen && batsmen->GetCurrentShotType() == Defines::ShotType::Loft,
        .isClean   = isMiddled && ball->GetShotTiming() == ShotTiming::PERFECT,
        .isOffBody = ball->GetHitPad() || ball->GetHitBody(),
    });
}

void GamePlayController::ShowUmpireSignalOnBallCollection(float delay, bool isBowlerFielding)
{
    // A ball dies once: ignore a fielder who collects it after the boundary.
    if (std::exchange(m_IsBallDead, true))
        return;
    // The exchange uses up the copy taken at the run-up. Without one, as when the ball ended
    // before the run-up, there is nothing to compare and the check is skipped.
    if (const std::optional<Random> luck = std::exchange(m_Parts->luckAtRunUp, {});
        luck && !GetDrawTheSame(*luck, Random::Play()))
        Log::Error("Random::Play was drawn during a ball: replays and peers will differ. Draw from the ball's RoleValues.");
    CancelCalls(&GamePlayController::OnBallHangs);
    if (BatsmanController* batsmen = GetBatsmanController())
        batsmen->HideHUDControls();
    // Goes into the record before onBallDead is called, so a listener that reads the record finds
    // the outcome in it.
    GetRecorder().SetOutcome(m_BallOutcome);
    MatchEvents::Get().onBallDead.Call(m_BallOutcome);

    // A replay ends by restoring the live ball and never reaches EndBall, so it does not move the
    // match on.
    if (GetIsReplay())
        CallInThisBall(GetGameObject(), GetReplayEnd(m_BallOutcome, delay, GetTerms().isHighlightMatch),
                       [this] { StopRecord(); });
    else
        GetFlow().EndBall(delay, isBowlerFielding);
}

void GamePlayController::ResetGamePlayCycleWithDelay(float delay, bool updateScore, bool showTransition)
{
    CallInThisBall(GetGameObject(), delay,
                   [this, updateScore, showTransition] { ResetGamePlayCycle(updateScore, showTransition, false); });
}

void GamePlayController::ResetGamePlayCycle(bool bUpdateScore, bool showTransition, bool forceUpdateScore)
{
    // The live book and outcome must be back before the flow goes on, or it would work with those
    // of the replay. Does nothing if no record is playing.
    StopRecord();
    GetFlow().SkipToNextBall(bUpdateScore || forceUpdateScore, showTransition);
}

void GamePlayController::WatchBall()
{
    // Cancelling first makes the 40 seconds count from the latest call. A replay is watched from
    // PlayRecord on, and its run-up starts the count again.
    CancelCalls(&GamePlayController::OnBallHangs);
    CallLater(&GamePlayController::OnBallHangs, LongestBall);
}

// If no actor has ended the ball, it counts with what has happened so far.
void GamePlayController::OnBallHangs()
{
    const Ball* ball     = GetBallController();
    const bool  isBowled = ball && ball->GetIsBallReleased();
    Log::Error(fmt::format("A {} ball has not ended in {} seconds, and is ended now. The ball: {}; batsmen running: {}.",
                           GetIsReplay() ? "replayed" : "live", LongestBall,
                           isBowled ? ToText(ball->GetBallState()) : "not bowled", FieldingManager::GetAreBatsmenRunning()));
    // A ball that never left the bowler's hand becomes a dead ball, while one that was released
    // stands with the outcome it has gathered.
    m_BallOutcome.isDeadBall = !isBowled;
    ShowUmpireSignalOnBallCollection(0, true);
}

bool GamePlayController::GetIsReplay() const
{
    return m_Parts->live.has_value();
}

void GamePlayController::PlayRecord(ReplayData record, Resume done)
{
    // A replay that is still playing is ended first, which also calls its own done. Otherwise its
    // state would be stored below as if it were the live ball's.
    StopRecord();
    StopBall();
    // Copied here because the record is moved into the recorder further down. If the record has no
    // book, m_MatchInfo is null while it plays.
    std::unique_ptr<MatchInfo> book = record.book ? std::make_unique<MatchInfo>(*record.book) : nullptr;
    // The live record has to be taken before Begin replaces it. Filling live also makes
    // GetIsReplay true, so the actors placed below already ask the drivers of a replay.
    m_Parts->live = { std::exchange(m_MatchInfo, std::move(book)), GetRecorder().GetRecord(), std::exchange(m_BallOutcome, {}),
                      done };
    GetRecorder().Begin(std::move(record), true);
    // StopBall has just marked the ball dead, and the recorded one must be able to end in the
    // usual way.
    m_IsBallDead = false;
    PlaceActors();
    MatchEvents::Get().onActorsPlaced.Call();
    ArmBall();
    WatchBall();
}

void GamePlayController::StopRecord()
{
    if (!GetIsReplay())
        return;
    // Stops the live ball first, which could still write into the live outcome.
    StopBall();
    PlaceActors();

    // Emptied before anything is restored, so GetIsReplay is already false when done is called.
    Parts::LiveBall live = *std::exchange(m_Parts->live, {});
    m_MatchInfo          = std::move(live.book);
    m_BallOutcome        = live.outcome;
    GetRecorder().Begin(std::move(live.record), false);
    GameSpeed::Get().SetPlaybackSpeed(1);
    // Comes last, because the callback may go on with the match or play another record, and for
    // either the live state must be in place.
    live.done();
}
