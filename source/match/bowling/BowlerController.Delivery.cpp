#include "match/bowling/BowlerController.h"

#include "core/defines/Constants.h"
#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BouncerLaw.h"
#include "match/bowling/PitchCursor.h"
#include "match/bowling/PitchGrid.h"
#include "match/bowling/UIBowlingControl.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/cameras/BowlerCameraController.h"
#include "user/manager/GameManager.h"

using enum BowlerDeliveryState;

// How a ball is decided: by the player with the controls, or by the computer in the same steps.

namespace
{
constexpr int Ok = -1;  // the button

// Seconds. A batting player sees what the computer chooses.
constexpr float FieldShown          = 3;  // before the camera leaves the bowler
constexpr float ComputerThinks      = 3;
constexpr float ComputerThinksAgain = 1;

// Parts of the speed bar
constexpr float NarrowestBand = 0.07f, WidestBand = 0.13f;

constexpr int ExpensiveOver = 10;  // runs: the computer tries the other side of the wicket
constexpr int OldBall       = 40;  // overs

bool GetIsComputerBowling()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && !play->GetIsUserBowling();
}

// Then the computer doesn't bowl to its field, and shows what comes.
bool GetIsEasy()
{
    const GameManager* game = GameManager::Instance();
    return !game || !game->matchSettings || game->matchSettings->difficulty.ends_with("EASY");
}

bool GetIsNewBallDue()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    return match && match->laws.isTest && match->laws.oversForNewBall > 0 &&
           match->getOversWithCurrentBall() >= match->laws.oversForNewBall;
}

// The nets teach when to stop; in a match the player must know.
PerfectBand FindPerfectBand(bool isNets, float randomiser)
{
    if (!isNets && !GameManager::IsGreenBarAvailable())
        return {};
    const float width = Lerp(WidestBand, NarrowestBand, randomiser);
    return { Lerp(width, SpeedLine::NoBall - width, randomiser), width };
}

BowlerGear FindGear()
{
    if (!GameManager::Instance() || GetIsComputerBowling())
        return {};
    const GameDataReader& tables = GameDataReader::Instance();
    return { .ball  = tables.GetKitBagItemAttribute(StoreBundleType::Balls, KitBagItemAttributeType::Swing),
             .shoes = tables.GetKitBagItemAttribute(StoreBundleType::Shoes, KitBagItemAttributeType::NoBallChancesReduction) };
}
}

void BowlerController::BeginInput(const BowlerStats& bowler)
{
    const GamePlayController* play   = GamePlayController::Instance();
    const bool                isNets = !play || !play->GetMatchInfo();
    m_Input.Begin(GetBowlerAbility(bowler, FindGear()), bowler.bowlingSkill, GetIsLeftArm(m_BowlerArmAndSide),
                  FindPerfectBand(isNets, m_Randomiser));
    if (GetIsComputerBowling())
    {
        if (BowlerCameraController* view = m_BowlingView.Get())
        {
            view->Reset();
            view->PlayBattingCameraAnimation(0, 0);
        }
        m_Input.OnCameraArrived();
        ChooseSide();
        CallRepeatedly("TriggerAIBowlingAnimWithDelay", isNets ? ComputerThinksAgain : ComputerThinks, ComputerThinksAgain);
    }
    else
        MoveCamera(0, 1, FieldShown);
}

// Before the camera shows him at his mark.
void BowlerController::ChooseSide()
{
    BowlerStats& bowler      = *FindBowler();
    const bool   isExpensive = bowler.runsGivenInAnOver >= ExpensiveOver;
    if (std::exchange(bowler.isAIBowlerSideChanged, isExpensive) != isExpensive && isExpensive)
        OnChangeBowlerSideButtonClick(ButtonTag::kChangeManually);
}

// It tells when it has arrived. Without it, there is nothing to wait for.
void BowlerController::MoveCamera(float from, float direction, float delay)
{
    const BowlerDeliveryState state = m_Input.GetState();
    BowlerCameraController*   view  = m_BowlingView.Get();
    if (!view || !view->GetIsActiveAndEnabled())
        return OnBowlerCamAnimationFinishedCallback(state);
    view->Reset();
    view->PlayBowlingCameraAnimation(true, from, direction * view->GetIdleSpeed(), delay);
    view->AddCallbackAction([bowler = Handle<BowlerController>(this), state] {
        if (BowlerController* waits = bowler.Get())
            waits->OnBowlerCamAnimationFinishedCallback(state);
    });
}

void BowlerController::OnBowlerCamAnimationFinishedCallback(BowlerDeliveryState currentbowlerDeliveryState)
{
    if (m_Input.GetState() == currentbowlerDeliveryState)
        m_Input.OnCameraArrived();
}

void BowlerController::OnButtonClick(int index)
{
    // Where he misses his mark follows from the ball's own number: presses come between the steps.
    const bool hasMeaning =
        index == Ok ? m_Input.Confirm((2 * m_Randomiser - 1) * Pi) : m_Input.Choose(static_cast<BowlingDeliveryType>(index));
    if (hasMeaning)
        OnDecided();
}

void BowlerController::OnDecided()
{
    if (m_Input.GetHasAimed() && m_Input.GetState() == kAdjustPitchPointer && !GetIsComputerBowling())
        MoveCamera(1, -1, 0);
    if (m_Input.GetState() == kReadyToBowl)
        m_RunUp = Scheduler::Get().Start(
            TriggerBowlingAnim(0), { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

void BowlerController::OnStep()
{
    const float seconds = Clock::Get().GetStepSeconds();
    if (UIBowlingControl* controls = m_BowlingControls.Get(); controls && !GetIsComputerBowling())
        m_Input.Steer(controls->GetSteering(seconds), seconds);
    m_Input.Step(seconds);
}

void BowlerController::OnFrame()
{
    const bool isComputerBowling = GetIsComputerBowling();
    const bool isDeciding        = m_Input.GetState() != kNone && !m_IsBallReleased && !m_AreControlsHidden;
    if (UIBowlingControl* controls = m_BowlingControls.Get())
    {
        if (isDeciding && !isComputerBowling)
            controls->Show(m_Input, m_BowlerArmAndSide, GetIsNewBallDue());
        else if (isDeciding && GetIsEasy())
            controls->ShowToBatsman(m_Input);
        else
            controls->Hide();
    }
    if (PitchCursor* cursor = m_PitchCursor.Get())
        isDeciding && !isComputerBowling
            ? cursor->Show(m_Input.GetMarker().GetPlace(), m_Input.GetMarker().GetScale(), m_Input.GetHasAimed())
            : cursor->Hide();
}

int BowlerController::GetBowlerGridIndex() const
{
    return PitchGrid.GetCell(m_Input.GetMarker().GetPlace());
}

bool BowlerController::isSpeedInPerfectRange() const
{
    return !GetIsComputerBowling() && m_Input.GetSpeedLine().GetIsPerfect();
}

PlannedBall BowlerController::PlanNextBall() const
{
    BowlingSituation situation{ .ability      = m_Input.GetAbility(),
                                .type         = GetBowlerType(),
                                .isLeftArm    = GetIsLeftArm(m_BowlerArmAndSide),
                                .attribute    = GetBowlerAttribute(),
                                .releasePoint = GetReleasePoint() };

    const GamePlayController* play = GamePlayController::Instance();
    if (const BatsmanController* batsmen = play ? play->GetBatsmanController() : nullptr)
        situation.striker = batsmen->GetBatsmanOnStrikeHandType();

    if (const MatchInfo* match = play ? play->GetMatchInfo() : nullptr)
    {
        const InningsData& innings = match->GetInnings();
        situation.isBallOld        = match->laws.isTest && match->getOversWithCurrentBall() >= OldBall;
        situation.hasBouncer       = innings.bounceBallCount < GetMaxBouncers(match->laws);
        if (!GetIsEasy() && !match->isFreehit)
            situation.fieldLength =
                GameDataReader::Instance().getLenghtOfField(innings.iFieldingMode, innings.iFieldingType, situation.type);
    }

    // All of it follows from one number, so whoever shares it sees the same ball.
    Random     random(static_cast<std::uint64_t>(m_Randomiser * 1e9f));
    const auto plan = std::ranges::find(m_Plans, situation.type, &BowlingPlan::type);
    return PlanBall(plan == m_Plans.end() ? BowlingPlan() : *plan, situation, GameDataReader::Instance(), random);
}

void BowlerController::TriggerAIBowlingAnimWithDelay()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (!FindBowler() || (play && play->GetIsGamePaused()))
        return;
    switch (m_Input.GetState())
    {
    case kAdjustPitchPointer:
        m_PlannedBall = PlanNextBall();
        m_Input.AimAt(m_PlannedBall.pitchPoint);
        OnButtonClick(Ok);
        return m_Input.OnCameraArrived();
    case kSelectDeliveryType: return OnButtonClick(static_cast<int>(m_PlannedBall.type));
    case kAdjustSwingOrSpin: m_Input.SetMovement(m_PlannedBall.movement); return OnButtonClick(Ok);
    case kAdjustSpeedoMeter: m_Input.StopLineAt(m_PlannedBall.speedBar); return OnButtonClick(Ok);
    default: CancelCalls("TriggerAIBowlingAnimWithDelay");
    }
}
