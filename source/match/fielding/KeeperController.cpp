#include "match/fielding/KeeperController.h"

#include "core/sound/SoundManager.h"
#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Dismissals.h"
#include "match/bowling/BowlerStats.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/Stumping.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

REFLECT(KeeperController)
{
    Base<FielderControllerBase>();
    METHOD(OnTransitionToStanceAnimation);
}

namespace
{
constexpr float SignalDelay = 2;

// Where he stands, among the children of "SpawnPoints"
enum Spot { Spin, Medium, Fast };

Spot GetSpot(const BowlerStats* bowler)
{
    using enum Defines::BowlerType;
    switch (bowler ? bowler->type : kFast)
    {
    case kOffSpin:
    case kLegSpin: return Spin;
    case kFastMedium:
    case kMedium:
    case kMediumFast: return Medium;
    default: return Fast;
    }
}

const BowlerStats* GetBowler()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    return match ? match->GetCurrentBowler() : nullptr;
}

KeeperAnimation Pick(float randomiser, KeeperAnimation first, KeeperAnimation last)
{
    return static_cast<KeeperAnimation>(
        MathUtilities::getRandomFromRange(randomiser, static_cast<int>(first), static_cast<int>(last) + 1));
}
}

std::string GetTrigger(KeeperAnimation animation)
{
    switch (animation)
    {
    case KeeperAnimation::LowDiveKendrelRight: return "TriggerKeeperLowDiveKendrel_Right";
    case KeeperAnimation::LowDiveKendrelLeft: return "TriggerKeeperLowDiveKendrel_Left";
    default: break;
    }
    const std::string name = ToText(animation);
    return "Trigger" + name.substr(name[0] == 'k' ? 1 : 0);
}

const StumpsGuard::Movements& KeeperController::GetMovements() const
{
    static constexpr Movements Own{ "TriggerRun", "TriggerReady", "TriggerStumping", "TriggerStumpingSettle",
                                    "TriggerStumpingAppeal" };
    return Own;
}

void KeeperController::Reset()
{
    constexpr float ToIdleMove = 3;

    StumpsGuard::Reset();
    PlayAnimation(AnimationIndex::kIdle);
    PlayTrigger("TriggerIdleAfterCollection");
    SetInitialPosition();
    CallLater("OnTransitionToStanceAnimation", ToIdleMove);
}

void KeeperController::SetInitialPosition()
{
    const Ball*       ball  = GetBall();
    const GameObject* spots = GetGameObject().FindBelow("SpawnPoints");
    const GameObject* spot  = spots ? spots->GetChild(GetSpot(GetBowler())) : nullptr;
    if (!spot)
        return;
    Vector3 place = spot->GetTransform().GetPosition();
    if (ball && ball->GetStrikerHand() == Defines::BatsmanHand::kLeftHand)
        place.x *= -1;
    GetBody().SetPose(place, LookRotation(-Forward));
}

Vector3 KeeperController::GetRootPosition() const
{
    return GetBody().GetPosition();
}

void KeeperController::OnTransitionToStanceAnimation()
{
    PlayAnimation(Pick(GetRandomiser(), AnimationIndex::kIdleMove_v1, AnimationIndex::kIdleMove_v10));
}

void KeeperController::OnBowlingStarted()
{
    CancelAllCalls();
    PlayAnimation(AnimationIndex::Stance);
}

void KeeperController::PlayAnimation(AnimationIndex animation)
{
    PlayTrigger(GetTrigger(animation));
}

void KeeperController::PlayTake(const FielderTake& take)
{
    if (Animator* animator = GetAnimatorController())
        animator->SetBool("MirrorAnimation", take.isMirrored);
    PlayAnimation(static_cast<AnimationIndex>(take.animation));
}

// Underarm, from where he is.
void KeeperController::PlayThrow(bool)
{
    if (Animator* animator = GetAnimatorController())
        animator->SetBool("MirrorAnimation", false);
    PlayAnimation(AnimationIndex::kStumpingUnderArmThrow);
}

void KeeperController::ResolveKeeperAnimation(const Delivery& delivery)
{
    constexpr float InFront = 0.4f, Crouches = 0.25f;

    const float             seconds = delivery.GetSecondsTo(GetRootPosition().z - InFront);
    const SimulatedBallData ball{ delivery.GetPlace(seconds), delivery.GetVelocity(seconds), seconds };
    const Chaser            chaser{ .place = GetRootPosition(), .speed = 4, .reaction = Crouches };
    FieldingManager*        manager = GetManager();
    const auto found = manager ? FindStandingTake(chaser, ball, manager->GetTakes().keeper) : std::optional<Gathering>();
    PlayAnimation(AnimationIndex::Ready);
    if (found)
        ActivateFielder(*found);
    else
        Begin(LetPass());
}

// Too wide, or over his head: byes.
Routine KeeperController::LetPass()
{
    const float behind = GetRootPosition().z + 1;
    while (GetBall() && GetBall()->GetPosition().z < behind)
        co_await NextPass();
    if (Ball* ball = GetBall())
        ball->ResolveByes(Zero);
}

Routine KeeperController::Return()
{
    const Ball* ball = GetBall();
    if (ball && !ball->GetPath().GetIsEmpty())
        return ThrowIn();
    return DoStumping();
}

// He has to stand up to them, and see the batsman out of his ground.
bool KeeperController::GetIsStumpingPossible() const
{
    constexpr float FarthestBack = 2.5f;  // metres behind his stumps

    const GamePlayController* play    = GamePlayController::Instance();
    BatsmanController*        batsmen = play ? play->GetBatsmanController() : nullptr;
    if (!batsmen || GetRootPosition().z > StumpsZ + FarthestBack)
        return false;
    batsmen->CheckOutOnStumping();
    return batsmen->GetIsOutStumping();
}

Routine KeeperController::DoStumping()
{
    constexpr float HasIt = 0.45f, StumpingZ = 10.78f, StepSpeed = 4;

    GamePlayController* play = GamePlayController::Instance();
    if (!play)
        co_return;
    if (SoundManager::IsIntanceCreated())
        SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_GloveSound);
    const std::optional<StumpingReach> reach = FindStumping(GetRootPosition().x);
    if (!GetIsStumpingPossible() || !reach)
        co_return play->ShowUmpireSignalOnBallCollection(SignalDelay, false);

    co_await WaitForClip(HasIt);
    const float x = GetRootPosition().x;
    if (Animator* animator = GetAnimatorController())
        animator->SetBool("MirrorAnimation", x > 0);
    HideBall();
    ShowBall(x > 0 ? HandType::kRight : HandType::kLeft);
    GetBody().SetRotation(LookRotation(-Forward));
    PlayAnimation(reach->animation);
    for (float seconds = 0; seconds < reach->breaksAfter; seconds += Clock::Get().GetStepSeconds())
    {
        GetBody().SetPosition(MoveTowards(GetRootPosition(), { x, 0, StumpingZ }, StepSpeed * Clock::Get().GetStepSeconds()));
        co_await NextPass();
    }

    if (Stumps* stumps = play->GetStumpAtBatsman())
    {
        stumps->PlayAnimation(Stumps::AnimationIndex::kStumping);
        stumps->PlayStumpLightAnimation();
    }
    const MatchInfo*   match   = play->GetMatchInfo();
    BallOutcome&       outcome = play->GetBallOutcome();
    BatsmanController* batsmen = play->GetBatsmanController();
    batsmen->CheckOutOnStumping();
    if (batsmen->GetIsOutStumping() &&
        GetIsOutPossible(BattingStatus::kStumped, outcome.isWideBall, outcome.isNoBall || (match && match->isFreehit)))
    {
        outcome.outEvent  = BattingStatus::kStumped;
        outcome.stumpedBy = GetFielderStats().ID;
    }
    PlayAnimation(AnimationIndex::StumpingAppeal);
    if (FieldingManager* manager = GetManager())
        manager->PlayAppealAnimation();
    play->ShowUmpireSignalOnBallCollection(SignalDelay, false);
}

void KeeperController::PlayAppealAnimation()
{
    if (GetIsWicketBroken())
        return;  // he has appealed already
    StopTask();
    PlayAnimation(Pick(GetRandomiser(), AnimationIndex::kAppeal_v1, AnimationIndex::kAppeal_v4));
}

void KeeperController::PlayWicketCelebrationAnim(const GameObject* wicketTaker)
{
    StopTask();
    // He runs past the stumps on the side where he is.
    if (Animator* animator = GetAnimatorController(); animator && wicketTaker != &GetGameObject())
        animator->SetBool("MirrorAnimation", GetRootPosition().x > 0);
    PlayAnimation(wicketTaker == &GetGameObject()
                      ? AnimationIndex::kWicketCelebration_v5
                      : Pick(GetRandomiser(), AnimationIndex::kWicketCelebration_v1, AnimationIndex::kWicketCelebration_v4));
}
