/*
 * Plays the wicketkeeper's part in a delivery. Reset puts him on a spot that suits the bowler and
 * the striker's hand, and ResolveKeeperAnimation later looks ahead along the ball's flight for a
 * take; if there is none, LetPass gives byes once the ball is behind him. A ball in his gloves
 * leads to OnBallTaken, which goes on to an appeal for an edge, a stumping or a quiet finish, and
 * these paths close with EndBall. They share the BallOutcome of the play.
 */
#include "match/fielding/KeeperController.h"

#include "core/util/MathUtilities.h"
#include "data/tables/PlayerDetails.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerStats.h"
#include "match/fielding/CatchGrid.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/FieldingRecords.h"
#include "match/fielding/FieldingSounds.h"
#include "match/fielding/Stumping.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "match/gameplay/Scoring.h"
#include "match/umpiring/Appeal.h"
#include "match/umpiring/Review.h"

REFLECT(KeeperController)
{
    Base<FielderControllerBase>();
}

namespace
{
constexpr float KeepersSignalDelay = 2, StumpingSignalDelay = 1.5f;  // seconds

// The keeper's places, among the children of "SpawnPoints"
enum Spot { Spin, Medium, Fast };

// Without a bowler he stands back as for a fast one. The result also serves as a child index in
// SetInitialPosition, so the order of the enumerators has to match the scene.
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

// He stands up only for the two kinds of spin. This decides whether a stumping is possible and
// which celebrations have room.
bool GetIsKeeperUp()
{
    return GetSpot(GetBowler()) == Spin;
}

// Compares by range, so the leaves must stay together in BatsmanAnimation, from kLeave_Defensive
// to kLeave_Brute. Ducking counts as leaving the ball too.
bool GetIsLeft(const Ball& ball)
{
    const auto shot = static_cast<BatsmanAnimation>(ball.GetCurrentShotIndex());
    return (shot >= BatsmanAnimation::kLeave_Defensive && shot <= BatsmanAnimation::kLeave_Brute) ||
           shot == BatsmanAnimation::kDuck;
}

// For a ball down the leg side he first moves across, as far as there is time.
std::optional<Gathering> FindTakeOfDelivery(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes)
{
    constexpr float Reaction = 0.3f, Speed = 3.5f;  // seconds; metres per second

    const float side = std::copysign(1.0f, static_cast<float>(ball.pos.x) - place.x);
    // Tries the place where he stands first, then one grid cell further each time, so the shortest
    // way that works wins. A ball that arrives after 0.7 seconds allows (0.7 - 0.3) * 3.5 = 1.4
    // metres; at 0.3 seconds or less, only the first try is left.
    for (float way = 0; way <= std::max(ball.time - Reaction, 0.0f) * Speed; way += KeeperCatchGrid.cell.x)
        if (const auto take = FindKeepersTake(place + Right * (side * way), ball, takes))
            return take;
    return std::nullopt;
}
}

// Draws a number between the two values, so the animations from first to last must follow each
// other in the enum without strangers among them.
KeeperAnimation KeeperController::PickAnimation(AnimationIndex first, AnimationIndex last) const
{
    return static_cast<AnimationIndex>(
        MathUtilities::getRandomFromRange(GetRandomiser(), static_cast<int>(first), static_cast<int>(last) + 1));
}

std::string GetTrigger(KeeperAnimation animation)
{
    // These triggers don't follow the naming rule below, so they are spelled out.
    switch (animation)
    {
    case KeeperAnimation::LowDiveKendrelRight: return "TriggerKeeperLowDiveKendrel_Right";
    case KeeperAnimation::LowDiveKendrelLeft: return "TriggerKeeperLowDiveKendrel_Left";
    case KeeperAnimation::KeeperRUpJump: return "TriggerKeeperRJumpUp";
    case KeeperAnimation::StumpingUpperCollection: return "TriggerStumpingMiddleCollection";
    default: break;
    }
    // The enumerator's name is part of the trigger: "kIdle" becomes "TriggerIdle", and "Ready"
    // becomes "TriggerReady". Renaming an enumerator therefore needs the same change in the
    // animator.
    const std::string name = ToText(animation);
    return "Trigger" + name.substr(name[0] == 'k' ? 1 : 0);
}

const StumpsGuard::Movements& KeeperController::GetMovements() const
{
    // Static, because the caller receives a reference that must outlive this call.
    static constexpr Movements Own{
        "TriggerRun", "TriggerReady", "TriggerStumping", "TriggerStumpingSettle", "TriggerStumpingAppeal", "TriggerIdle"
    };
    return Own;
}

void KeeperController::Reset(float randomiser)
{
    constexpr float ToIdleMove = 3;

    StumpsGuard::Reset(randomiser);
    SetMirrored(false);
    PlayAnimation(AnimationIndex::kIdle);
    PlayTrigger("TriggerIdleAfterCollection");
    SetInitialPosition();
    // OnBowlingStarted cancels this if the bowler starts sooner.
    CallLater(&KeeperController::OnTransitionToStanceAnimation, ToIdleMove);
}

void KeeperController::SetInitialPosition()
{
    const Ball*       ball  = GetBall();
    const GameObject* spots = GetGameObject().FindBelow("SpawnPoints");
    const GameObject* spot  = spots ? spots->GetChild(GetSpot(GetBowler())) : nullptr;
    if (!spot)
        return;
    Vector3 place = spot->GetTransform().GetPosition();
    // The spots are laid out for a right-hander; for a left-hander the same distance counts on the
    // other side of the stumps.
    if (ball && ball->GetStrikerHand() == Defines::BatsmanHand::kLeftHand)
        place.x *= -1;
    GetBody().SetPose(place, LookRotation(-Forward));
}

Vector3 KeeperController::GetRootPosition() const
{
    return GetBody().GetPosition();
}

void KeeperController::SetMaterialsForKeeper(bool isTransparent, float alpha)
{
    if (isTransparent)
        m_SeeThrough.Apply(GetBody().GetOwner(), alpha);
    else
        m_SeeThrough.Restore();
}

void KeeperController::OnTransitionToStanceAnimation()
{
    PlayAnimation(PickAnimation(AnimationIndex::kIdleMove_v1, AnimationIndex::kIdleMove_v10));
}

void KeeperController::OnBowlingStarted()
{
    // Without this, the idle move that Reset has scheduled could still replace the stance while
    // the bowler runs in.
    CancelAllCalls();
    PlayAnimation(AnimationIndex::Stance);
}

void KeeperController::PlayAnimation(AnimationIndex animation)
{
    PlayTrigger(GetTrigger(animation));
}

void KeeperController::PlayTake(const FielderTake& take)
{
    // Set for every take, so that the side of an earlier clip doesn't carry over.
    SetMirrored(take.isMirrored);
    PlayAnimation(static_cast<AnimationIndex>(take.animation));
}

void KeeperController::ResolveKeeperAnimation(const Delivery& delivery)
{
    const auto decide = [&] {
        // The moment at which the ball is still TakenInFront short of him, since his hands meet it
        // before his body. The ball grows in z on its way to him, hence the minus.
        const float             seconds = delivery.GetSecondsTo(GetRootPosition().z - TakenInFront);
        const SimulatedBallData ball{ delivery.GetPlace(seconds), delivery.GetVelocity(seconds), seconds };
        return KeepersTake{ FindTakeOfDelivery(GetRootPosition(), ball, GetManager()->GetTakes().keeper) };
    };
    const KeepersTake take = GetRecorder().Decide(decide);
    PlayAnimation(AnimationIndex::Ready);
    // The take was chosen from where the ball will be, before it gets there. No take means that
    // even moving across wouldn't bring it within reach.
    if (take.gathering)
        ActivateFielder(*take.gathering);
    else
        Begin(LetPass());
}

// The keeper waits until the batsman has played the ball, or has visibly left it.
bool KeeperController::GetIsHeldBack() const
{
    const Ball& ball = *GetBall();
    // Any one of three things releases him: the ball has a path because it was hit, it has reached
    // the striker, or the batsman leaves it.
    return ball.GetPath().GetIsEmpty() && ball.GetPosition().z < ball.GetStrikerPosition().z && !GetIsLeft(ball);
}

// Before it has passed the stumps, a delivery may still hit them or be called wide.
bool KeeperController::GetCanTake() const
{
    const Ball& ball = *GetBall();
    // An empty path means that the ball wasn't hit. A hit ball only has to be behind the line of
    // the stumps.
    return ball.GetPath().GetIsEmpty() ? ball.GetIsGoneThroughStumps() : ball.GetPosition().z > StumpsZ;
}

// The ball is too wide or too high for the keeper: byes.
Routine KeeperController::LetPass()
{
    const float behind = GetRootPosition().z + 1;
    while (GetBall()->GetPosition().z < behind && GetBall()->GetPath().GetIsEmpty())
        co_await NextPass();
    // The loop also ends when the batsman hits the ball after all. Then there are no byes, and the
    // fielders deal with it.
    if (GetBall()->GetPath().GetIsEmpty())
        GetBall()->ResolveByes(Zero);
}

void KeeperController::OnBallTaken()
{
    // AppealForEdge ends the ball itself when it returns true, so nothing may follow it. When it
    // returns false, the ball is still open and one of the later branches has to close it.
    if (GetGathering().isCatch && AppealForEdge())
        return;
    if (GetRecorder().Decide([this] { return StumpingChance{ GetIsStumpingChance() }; }).isTried)
        Begin(DoStumping());
    else if (!GamePlayController::Instance()->GetBallOutcome().isCloseToBat || !AppealForEdge())
        FinishCollection();
}

// The side appeals off a no-ball too, without success. Only a thin edge or a near miss can mislead the umpire.
bool KeeperController::AppealForEdge()
{
    constexpr int CloseCallDraw = 31;

    GamePlayController& play      = *GamePlayController::Instance();
    BallOutcome&        outcome   = play.GetBallOutcome();
    const bool          isFreeHit = FieldingManager::GetIsFreeHit();
    if (isFreeHit)
        return false;
    GetManager()->PlayAppealAnimation(BattingStatus::kOutEdge);
    MatchEvents::Get().onAppeal.Call(BattingStatus::kOutEdge);

    const Ball& ball    = *GetBall();
    const bool  isEdged = ball.GetHasHitBat();
    const bool  isClose = !isEdged || ball.GetIsThinEdge();
    // A miss always counts as close here, a real edge only if it is thin. The draw comes from the
    // ball's own randomiser under a fixed number, and at most 0.5 makes the mistake happen.
    const bool  isMisjudged =
        isClose && GetIsMistakePossible(play, !isEdged) && MakeRoleStream(ball.GetRandomiser(), CloseCallDraw).Part() <= 0.5f;
    // A mistake flips the verdict: an edge is then given not out, and a miss is given out. Without
    // one, isGivenOut equals isReallyOut.
    const Appeal appeal{
        .kind = BattingStatus::kOutEdge, .isGivenOut = isEdged != isMisjudged, .isReallyOut = isEdged, .isReviewable = isClose
    };
    if (!RaiseAppeal(outcome, appeal, isFreeHit))
        return false;
    outcome.caughtBy = GetFielderStats().ID;
    EndBall(KeepersSignalDelay);
    return true;
}

void KeeperController::FinishCollection()
{
    const BallOutcome& outcome = GamePlayController::Instance()->GetBallOutcome();
    const Ball&        ball    = *GetBall();
    if (!outcome.isHit)
        GetManager()->PlayResetIdleAnimation();
    // The sound is for a fair ball that was left, or one that beat the stroke without coming close
    // to the stumps. Wides, no-balls and hits stay silent.
    if (!outcome.isHit && !outcome.isNoBall && !outcome.isWideBall &&
        (GetIsLeft(ball) || (ball.GetIsStrokeOffered() && !outcome.isCloseToStumps)))
        PlayFieldSound(GetIsLeft(ball) ? SoundEventID::SFX_LeftTheBall : SoundEventID::SFX_BallMissing);
    EndBall(KeepersSignalDelay);
}

bool KeeperController::GetIsStumpingChance() const
{
    // The batsman must have come down the pitch, and the ball must be past the stumps.
    // FindStumping comes last and checks that a stumping clip fits the keeper's sideways position.
    const BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController();
    return batsmen && batsmen->GetCurrentFootType() == Defines::ProShotType::Advanced && GetIsKeeperUp() &&
           GetBall()->GetIsGoneThroughStumps() && !FieldingManager::GetIsFreeHit() && FindStumping(GetRootPosition().x);
}

// How long he needs for it depends on his skill. He gathers the ball, steps to the stumps, and whips the bails off at the end.
Routine KeeperController::DoStumping()
{
    constexpr float HasIt      = 0.8f;
    constexpr float Gathers    = 0.5f;  // of the time until he could break the wicket
    constexpr float StaysDown  = 0.3f;  // slows the take's clip down, which would bring the keeper upright
    constexpr float UsualSkill = 82, SlowerPerPoint = 0.01f;

    Animator&            animator = *GetAnimatorController();
    const MatchInfo*     match    = GamePlayController::Instance()->GetMatchInfo();
    const PlayerDetails* keeper   = match ? match->GetKeeper() : nullptr;
    const float          lacks    = keeper ? UsualSkill - static_cast<float>(keeper->KeepingSkill) : 0;
    // The time until the take's clip reaches 0.8 of its length, stretched by missing skill. At 0.3
    // of a clip of 2 seconds, a keeper with skill 72 needs 0.5 * 2 * 1.1 = 1.1 seconds; above 82
    // he is quicker than the clip.
    const float          wait = (HasIt - animator.GetStatePart()) * animator.GetClipSeconds() * (1 + lacks * SlowerPerPoint);
    animator.SetSpeed(StaysDown);
    co_await Seconds(Gathers * wait);
    // Back to normal before the way out below, which would otherwise leave him in slow motion.
    animator.SetSpeed(1);
    const float                        x     = GetRootPosition().x;
    // Asked again, because the take may have moved him sideways since the chance was judged.
    const std::optional<StumpingReach> reach = FindStumping(x);
    if (!reach)
        co_return FinishCollection();
    SetMirrored(x > 0);
    HideBall();
    ShowBall(x > 0 ? HandType::kRight : HandType::kLeft);
    PlayAnimation(reach->animation);
    // The other half of the wait goes into the step to the stumps, together with the time that the
    // clip needs to break them. The walking speed is set to arrive at that same moment.
    const float   whole = (1 - Gathers) * wait + reach->breaksAfter;
    const Vector3 place(x, 0, StumpsZ + reach->behind);
    const float   speed = glm::distance(GetRootPosition(), place) / whole;
    for (float seconds = 0; seconds < whole; seconds += Clock::Get().GetStepSeconds())
    {
        // The clip starts from standstill and speeds up evenly, and over the whole time it
        // advances by exactly breaksAfter. With a whole of 1 second and breaksAfter 0.4, the speed
        // climbs from 0 to 0.8, which is 0.4 on average.
        animator.SetSpeed(2 * seconds / whole * reach->breaksAfter / whole);
        GetBody().SetPosition(MoveTowards(GetRootPosition(), place, speed * Clock::Get().GetStepSeconds()));
        Face(GetRootPosition() - Forward, Clock::Get().GetStepSeconds());
        co_await NextPass();
    }
    animator.SetSpeed(1);

    PutWicketDown();
    // Has to come before OnStumpingAppeal, which reads the batsman's result from here.
    GamePlayController::Instance()->GetBatsmanController()->CheckOutOnStumping();
    co_await AppealToUmpire(BattingStatus::kStumped);
    OnStumpingAppeal();
}

void KeeperController::OnStumpingAppeal()
{
    GamePlayController&      play    = *GamePlayController::Instance();
    const BatsmanController& batsmen = *play.GetBatsmanController();
    // The umpire makes no mistakes at stumpings: both verdicts are the same. Close ones are
    // referred only if there is a third umpire.
    const Appeal             appeal{ .kind        = BattingStatus::kStumped,
                                     .isGivenOut  = batsmen.GetIsOutStumping(),
                                     .isReallyOut = batsmen.GetIsOutStumping(),
                                     .isReferred  = GetHasThirdUmpire() && batsmen.GetIsStumpingThirdUmpire() };
    // A wide may have won the match already.
    const bool isWon = play.GetMatchInfo() && GetIsWonBefore(*play.GetMatchInfo(), play.GetBallOutcome(), appeal.kind);
    // The stumping is credited only if the appeal succeeds, but the ball ends in either case.
    if (!isWon && RaiseAppeal(play.GetBallOutcome(), appeal, FieldingManager::GetIsFreeHit()))
        play.GetBallOutcome().stumpedBy = GetFielderStats().ID;
    EndBall(StumpingSignalDelay);
}

void KeeperController::PlayAppealAnimation(BattingStatus appeal)
{
    constexpr std::array ForEdges{ AnimationIndex::kAppeal_v1, AnimationIndex::kAppeal_v2, AnimationIndex::kAppeal_v4 };

    if (GetIsWicketBroken())
        return;  // the appeal goes to the square-leg umpire instead
    // Appeals for edges leave out kAppeal_v3; the others draw from the whole range.
    Begin(ShoutAppeal(appeal == BattingStatus::kOutEdge
                          ? MathUtilities::getRandomFromList(GetRandomiser(), ForEdges)
                          : PickAnimation(AnimationIndex::kAppeal_v1, AnimationIndex::kAppeal_v4)));
}

Routine KeeperController::ShoutAppeal(AnimationIndex animation)
{
    constexpr float Reaction = 0.045f;

    // With the ball in his gloves he first gets up from the take; otherwise a short reaction is
    // enough.
    if (GetBallCaught())
        co_await ComeUp();
    else
        co_await Seconds(Reaction);
    PlayAnimation(animation);
    co_await DoSmoothRotate({ 0, 0, -StumpsZ });
}

// When the keeper stands up to the stumps, there is no room for the last celebration, in which he runs past them.
void KeeperController::PlayWicketCelebrationAnim(const GameObject*)
{
    // An appeal that is still running could otherwise start its own clip over the celebration.
    StopTask();
    SetMirrored(GetRootPosition().x > 0);
    PlayAnimation(PickAnimation(AnimationIndex::kWicketCelebration_v1, GetIsKeeperUp()
                                                                           ? AnimationIndex::kWicketCelebration_v3
                                                                           : AnimationIndex::kWicketCelebration_v4));
}
