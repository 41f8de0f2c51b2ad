#include "match/batting/BatsmanController.h"

#include "core/sound/SoundManager.h"
#include "core/util/MathUtilities.h"
#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/ball/BallPath.h"
#include "match/batting/Crease.h"
#include "match/batting/Running.h"
#include "match/batting/UIBattingControl.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

namespace
{
constexpr float CallDelay = 0.5f;

void PlayCall(SoundEventID call, float delay = 0)
{
    if (SoundManager::IsIntanceCreated())
        SoundManager::Instance().PlayGameSFX(call, delay);
}

void CallNo(float delay = 0)
{
    PlayCall(Random::Other().Int(0, 2) == 0 ? SoundEventID::SFX_CallForWait : SoundEventID::SFX_CallForNotRun, delay);
}

// Where a wicket is broken, at which end it is dangerous.
bool GetIsAtStrikersEnd(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperStump || type == ThrowType::kDirectThrowAtKeeperHands ||
           type == ThrowType::kDirectThrowAtKeeperHands_OneBounce;
}
}

void BatsmanController::OnBallHit(bool isBoundary, bool)
{
    if (isBoundary)
        HideHUDControls();
    else
        ShowRBWControls();
}

void BatsmanController::ShowRBWControls()
{
    UIBattingControl* controls = m_UIBattingControl.Get();
    if (!controls || !GetIsUserBatting() || controls->GetStage() == UIBattingControl::Stage::Running)
        return;
    controls->Show(UIBattingControl::Stage::Running);
    ShowRunButtons();
}

void BatsmanController::ShowRunButtons()
{
    UIBattingControl* controls = m_UIBattingControl.Get();
    if (!controls || controls->GetStage() != UIBattingControl::Stage::Running)
        return;
    const bool isRunning = m_Run.GetIsRunning();
    controls->ShowRunning(isRunning ? m_Run.GetCanCallAnother() : !m_Run.GetIsWicketBroken(), m_Run.GetCanCancel(),
                          isRunning && m_Run.GetHaveCrossed());
}

void BatsmanController::OnRunButtonClick(ButtonTag buttonTag)
{
    switch (buttonTag)
    {
    case ButtonTag::kButtonStartRunning:
        // Once they stand, the ball has to be in the field for another one.
        if (m_Run.GetIsRunning())
            m_Run.CallAnother();
        else if (const Ball* ball = GetBall(); ball && ball->GetThrowType() == ThrowType::kNone && m_Run.Start())
        {
            GetStriker().CarryBat(m_BatsmanOnStrikeHandType != BatsmanHand::kLeftHand);
            PlayCall(SoundEventID::SFX_CallForRun);
        }
        break;
    case ButtonTag::kButtonCancelRunning:
        if (m_Run.Cancel())
            CallNo();
        break;
    case ButtonTag::kButtonDiveRBW: m_Run.Dive(GetIsDangerAtStrikersEnd()); break;
    case ButtonTag::kButtonMoveLeft:
    case ButtonTag::kButtonMoveRight: break;
    }
    ShowRunButtons();
}

// Where the throw goes, or will: to the nearer stumps.
bool BatsmanController::GetIsDangerAtStrikersEnd() const
{
    const Ball* ball = GetBall();
    if (!ball)
        return true;
    return ball->GetThrowType() == ThrowType::kNone ? ball->GetPosition().z > 0 : GetIsAtStrikersEnd(ball->GetThrowType());
}

void BatsmanController::AdvanceRun(float seconds)
{
    if (!m_Run.GetIsRunning())
        return;
    m_Run.Advance(seconds);
    if (BallOutcome& outcome = GetOutcome(); !outcome.isBoundary)
        outcome.runs = m_Run.GetRuns();
    ShowRunButtons();
}

void BatsmanController::InitiateAIRBW(const SimulatedBallData& simulatedBallData, bool isFromKeeper, float extraTime)
{
    Ball* ball = GetBall();
    if (std::exchange(mb_AIRBWInitiated, true) || !ball)
        return;
    const float back =
        ball->GetBestThrowInfoFromFielder(Vector3(simulatedBallData.pos)).flightTime + simulatedBallData.time - extraTime;
    mf_ApplicableRun = GetRunsWorth(back);
    if (GetIsUserBatting())
        return;

    constexpr float   KeepersLuck = 0.2f;  // he has the ball before him
    const MatchInfo*  match       = GetMatch();
    const RunDecision run         = DecideRun({ .seconds     = back - (isFromKeeper ? KeepersLuck : 0),
                                                .inningsPart = match ? match->getInnningsPercentage() : 0,
                                                .randomiser  = ball->GetRandomiser() });
    if (run.isNo)
        CallNo(CallDelay);
    if (run.runs == 0 || !m_Run.Start(LookSeconds))
        return;
    GetStriker().CarryBat(m_BatsmanOnStrikeHandType != BatsmanHand::kLeftHand);
    m_Run.Plan(run.runs > 1, run.isDived, GetIsDangerAtStrikersEnd());
    if (run.isDived)
        PlayCall(SoundEventID::SFX_CallForRun, CallDelay);
}

void BatsmanController::SetRBWBatsmenCrossedMidPitch()
{
    GetOutcome().hasCrossed = m_Run.GetHaveCrossed();
}

float BatsmanController::GetStrikerNormalizePosition() const
{
    return Clamp01((GuardZ - GetStriker().GetPosition().z) / (2 * GuardZ));
}

float BatsmanController::GetNonStrikerNormalizePosition() const
{
    return Clamp01((GuardZ + GetNonStriker().GetPosition().z) / (2 * GuardZ));
}

// Out or not

void BatsmanController::SetBatsmanOutEvent(BattingStatus outEvent)
{
    GetOutcome().outEvent = outEvent;
}

bool BatsmanController::GetIsOut() const
{
    return GetOutcome().outEvent != BattingStatus::kNone;
}

void BatsmanController::SetBallHitWicketWhileRBW(bool isAtStrikersEnd)
{
    if (m_Run.GetIsRunning() && !m_Run.GetIsWicketBroken())
        SetRBWBatsmenCrossedMidPitch();
    m_Run.BreakWicket(isAtStrikersEnd);
}

int BatsmanController::GetBatsmanIDRBW() const
{
    const RunOutVictim  victim  = m_Run.GetVictim();
    const BatsmanStats* batsman = victim == RunOutVictim::Striker      ? GetOnStrikeBatsmanStats()
                                  : victim == RunOutVictim::NonStriker ? GetNonStrikeBatsmanStats()
                                                                       : nullptr;
    return batsman ? batsman->ID : -1;
}

// The umpire waits until they stand, but not for ever.
Routine BatsmanController::CheckIfRunOut(bool isKeeper)
{
    HideHUDControls();
    constexpr float Longest = 3;
    for (float seconds = 0; m_Run.GetIsRunning() && seconds < Longest; seconds += Clock::Get().GetStepSeconds())
        co_await NextPass();

    if (m_Run.GetCall().isOut)
    {
        BallOutcome& outcome = GetOutcome();
        outcome.runOutId     = GetBatsmanIDRBW();
        SetBatsmanOutEvent(isKeeper ? BattingStatus::kRunOutByKeeper : BattingStatus::kRunOut);
    }
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(1.5f, !isKeeper);
}

void BatsmanController::CheckOutOnStumping()
{
    m_Stumping = JudgeGround(GetStriker().GetGroundedParts(), true);
}
