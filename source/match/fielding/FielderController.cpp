#include "match/fielding/FielderController.h"

#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/fielding/ChasePlan.h"

REFLECT(FielderController)
{
    Base<FielderControllerBase>();
    METHOD(OnTransitionToStanceAnimation);
    METHOD(PlayReadyAnimation);
    METHOD(OnAnimationFinished);
}

namespace
{
constexpr float ToStance = 4, ToReady = 0.2f;  // seconds
constexpr float WalksInFrom = 50;              // metres from the middle: farther out they stay as they are
constexpr float AppealsFrom = 40;

FielderAnimation Pick(float randomiser, FielderAnimation first, FielderAnimation last)
{
    return static_cast<FielderAnimation>(
        MathUtilities::getRandomFromRange(randomiser, static_cast<int>(first), static_cast<int>(last) + 1));
}
}

bool FielderController::isCloseFielder() const
{
    return GetIsCloseFielder(m_FielderType);
}

// Slips watch the bat, the others the batsman.
void FielderController::SetInitialParameters(Vector3 position, FielderType type)
{
    m_InitialPosition = position;
    if (type != FielderType::None)
        m_FielderType = type;
    GetTransform().SetPosition(position);
    GetTransform().LookAt(GetIsSlip(m_FielderType) ? Zero : Vector3(0, 0, StumpsZ));
}

FieldPlayer FielderController::GetFieldPlayer() const
{
    FieldPlayer player = FielderControllerBase::GetFieldPlayer();
    player.type        = m_FielderType;
    return player;
}

void FielderController::Reset()
{
    FielderControllerBase::Reset();
    PlayAnimation(AnimationIndex::kIdleReset);
    SetInitialParameters(m_InitialPosition, m_FielderType);
    CallLater("OnTransitionToStanceAnimation", ToStance);
}

void FielderController::OnTransitionToStanceAnimation()
{
    PlayAnimation(Pick(GetRandomiser(), AnimationIndex::kIdle_v1, AnimationIndex::kIdle_v10));
}

void FielderController::OnBowlingStarted()
{
    CancelAllCalls();
    PlayAnimation(AnimationIndex::kIdleAfterLongWait);
    CallLater("PlayReadyAnimation", ToReady);
}

void FielderController::PlayReadyAnimation()
{
    if (isCloseFielder())
        PlayAnimation(AnimationIndex::kReadyForSlip);
    else if (glm::length(m_InitialPosition) < WalksInFrom)
        PlayAnimation(AnimationIndex::kReadyForField);
}

void FielderController::BackUp(Vector3 place)
{
    constexpr float StopsBefore = 4;
    Begin(RunUntil(place, StopsBefore));
}

void FielderController::ChaseToRope(Vector3 end)
{
    constexpr float StopsBefore = 5;
    Begin(RunUntil(glm::normalize(Vector3(end.x, 0, end.z)) * Defines::kMaxBoundaryRadius, StopsBefore));
}

Routine FielderController::RunUntil(Vector3 place, float within)
{
    constexpr float Looks = 0.5f, Speed = 7.2f;

    CancelAllCalls();
    co_await Seconds(Looks);
    PlayAnimation(AnimationIndex::kRunFromIdle);
    while (MathUtilities::GetDistanceExcludingYAxis(GetBody().GetPosition(), place) > within)
    {
        const float step = Clock::Get().GetStepSeconds();
        Face(place, step);
        GetBody().SetPosition(MoveTowards(GetBody().GetPosition(), Vector3(place.x, 0, place.z), Speed * step));
        co_await NextPass();
    }
    PlayAnimation(AnimationIndex::kRunToStop);
}

void FielderController::PlayAppealAnimation()
{
    StopTask();
    if (isCloseFielder() || glm::length(GetBody().GetPosition()) <= AppealsFrom)
        Begin(Celebrate(Pick(GetRandomiser(), AnimationIndex::kAppeal_v3, AnimationIndex::kAppeal_v6), { 0, 0, -StumpsZ }));
}

void FielderController::PlayWicketCelebrationAnim(const GameObject* wicketTaker)
{
    const bool isHis = wicketTaker == &GetGameObject();
    const auto first = !isHis             ? AnimationIndex::kWicketCelebration_v1
                       : isCloseFielder() ? AnimationIndex::kWicketCelebration_v7
                                          : AnimationIndex::kWicketCelebration_v5;
    const auto last  = isHis ? AnimationIndex::kWicketCelebration_v8 : AnimationIndex::kWicketCelebration_v4;
    Begin(Celebrate(Pick(GetRandomiser(), first, last), { 0, 0, StumpsZ }));
}

Routine FielderController::Celebrate(AnimationIndex animation, Vector3 towards)
{
    constexpr float Believes = 0.2f;

    co_await Seconds(Believes);
    // Whoever took it comes to his feet first.
    if (GetBallCaught())
        co_await WaitForClip(0.9f);
    co_await DoSmoothRotate(towards);
    PlayAnimation(animation);
}

void FielderController::OnAnimationFinished()
{
    Ball* ball = GetBall();
    if (!ball || !GetBallCaught())
        return;
    const Vector3 hand = GetBallInHandPosition();
    HideBall();
    ball->OnCelebrationJumpAnim(hand);
}
