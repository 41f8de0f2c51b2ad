#include "match/fielding/StumpsGuard.h"

#include "core/defines/Constants.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/FieldingRecords.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/UmpireController.h"

namespace
{
constexpr float Behind  = 0.72f;  // metres: the guard stands beyond the stumps, as seen from the ball
constexpr float HandsUp = 0.92f, HandsAhead = 0.44f;
constexpr float There             = 0.01f;
constexpr float GuardRunningSpeed = 6;
constexpr float BreaksAfter       = 0.14f;  // seconds since the clip began
}

void StumpsGuard::Reset(float randomiser)
{
    FielderControllerBase::Reset(randomiser);
    m_IsGuarding = false;
    m_IsBroken   = false;
}

FieldPlayer StumpsGuard::GetFieldPlayer() const
{
    FieldPlayer player = FielderControllerBase::GetFieldPlayer();
    player.role        = GetIsKeeper() ? FieldPlayer::Role::Keeper : FieldPlayer::Role::Bowler;
    return player;
}

Vector3 StumpsGuard::GetStumps() const
{
    return { 0, 0, GetIsKeeper() ? StumpsZ : -StumpsZ };
}

Vector3 StumpsGuard::GetTargetPositionForBallCollect() const
{
    return m_Place + Up * HandsUp + m_Towards * HandsAhead;
}

void StumpsGuard::MoveToStumps(Vector3 intersectionPoint)
{
    const Vector3 way(intersectionPoint.x, 0, intersectionPoint.z - GetStumps().z);
    m_Towards    = glm::length(way) > 0.1f ? glm::normalize(way) : glm::normalize(-GetStumps());
    m_Place      = GetStumps() - m_Towards * Behind;
    m_IsGuarding = true;
    CancelAllCalls();
    Begin(RunToStumps());
}

void StumpsGuard::StandDown()
{
    StopTask();
    // The bowler first finishes his follow-through.
    if (std::exchange(m_IsGuarding, false) || GetIsKeeper())
        PlayTrigger(GetMovements().idle);
}

Routine StumpsGuard::RunToStumps()
{
    constexpr float Sees       = 0.2f;
    constexpr float LastStride = 1.2f, Braking = 4;  // metres, and metres per second

    co_await Seconds(Sees);
    SetMirrored(false);
    PlayTrigger(GetMovements().run);
    co_await RunUntil(m_Place, LastStride, GuardRunningSpeed);
    // During the last stride the guard turns to the ball.
    while (glm::distance(GetBody().GetPosition(), m_Place) > There)
    {
        Stride(GetNextOnWayTo(m_Place), Braking);
        Face(GetBody().GetPosition() + m_Towards, Clock::Get().GetStepSeconds());
        co_await NextPass();
    }
    PlayTrigger(GetMovements().ready);
    co_await DoSmoothRotate(m_Place + m_Towards);
}

void StumpsGuard::AwaitLob(Vector3 from)
{
    if (std::exchange(m_IsGuarding, true))
        return;
    m_Place         = GetBody().GetPosition();
    const float way = glm::distance(from, m_Place);
    m_Towards       = way > There ? (from - m_Place) / way : GetBody().GetForward();
}

void StumpsGuard::ExpectThrow(float seconds)
{
    Begin(Collect(seconds));
}

// A guard who isn't there yet runs on to meet the ball.
Routine StumpsGuard::Collect(float seconds)
{
    for (float left = seconds - GetTimeToCollectAroundStumps(); left > 0; left -= Clock::Get().GetStepSeconds())
    {
        Stride(GetNextOnWayTo(m_Place), GuardRunningSpeed);
        Face(m_Place + m_Towards, Clock::Get().GetStepSeconds());
        co_await NextPass();
    }
    PlayTrigger("TriggerCollectAroundStump");
}

void StumpsGuard::TakeThrow()
{
    if (GetBallCaught())
        return;
    SetHandsBallObjectActive(HandType::kRight);
    GetManager()->OnBallCollection(*this, false);
    const ThrowTaken taken = GetRecorder().Decide([] { return ThrowTaken{ FieldingManager::GetAreBatsmenRunning() }; });
    Begin(taken.areBatsmenRunning ? BreakWicket() : Settle());
}

Routine StumpsGuard::BreakWicket()
{
    PlayTrigger(GetMovements().stumping);
    co_await Seconds(BreaksAfter);
    OnStumpingEvent();
}

// When the batsmen have stopped, the ball is dead.
Routine StumpsGuard::Settle()
{
    constexpr float LongestWait = 3, SignalDelay = 1.5f, TurnSeconds = 0.5f;

    PlayTrigger(GetMovements().settle);
    for (float seconds = 0; FieldingManager::GetAreBatsmenRunning() && seconds < LongestWait;
         seconds += Clock::Get().GetStepSeconds())
        co_await NextPass();
    // No throw will come to the other wicket any more.
    if (StumpsGuard* other = GetManager()->GetGuard(!GetIsKeeper()); other && other->GetIsReadyForThrow())
        other->StandDown();
    EndBall(SignalDelay);
    co_await TurnTo(fielderPositionWhoHasThrownTheBallTowardsWicket, TurnSeconds);
}

void StumpsGuard::PutWicketDown()
{
    const GamePlayController& play = *GamePlayController::Instance();
    m_IsBroken                     = true;
    if (Stumps* stumps = GetIsKeeper() ? play.GetStumpAtBatsman() : play.GetStumpAtBowler())
    {
        stumps->PlayAnimation(Stumps::AnimationIndex::kStumping);
        stumps->PlayStumpLightAnimation();
    }
    MatchEvents::Get().onWicketBroken.Call(GetIsKeeper());
}

void StumpsGuard::OnStumpingEvent()
{
    if (m_IsBroken)
        return;
    PutWicketDown();
    if (BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController())
        batsmen->SetBallHitWicketWhileRBW(GetIsKeeper());
    // For a run-out at his own wicket, the keeper appeals alone.
    if (!GetIsKeeper())
        GetManager()->PlayAppealAnimation(BattingStatus::kRunOut);
    Begin(AppealForRunOut());
}

// Appeals for a second. Then the umpire answers.
Routine StumpsGuard::AppealToUmpire(BattingStatus appeal)
{
    using enum UmpireType;
    constexpr float FollowsThrough = 0.25f, Answered = 1;

    co_await Seconds(FollowsThrough);
    SetMirrored(false);
    PlayTrigger(GetMovements().appeal);
    MatchEvents::Get().onAppeal.Call(appeal);
    const UmpireController* umpires = GamePlayController::Instance()->GetUmpireController();
    const GameObject*       umpire  = umpires ? umpires->GetUmpireObject(GetIsKeeper() ? kSquareLeg : kBowlingEnd) : nullptr;
    const Vector3           towards = umpire ? umpire->GetTransform().GetPosition() : Zero;
    co_await TurnTo(towards, Answered - FollowsThrough);
}

Routine StumpsGuard::AppealForRunOut()
{
    co_await AppealToUmpire(GetIsKeeper() ? BattingStatus::kRunOutByKeeper : BattingStatus::kRunOut);
    if (BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController())
        Scheduler::Get().Start(
            batsmen->CheckIfRunOut(GetIsKeeper()),
            { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &batsmen->GetGameObject() });
    else
        EndBall(0);
}
