/*
 * Settles what happens when the ball reaches a fielder's hands. On a drop the ball becomes a
 * falling body, and a routine waits for the ground before it tells anyone; otherwise the ball is
 * shown in his hand, the manager hears of it, and OnBallTaken lets the derived class go on. Two
 * objects in the hands stand for the held ball, and mb_BallCaught keeps a second take from
 * counting.
 */
#include "match/fielding/FielderControllerBase.h"

#include "core/defines/Constants.h"
#include "data/tables/PlayerDetails.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/batting/Dismissals.h"
#include "match/cast/ShirtName.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"

namespace
{
// A catch is dropped when the ball touches the ground: until then it may still be caught at the second attempt.
Routine TellDrop(int fielderId, const Ball& ball)
{
    if (const SimulatedBallData* ground = ball.GetPath().GetFirstBounce())
        co_await Seconds(ground->time);
    // The outcome is read after the wait, since a second attempt may have changed it. A path
    // without a bounce is judged at once.
    const BallOutcome& outcome = GamePlayController::Instance()->GetBallOutcome();
    if (!FindDismissal(outcome.outEvent) && !outcome.appeal.GetIsRaised())
        MatchEvents::Get().onBallDropped.Call({ .fielderId = fielderId, .place = ball.GetPosition(), .isCatch = true });
}
}

void FielderControllerBase::SetFielderAttributes(const PlayerDetails& details)
{
    // Players are told apart by ID alone: changed details under the same ID are ignored.
    if (m_FielderStats.ID == details.ID)
        return;
    m_FielderStats = { details.ID, details.Name, details.JerseyNo, details.FieldingRating };
    if (ShirtName* shirt = GetGameObject().GetBelow<ShirtName>())
        shirt->Write(details.Name, details.JerseyNo);
}

void FielderControllerBase::catchTheBall()
{
    if (mb_BallCaught)
        return;
    Ball& ball = *GetBall();
    // A dropped ball starts no new routine for the fielder that would replace the gathering one,
    // so it is stopped here.
    StopTask();
    if (m_Gathering.isCatch && !GetHoldsCatch())
    {
        ball.EnableRigidBodyComponentForDropCatch();
        // He may fumble the falling ball again, but the crowd groans once.
        if (!std::exchange(m_HasDropped, true))
            Scheduler::Get().Start(
                TellDrop(m_FielderStats.ID, ball),
                { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetManager()->GetGameObject() });
        return;
    }

    ball.OnBallPickUpByFielder(GetFieldPlayer().role == FieldPlayer::Role::Keeper);
    SetHandsBallObjectActive(m_Gathering.take.hand);
    GetManager()->OnBallCollection(*this, m_Gathering.isCatch);
    // This comes last because it may start a throw, which needs the ball in the hand.
    OnBallTaken();
}

void FielderControllerBase::SetHandsBallObjectActive(HandType type)
{
    if (!std::exchange(mb_BallCaught, true))
        ShowBall(type);
}

void FielderControllerBase::ShowBall(HandType type)
{
    // The bowler is hidden while the umpire signals. A throw that reaches him then would leave a ball in the air.
    if (GetFieldPlayer().role == FieldPlayer::Role::Bowler &&
        GamePlayController::Instance()->GetVisibility().GetIsHidden(Sight::Bowler))
        return;
    ShowHeldBall(type == HandType::kLeft ? m_LeftHandBallObject : m_RightHandBallObject, true);
}

void FielderControllerBase::HideBall()
{
    ShowHeldBall(m_LeftHandBallObject, false);
    ShowHeldBall(m_RightHandBallObject, false);
}

Vector3 FielderControllerBase::GetBallInHandPosition() const
{
    const GameObject*   left   = m_LeftHandBallObject.Get();
    const MeshRenderer* ball   = left ? left->Get<MeshRenderer>() : nullptr;
    // A ball shown in the left hand wins; otherwise the right hand counts, even if its ball is
    // hidden.
    const GameObject*   holder = ball && ball->GetIsEnabled() ? left : m_RightHandBallObject.Get();
    return holder ? holder->GetTransform().GetPosition() : GetBody().GetPosition() + Up;
}

void FielderControllerBase::TossBallUp()
{
    if (!mb_BallCaught)
        return;
    // After HideBall a ball in the left hand would no longer count, so the place is read first.
    const Vector3 hand = GetBallInHandPosition();
    HideBall();
    GetBall()->OnCelebrationJumpAnim(hand);
}
