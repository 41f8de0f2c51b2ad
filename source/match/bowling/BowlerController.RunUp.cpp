#include "match/bowling/BowlerController.h"

#include "core/defines/Constants.h"
#include "core/sound/SoundManager.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/GameSpeed.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/DeliveryKind.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BouncerLaw.h"
#include "match/cast/ClipSound.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"

// From the start of the run-up until the ball has left the bowler's hand, for live and recorded balls alike.

namespace
{
constexpr float SlowestFlight = 0.2f, FastestFlight = 0.85f;  // time scales

constexpr float ReplayRunUpDelay = 0.1f;
constexpr float LastStepSeconds  = 0.12f;
constexpr float LeastOverstep = 0.19f, MostOverstep = 0.25f;

Ball* FindBallToBowl()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBallController() : nullptr;
}

BatsmanController* FindFacingBatsmen()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBatsmanController() : nullptr;
}
}

void BowlerController::SetTimeScaleAtBallRelease(float scale)
{
    timeScaleAtBallRelease = std::clamp(scale, SlowestFlight, FastestFlight);
}

void BowlerController::Bowl(const BowledBall& bowled)
{
    if (!GetCurrentBowlerStat() || m_Bowled)
        return;
    m_Bowled = bowled;
    SetBowlingSide(bowled.armAndSide);

    // In a replay of a no-ball the front foot is clearly over the line.
    const bool isReplay = GamePlayController::Instance()->GetIsReplay();
    if (isReplay && bowled.ball.speedBar >= SpeedLine::NoBall)
        GetTransform().SetPosition(GetTransform().GetPosition() + Forward * Lerp(LeastOverstep, MostOverstep, GetRandomiser()));
    m_RunUp = Scheduler::Get().Start(TriggerBowlingAnim(isReplay ? ReplayRunUpDelay : 0),
                                     { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

Routine BowlerController::TriggerBowlingAnim(float delay)
{
    if (delay > 0)
        co_await Seconds(delay);
    while (GamePlayController::Instance()->GetIsGamePaused())
        co_await NextPass();
    InitiateBowlerAnimation();
}

void BowlerController::InitiateBowlerAnimation()
{
    Animator* animator = m_AnimatorController.Get();
    if (!animator)
        return;
    mb_IsBowlingTriggered = true;
    m_Input.OnRunUp();
    CancelCalls(&BowlerController::OnTransitionToStanceAnimation);
    ShowBallInHand(true);

    const bool isOver = GetIsOverTheWicket(m_BowlerArmAndSide);
    animator->ResetAllTriggers();
    if (IsFastBowler())
        animator->SetTrigger(isOver ? "TriggerFast_RO_LO" : "TriggerFast_RR_LR");
    else
        animator->SetTrigger(isOver ? "TriggerSpin_RO_LO" : "TriggerSpin_RR_LR");

    PlayRunUpSound();
    if (GamePlayController& play = *GamePlayController::Instance(); play.GetMatchInfo())
        play.GetVisibility().Hide(*this, Sight::PauseButton);
    onBowlingStarted.Call();
}

// Only before every other ball, so that it doesn't get tiresome.
void BowlerController::PlayRunUpSound()
{
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    if (!match || match->GetInnings().TeamBallsFaced % 2 == 0 || !IsFastBowler() || m_Lesson)
        return;
    const BowlerStats* bowler = GetCurrentBowlerStat();
    SoundManager::Instance().PlayGameSFX(bowler && bowler->GetIsQuick() ? SoundEventID::SFX_FastBowlerRunning
                                                                        : SoundEventID::SFX_MediumtBowlerRunning);
}

// The sound is as long as the full run-up, but many bowlers start nearer to the crease.
void BowlerController::StopRunUpSound()
{
    SoundManager::Instance().StopSound(SoundEventID::SFX_FastBowlerRunning);
    SoundManager::Instance().StopSound(SoundEventID::SFX_MediumtBowlerRunning);
}

void BowlerController::OnAnimationFinishedWithParam(int eventId)
{
    // A clip that is still fading out may send an event of the last ball.
    if (!mb_IsBowlingTriggered)
        return;
    switch (static_cast<BowlingEvents>(eventId))
    {
    case BowlingEvents::kHideBowlingControls:
        m_HasLeapt = true;
        CallLater(&BowlerController::StopRunUpSound, LastStepSeconds);
        if (BatsmanController* batsmen = FindFacingBatsmen())
        {
            batsmen->playReady();
            batsmen->PlayBatsmanAnim(BatsmanAnimation::kRunnerReady, 0, false);
        }
        return;
    case BowlingEvents::kSetRandomBowlingSpeed: return ResolveBallParameters();
    case BowlingEvents::kReleaseBall: return ReleaseBall();
    case BowlingEvents::kCelebrationJumpBallUpwards:
        if (const GameObject* hand = m_BallObjectRightHand.Get(); hand && FindBallToBowl())
            FindBallToBowl()->OnCelebrationJumpAnim(hand->GetTransform().GetPosition());
        return ShowBallInHand(false);
    default: return;
    }
}

void BowlerController::PlaySFXParent(const std::string& param)
{
    PlayClipSound(param, "bowler");
}

Vector3 BowlerController::GetReleasePoint() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    const auto&        points =
        GameDataReader::Instance().GetBowlerAnimTransformData(bowler ? bowler->bowlingAnimType : BowlingAnimType::None);
    // The taller the bowler, the higher the ball is released.
    const Vector3 scale(1, GetTransform().GetLocalScale().y, 1);
    switch (m_BowlerArmAndSide)
    {
    case BowlerArmAndSide::LeftArmRoundTheWicket: return points.ReleasePointLR * scale;
    case BowlerArmAndSide::LeftArmOverTheWicket: return points.ReleasePointLO * scale;
    case BowlerArmAndSide::RightArmRoundTheWicket: return points.ReleasePointRR * scale;
    case BowlerArmAndSide::RightArmOverTheWicket: break;
    }
    return points.ReleasePointRO * scale;
}

void BowlerController::ResolveBallParameters()
{
    Ball* ball = FindBallToBowl();
    if (!ball || std::exchange(m_IsBallResolved, true))
        return;

    const auto [place, type, movement, speedBar] = m_Bowled->ball;
    ball->SetPitchPointPosition({ place.x, 0, place.y });
    ball->SetBallReleaseParameters(GameDataReader::Instance().GetBowlerDeliveryConfiguration(GetBowlerType(), type),
                                   GetDeliveryKind(type).style, type, speedBar, GetIsLeftArm(m_BowlerArmAndSide),
                                   GetReleasedMovement(type, movement), GetReleasePoint());
    ball->SetBowledPerfectly(m_Bowled->isPerfect);
    if (BatsmanController* batsmen = FindFacingBatsmen())
        batsmen->OnBallComing();
}

void BowlerController::ReleaseBall()
{
    ResolveBallParameters();
    Ball* ball = FindBallToBowl();
    if (!ball || std::exchange(m_IsBallReleased, true))
        return;

    GamePlayController& play    = *GamePlayController::Instance();
    BallOutcome&        outcome = play.GetBallOutcome();
    outcome.isNoBall            = m_Bowled->ball.speedBar >= SpeedLine::NoBall;
    if (const MatchInfo* match = play.GetMatchInfo(); match && ball->GetIsBouncedBall())
        CallBouncer(outcome, match->GetInnings().bounceBallCount, GetMaxBouncers(match->laws));

    GameSpeed::Get().SetTimeScale(m_Bowled->timeScale);
    ShowBallInHand(false);
    ball->Activate(true, true);
    onBallReleased.Call();
}
