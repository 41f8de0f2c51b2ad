#include "match/bowling/BowlerController.h"

#include "core/sound/SoundManager.h"
#include "data/tables/BowlingTables.h"
#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BouncerLaw.h"
#include "match/bowling/DeliveryKind.h"
#include "match/cast/ClipSound.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/cameras/BowlerCameraController.h"
#include "user/manager/GameManager.h"

// From the top of his run-up until the ball has left his hand.

namespace
{
constexpr float TimeScaleOfFlight = 0.85f;  // the batsman gets a little more time

Ball* FindBall()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBallController() : nullptr;
}

BatsmanController* FindBatsmen()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBatsmanController() : nullptr;
}
}

Routine BowlerController::TriggerBowlingAnim(float delay)
{
    if (delay > 0)
        co_await Seconds(delay);
    for (const GamePlayController* play = GamePlayController::Instance(); play && play->GetIsGamePaused();)
        co_await NextPass();
    InitiateBowlerAnimation();
}

void BowlerController::InitiateBowlerAnimation()
{
    const GamePlayController* play     = GamePlayController::Instance();
    const BowlerStats*        bowler   = GetCurrentBowlerStat();
    Animator*                 animator = m_AnimatorController.Get();
    if (!bowler || !animator || mb_IsBowlingTriggered)
        return;
    mb_IsBowlingTriggered = true;
    CancelCalls("OnTransitionToStanceAnimation");
    ShowBallInHand(true);

    const bool isOver = GetIsOverTheWicket(m_BowlerArmAndSide);
    animator->ResetAllTriggers();
    if (bowler->GetIsSpinner())
        animator->SetTrigger(isOver ? "TriggerSpin_RO_LO" : "TriggerSpin_RR_LR");
    else
        animator->SetTrigger(isOver ? "TriggerFast_RO_LO" : "TriggerFast_RR_LR");

    // Not before every ball, or one would hear nothing else.
    if (!bowler->GetIsSpinner() && bowler->ballsBowled % 2 == 1)
    {
        const bool isFast = bowler->type == BowlerType::kFast || bowler->type == BowlerType::kFastMedium;
        SoundManager::Instance().PlayGameSFX(isFast ? SoundEventID::SFX_FastBowlerRunning
                                                    : SoundEventID::SFX_MediumtBowlerRunning);
    }
    if (BowlerCameraController* view = m_BowlingView.Get())
    {
        view->Reset();
        if (play && !play->GetIsUserBowling())
            view->PlayBattingCameraAnimation(0, 1);
        else
            view->PlayBowlingCameraAnimation(false, 0, 1, 0);
    }
    onBowlingStarted.Call();
}

void BowlerController::OnAnimationFinishedWithParam(int eventId)
{
    Ball* ball = FindBall();
    switch (static_cast<BowlingEvents>(eventId))
    {
    case BowlingEvents::kHideBowlingControls:
        if (BatsmanController* batsmen = FindBatsmen(); batsmen && mb_IsBowlingTriggered)
            batsmen->playReady();
        return;
    case BowlingEvents::kSetRandomBowlingSpeed: return ResolveBallParameters();
    case BowlingEvents::kReleaseBall: return ReleaseBall();
    case BowlingEvents::kCelebrationJumpBallUpwards:
        if (const GameObject* hand = m_BallObjectRightHand.Get(); hand && ball)
            ball->OnCelebrationJumpAnim(hand->GetTransform().GetPosition());
        return ShowBallInHand(false);
    default: return;
    }
}

void BowlerController::PlaySFXParent(const std::string& param)
{
    PlayClipSound(param);
}

Vector3 BowlerController::GetReleasePoint() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    const auto&        points =
        GameDataReader::Instance().GetBowlerAnimTransformData(bowler ? bowler->bowlingAnimType : BowlingAnimType::None);
    switch (m_BowlerArmAndSide)
    {
    case BowlerArmAndSide::LeftArmRoundTheWicket: return points.ReleasePointLR;
    case BowlerArmAndSide::LeftArmOverTheWicket: return points.ReleasePointLO;
    case BowlerArmAndSide::RightArmRoundTheWicket: return points.ReleasePointRR;
    case BowlerArmAndSide::RightArmOverTheWicket: break;
    }
    return points.ReleasePointRO;
}

void BowlerController::ResolveBallParameters()
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    Ball*              ball   = FindBall();
    // Clips that still fade out may speak of the last ball.
    if (!bowler || !ball || !mb_IsBowlingTriggered || m_IsBallResolved)
        return;
    m_IsBallResolved = true;

    const BowlingDeliveryType type  = m_Input.GetDeliveryType();
    const Vector2             place = m_Input.GetMarker().GetPlace();
    ball->SetPitchPointPosition({ place.x, 0, place.y });
    ball->SetBallReleaseParameters(GameDataReader::Instance().GetBowlerDeliveryConfiguration(GetBowlerType(), type),
                                   type < BowlingDeliveryType::kOffSpin ? BowlingStyle::Fast : BowlingStyle::Spin, type,
                                   m_Input.GetSpeedLine().GetPlace(), GetIsLeftArm(m_BowlerArmAndSide),
                                   GetReleasedMovement(type, m_Input.GetMovement()), GetReleasePoint());
    if (BatsmanController* batsmen = FindBatsmen())
        batsmen->OnBallComing();
}

void BowlerController::ReleaseBall()
{
    ResolveBallParameters();
    Ball* ball = FindBall();
    if (!ball || !m_IsBallResolved || m_IsBallReleased)
        return;
    m_IsBallReleased = true;

    GamePlayController& play    = *GamePlayController::Instance();
    BallOutcome&        outcome = play.GetBallOutcome();
    outcome.isNoBall            = m_Input.GetSpeedLine().GetIsNoBall();
    if (MatchInfo* match = play.GetMatchInfo(); match && ball->GetIsBouncedBall())
        CallBouncer(outcome, match->GetInnings().bounceBallCount, GetMaxBouncers(match->laws));

    if (GameManager* game = GameManager::Instance())
        game->SetTimeScale(TimeScaleOfFlight);
    if (BatsmanController* batsmen = FindBatsmen())
        batsmen->PlayBatsmanAnim(BatsmanAnimation::kRunnerReady, 0, false);
    ShowBallInHand(false);
    ball->Activate(true, true);
    onBallReleased.Call();
}
