#include "match/fielding/StumpsGuard.h"

#include "core/defines/Constants.h"
#include "core/sound/SoundManager.h"
#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"

namespace
{
constexpr float Behind  = 0.72f;  // metres: he stands beyond the stumps, as the ball comes
constexpr float HandsUp = 0.92f, HandsAhead = 0.44f;
constexpr float RunningSpeed     = 6;
constexpr float BreaksAfter      = 0.14f;  // seconds, in the clip
constexpr float GuardSignalDelay = 1.5f;
}

void StumpsGuard::Reset()
{
    FielderControllerBase::Reset();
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

Routine StumpsGuard::RunToStumps()
{
    constexpr float Sees = 0.35f;

    co_await Seconds(Sees);
    PlayTrigger(GetMovements().run);
    while (MathUtilities::GetDistanceExcludingYAxis(GetBody().GetPosition(), m_Place) > 0.01f)
    {
        const float step = Clock::Get().GetStepSeconds();
        Face(m_Place, step);
        GetBody().SetPosition(MoveTowards(GetBody().GetPosition(), m_Place, RunningSpeed * step));
        co_await NextPass();
    }
    PlayTrigger(GetMovements().ready);
    co_await DoSmoothRotate(m_Place + m_Towards);
}

void StumpsGuard::ExpectThrow(float seconds)
{
    Begin(Collect(seconds));
}

Routine StumpsGuard::Collect(float seconds)
{
    co_await Seconds(seconds - GetTimeToCollectAroundStumps());
    PlayTrigger("TriggerCollectAroundStump");
}

void StumpsGuard::TakeThrow()
{
    if (GetBallCaught())
        return;
    SetHandsBallObjectActive(HandType::kRight);
    if (FieldingManager* manager = GetManager())
        manager->OnBallCollection();
    Begin(FieldingManager::GetAreBatsmenRunning() ? BreakWicket() : Settle());
}

Routine StumpsGuard::BreakWicket()
{
    PlayTrigger(GetMovements().stumping);
    co_await Seconds(BreaksAfter);
    OnStumpingEvent();
}

// Nobody runs any more. The ball is dead when they stand.
Routine StumpsGuard::Settle()
{
    PlayTrigger(GetMovements().settle);
    while (FieldingManager::GetAreBatsmenRunning())
        co_await NextPass();
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(GuardSignalDelay, !GetIsKeeper());
}

void StumpsGuard::OnStumpingEvent()
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || std::exchange(m_IsBroken, true))
        return;
    if (Stumps* stumps = GetIsKeeper() ? play->GetStumpAtBatsman() : play->GetStumpAtBowler())
    {
        stumps->PlayAnimation(Stumps::AnimationIndex::kStumping);
        stumps->PlayStumpLightAnimation();
    }
    if (BatsmanController* batsmen = play->GetBatsmanController())
        batsmen->SetBallHitWicketWhileRBW(GetIsKeeper());
    if (FieldingManager* manager = GetManager())
        manager->PlayAppealAnimation();
    Begin(Appeal());
}

Routine StumpsGuard::Appeal()
{
    constexpr float Waits = 0.35f;

    co_await Seconds(Waits);
    PlayTrigger(GetMovements().appeal);
    GamePlayController* play    = GamePlayController::Instance();
    BatsmanController*  batsmen = play ? play->GetBatsmanController() : nullptr;
    if (batsmen)
        Scheduler::Get().Start(
            batsmen->CheckIfRunOut(GetIsKeeper()),
            { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &batsmen->GetGameObject() });
    else if (play)
        play->ShowUmpireSignalOnBallCollection(GuardSignalDelay, !GetIsKeeper());
}
