#include "match/bowling/BowlerController.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerChoice.h"
#include "match/bowling/PitchCursor.h"
#include "match/bowling/UIBowlingControl.h"
#include "match/cast/ShirtName.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cameras/BowlerCameraAnimationClipSO.h"
#include "presentation/cameras/BowlerCameraController.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(BowlerController)
{
    FIELD(m_BallObjectRightHand);
    FIELD(m_BallObjectLeftHand);
    FIELD(m_PitchCursor);
    FIELD(m_BowlingControls);
    FIELD(m_BowlingView);
    METHOD(TriggerAIBowlingAnimWithDelay);
    METHOD(OnTransitionToStanceAnimation);
    METHOD(OnAnimationFinishedWithParam);
    METHOD(PlaySFXParent);
}

namespace
{
constexpr float StanceSeconds = 0.1f;  // after he has come back to his mark

constexpr int BowlingNets = 100;  // the skill of whom one meets there

MatchInfo* FindMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

BowlerArmAndSide GetArmAndSide(const BowlerStats& bowler)
{
    using enum BowlerArmAndSide;
    const bool isOver = bowler.bowlingSide == BowlingSide::kOverTheWicket;
    if (bowler.bowlingHand == Defines::BowlerArm::kLeft)
        return isOver ? LeftArmOverTheWicket : LeftArmRoundTheWicket;
    return isOver ? RightArmOverTheWicket : RightArmRoundTheWicket;
}
}

void BowlerController::OnCreate()
{
    m_AnimatorController = GetComponent<Animator>();
    if (!LoadTable("Data/GamePlay/BowlingPlans", m_Plans))
        Log::Error("The computer's bowlers have no plans. They bowl what comes first.");
}

void BowlerController::OnStart()
{
    if (UIBowlingControl* controls = m_BowlingControls.Get())
    {
        controls->onButton.Add(this, &BowlerController::OnButtonClick);
        controls->onSideChosen.Add(this, &BowlerController::OnChangeBowlerSideButtonClick);
        controls->onNewBall.Add(this, &BowlerController::takeNewBall);
    }
}

BowlerStats* BowlerController::FindBowler()
{
    if (MatchInfo* match = FindMatch())
        return match->GetCurrentBowler();
    return m_NetsBowler ? &*m_NetsBowler : nullptr;
}

const BowlerStats* BowlerController::GetCurrentBowlerStat() const
{
    if (const MatchInfo* match = FindMatch())
        return match->GetCurrentBowler();
    return m_NetsBowler ? &*m_NetsBowler : nullptr;
}

int BowlerController::GetBowlerID() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    return bowler ? bowler->ID : 0;
}

float BowlerController::GetBowlerAttribute() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    return bowler ? static_cast<float>(bowler->bowlingSkill + bowler->bowlingMovement) / 2 : 0;
}

bool BowlerController::IsFastBowler() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    return bowler && !bowler->GetIsSpinner();
}

// Whoever has to help out bowls at a gentle pace.
Defines::BowlerType BowlerController::GetBowlerType() const
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    return bowler && bowler->type != BowlerType::kNone ? bowler->type : BowlerType::kMedium;
}

void BowlerController::SetBowlerStats(const BowlerStats& bowlerStats)
{
    MatchInfo* match = FindMatch();
    if (!match)
        return;
    const std::vector<BowlerStats>& eleven = match->GetBowlers(match->currentInningsIndex);
    const auto                      found  = std::ranges::find(eleven, bowlerStats.ID, &BowlerStats::ID);
    if (found == eleven.end())
        return Log::Error(fmt::format("Bowler {} isn't brought on: he is not in this side.", bowlerStats.ID));
    BringOnBowler(*match, static_cast<int>(found - eleven.begin()));
    StepIn();
}

void BowlerController::SelectOpponentBowler()
{
    MatchInfo* match = FindMatch();
    if (!match)
        return;
    BringOnBowler(*match,
                  ChooseNextBowler(*match, GameDataReader::Instance().GetBowlingAIInfo(), m_Randomiser, Random::Play()));
    StepIn();
}

void BowlerController::SetBowlerStatsForNets(BowlerType bowlerType, BowlerArm bowlerArm, BowlingSide bowlingSide,
                                             BowlingAnimType aBowlingAnimType)
{
    BowlerStats bowler;
    bowler.ID              = -1;
    bowler.type            = bowlerType;
    bowler.bowlingHand     = bowlerArm;
    bowler.bowlingSide     = bowlingSide;
    bowler.bowlingAnimType = aBowlingAnimType;
    bowler.bowlingSkill    = BowlingNets;
    bowler.bowlingMovement = BowlingNets;
    m_NetsBowler           = bowler;
    StepIn();
}

void BowlerController::StepIn()
{
    const BowlerStats* bowler   = GetCurrentBowlerStat();
    Animator*          animator = m_AnimatorController.Get();
    if (!bowler || !animator)
        return;
    m_ShownBowler = bowler->ID;

    const std::string action = ToText(bowler->bowlingAnimType);
    if (const auto own = Resources::Get().Load<AnimatorController>("AnimationControllers/Bowler/" + action))
        for (const AnimatorController::State& state : own->GetStates())
            for (const std::string side : { "RO_LO", "RR_LR" })
                if (state.clip && state.clip->name.find(side) != std::string::npos)
                    animator->SetClip((bowler->GetIsSpinner() ? "SpinBowler_" : "FastBowler_") + side, state.clip);
    if (ShirtName* shirt = GetGameObject().GetBelow<ShirtName>(true); shirt && !bowler->name.empty())
        shirt->Write(bowler->name, bowler->jerseyNumber);
    LoadBowlerCameraAnimation(action);
}

void BowlerController::LoadBowlerCameraAnimation(const std::string& action)
{
    BowlerCameraController* view = m_BowlingView.Get();
    if (view && std::exchange(lastLoadedBowlerCameraAnimation, action) != action)
        view->SetAnimationClipInfoSO(
            Resources::Get().Load<BowlerCameraAnimationClipSO>("AnimationClipsSO/BowlerCamera/" + action).get());
}

void BowlerController::Reset()
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    CancelAllCalls();
    Scheduler::Get().Stop(m_RunUp);
    mb_IsBowlingTriggered = false;
    m_IsBallResolved      = false;
    m_IsBallReleased      = false;
    m_AreControlsHidden   = false;
    m_Randomiser          = Random::Play().Part();
    ShowBallInHand(false);
    if (GameManager* game = GameManager::Instance())
        game->SetTimeScale(1);
    if (!bowler)
        return;

    if (bowler->ID != m_ShownBowler)
        StepIn();
    if (Animator* animator = m_AnimatorController.Get())
    {
        animator->ResetAllTriggers();
        animator->Play("Idle");
    }
    SetBowlingSide();
    CallLater("OnTransitionToStanceAnimation", StanceSeconds);
    BeginInput(*bowler);
}

void BowlerController::SetBowlingSide()
{
    const BowlerStats* bowler = GetCurrentBowlerStat();
    if (!bowler)
        return;
    m_BowlerArmAndSide = GetArmAndSide(*bowler);

    // Left-arm bowlers do the same on the other side.
    const auto& marks  = GameDataReader::Instance().GetBowlerAnimTransformData(bowler->bowlingAnimType);
    const bool  isLeft = GetIsLeftArm(m_BowlerArmAndSide);
    Vector3     mark   = GetIsOverTheWicket(m_BowlerArmAndSide) ? marks.InitialPositionRO : marks.InitialPositionRR;
    mark.x             = isLeft ? -mark.x : mark.x;
    GetTransform().SetPose(mark, NoRotation);
    if (Animator* animator = m_AnimatorController.Get())
        animator->SetBool("MirrorAnimation", isLeft);
}

void BowlerController::OnChangeBowlerSideButtonClick(ButtonTag buttonTag)
{
    BowlerStats* bowler = FindBowler();
    if (!bowler || m_Input.GetState() > BowlerDeliveryState::kAdjustPitchPointer || m_Input.GetHasAimed())
        return;
    // With the stumps on his bowling arm's side he is over the wicket: a right-arm bowler on their left.
    const bool isLeftArm = bowler->bowlingHand == BowlerArm::kLeft;
    const bool isOver    = bowler->bowlingSide == BowlingSide::kOverTheWicket;
    const bool goesOver  = buttonTag == ButtonTag::kChangeManually ? !isOver : (buttonTag == ButtonTag::kMoveLeft) != isLeftArm;
    if (buttonTag == ButtonTag::kNone || goesOver == isOver)
        return;

    bowler->bowlingSide = goesOver ? BowlingSide::kOverTheWicket : BowlingSide::kRoundTheWicket;
    SetBowlingSide();
    const GamePlayController* play = GamePlayController::Instance();
    if (play && play->GetIsUserBowling() && m_Input.GetState() == BowlerDeliveryState::kAdjustPitchPointer)
        MoveCamera(1, 0, 0);
    if (BatsmanController* batsmen = play ? play->GetBatsmanController() : nullptr)
        batsmen->SetNonStrikerBatsmanPosition();
    if (UmpireController* umpires = play ? play->GetUmpireController() : nullptr)
        umpires->SetBothUmpirePosition();
}

void BowlerController::OnTransitionToStanceAnimation()
{
    const BowlerStats* bowler   = GetCurrentBowlerStat();
    Animator*          animator = m_AnimatorController.Get();
    if (!bowler || !animator)
        return;
    const std::string_view kind = bowler->GetIsSpinner() ? "Spinner" : "FastBowler";
    const std::string_view arm  = bowler->bowlingHand == BowlerArm::kLeft ? "L" : "R";
    animator->SetTrigger(fmt::format("Trigger_Stance_{}_{}", kind, m_Randomiser > 0.5f ? "v1" : arm));
    ShowBallInHand(true);
}

void BowlerController::ShowBallInHand(bool isShown)
{
    const bool isLeftArm = GetIsLeftArm(m_BowlerArmAndSide);
    const auto show      = [](const Handle<GameObject>& ball, bool isHere) {
        if (MeshRenderer* renderer = ball ? ball.Get()->Get<MeshRenderer>() : nullptr)
            renderer->SetEnabled(isHere);
    };
    show(m_BallObjectLeftHand, isShown && isLeftArm);
    show(m_BallObjectRightHand, isShown && !isLeftArm);
}

void BowlerController::takeNewBall()
{
    if (MatchInfo* match = FindMatch())
        match->setNewBallTaken();
}
