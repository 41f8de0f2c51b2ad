#include "match/fielding/FielderControllerBase.h"

#include "data/tables/PlayerDetails.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/cast/ShirtName.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/MatchEvents.h"

void FielderControllerBase::SetFielderAttributes(const PlayerDetails& details)
{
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
    StopTask();
    if (m_Gathering.isCatch && !GetHoldsCatch())
    {
        // He may fumble the falling ball again, but the crowd groans once.
        if (!std::exchange(m_HasDropped, true))
            MatchEvents::Get().onBallDropped.Call(
                { .fielderId = m_FielderStats.ID, .place = ball.GetPosition(), .isCatch = true });
        return ball.EnableRigidBodyComponentForDropCatch();
    }

    ball.OnBallPickUpByFielder(GetFieldPlayer().role == FieldPlayer::Role::Keeper);
    SetHandsBallObjectActive(m_Gathering.take.hand);
    GetManager()->OnBallCollection(*this, m_Gathering.isCatch);
    OnBallTaken();
}

void FielderControllerBase::SetHandsBallObjectActive(HandType type)
{
    if (!std::exchange(mb_BallCaught, true))
        ShowBall(type);
}

void FielderControllerBase::ShowBall(HandType type)
{
    const GameObject* hand = (type == HandType::kLeft ? m_LeftHandBallObject : m_RightHandBallObject).Get();
    if (MeshRenderer* ball = hand ? hand->Get<MeshRenderer>() : nullptr)
        ball->SetEnabled(true);
}

void FielderControllerBase::HideBall()
{
    for (const auto& hand : { m_LeftHandBallObject, m_RightHandBallObject })
        if (MeshRenderer* ball = hand ? hand.Get()->Get<MeshRenderer>() : nullptr)
            ball->SetEnabled(false);
}

Vector3 FielderControllerBase::GetBallInHandPosition() const
{
    const GameObject*   left   = m_LeftHandBallObject.Get();
    const MeshRenderer* ball   = left ? left->Get<MeshRenderer>() : nullptr;
    const GameObject*   holder = ball && ball->GetIsEnabled() ? left : m_RightHandBallObject.Get();
    return holder ? holder->GetTransform().GetPosition() : GetBody().GetPosition() + Up;
}

void FielderControllerBase::TossBallUp()
{
    if (!mb_BallCaught)
        return;
    const Vector3 hand = GetBallInHandPosition();
    HideBall();
    GetBall()->OnCelebrationJumpAnim(hand);
}
