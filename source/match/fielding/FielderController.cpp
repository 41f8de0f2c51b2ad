/*
 * Plays one fielder's part in a delivery: he settles into a stance, gets ready as the bowler
 * starts, then helps, chases, misses or gathers the ball, and returns it or celebrates. Actions
 * that take time are routines given to Begin, which stops the one before, so he follows one at a
 * time; delays before play are named calls that the next order cancels. A return is split in two:
 * ThrowIn or LobBack sets m_IsThrowing and starts a clip, and that clip's event releases the ball
 * according to m_ThrowType.
 */
#include "match/fielding/FielderController.h"

#include "core/defines/Constants.h"
#include "core/settings/DeveloperMode.h"
#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/FieldingRecords.h"
#include "match/fielding/ReturnChoice.h"
#include "match/fielding/StumpsGuard.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/ReplayData.h"

REFLECT(FielderController)
{
    // Reset and OnBowlingStarted pass two of these names to CallLater as text, so a renamed method
    // must be changed there as well.
    Base<FielderControllerBase>();
    METHOD(OnTransitionToStanceAnimation);
    METHOD(PlayReadyAnimation);
    METHOD(OnAnimationFinished);
    METHOD(OnAnimationFinishedWithParam);
}

namespace
{
constexpr float ToStance = 4, ToReady = 0.2f, ToCheer = 0.2f;  // seconds
constexpr float WalksInFrom = 50;                              // metres from the middle: fielders farther out don't walk in
constexpr float AppealsFrom = 40;
constexpr float TakenPart   = 0.8f;  // of a take's clip: then the fielder is on his feet again
constexpr float CheersRound = 0.5f;  // seconds: joy and appeals begin with two steps, during which the fielder turns

// What a fielder's random value for the ball decides
enum FielderDraw { CatchDraw = 1, ThrowDraw };
}

FielderAnimation FielderController::PickAnimation(AnimationIndex first, AnimationIndex last) const
{
    // The + 1 lets last itself be picked. Whatever lies between first and last in the enum must
    // suit the occasion too.
    return static_cast<AnimationIndex>(
        MathUtilities::getRandomFromRange(GetRandomiser(), static_cast<int>(first), static_cast<int>(last) + 1));
}

bool FielderController::isCloseFielder() const
{
    return GetIsCloseFielder(m_FielderType);
}

// Slips watch the bat, other fielders the batsman.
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

void FielderController::Reset(float randomiser)
{
    // The base class comes first: it cancels waiting calls and clears triggers, and would undo the
    // idle clip and the delayed stance below if it ran after them.
    FielderControllerBase::Reset(randomiser);
    SetMirrored(false);
    PlayAnimation(AnimationIndex::kIdleReset);
    SetInitialParameters(m_InitialPosition, m_FielderType);
    CallLater("OnTransitionToStanceAnimation", ToStance);
}

void FielderController::OnTransitionToStanceAnimation()
{
    if (FieldingManager* manager = GetManager())
        PlayAnimation(manager->TakeNextIdle());
}

void FielderController::OnBowlingStarted()
{
    // If the bowler starts within four seconds of Reset, the stance change is still waiting, and
    // would later replace the ready clip.
    CancelAllCalls();
    PlayAnimation(AnimationIndex::kIdleAfterLongWait);
    CallLater("PlayReadyAnimation", ToReady);
}

// Online nobody walks in: both players' fielders must start from the same places.
void FielderController::PlayReadyAnimation()
{
    // The distance is that of his set place, not of where he stands now. A fielder set at 60
    // metres stays in the idle clip, one at 45 gets ready.
    if (isCloseFielder())
        PlayAnimation(AnimationIndex::kReadyForSlip);
    else if (glm::length(m_InitialPosition) < WalksInFrom)
        PlayAnimation(FieldingManager::GetIsOnline() ? AnimationIndex::kReadyForSlip : AnimationIndex::kReadyForField);
}

void FielderController::PlaySettleAnimation()
{
    CancelAllCalls();
    StopTask();
    PlayAnimation(AnimationIndex::kIdleReset);
}

void FielderController::Support(const ChasePlan::Support& support)
{
    CancelAllCalls();
    Begin(RunInSupport(support));
}

// The plan comes by value because a coroutine keeps its own copy; a reference could be dead after
// the first wait.
Routine FielderController::RunInSupport(ChasePlan::Support support)
{
    constexpr float Looks = 0.5f, Speed = 8, ComesToRest = 1.6f;

    co_await Seconds(Looks);
    if (support.isLeaving)
        co_return PlayAnimation(AnimationIndex::kLeaveHint);
    if (MathUtilities::GetDistanceExcludingYAxis(GetBody().GetPosition(), support.place) <= support.stopsWithin)
        co_return PlayAnimation(AnimationIndex::kIdleReset);
    PlayAnimation(AnimationIndex::kRunFromIdle);
    co_await RunUntil(support.place, support.stopsWithin, Speed);
    PlayAnimation(AnimationIndex::kRunToStop);
    co_await Seconds(ComesToRest);  // until then the rope stops him
}

void FielderController::ChaseInVain(Vector3 gap, bool isLeaving)
{
    CancelAllCalls();
    Begin(RunTowardsGap(gap, isLeaving));
}

Routine FielderController::RunTowardsGap(Vector3 gap, bool isLeaving)
{
    constexpr float Reacts = 0.3f, ComesToRest = 1.2f;         // seconds
    constexpr float Speed = 7, TrotsOut = 1.9f, StaysOff = 1;  // metres a second, metres

    co_await Seconds(Reacts);
    PlayAnimation(AnimationIndex::kRunFromIdle);
    // He stops running 1.9 + 1 = 2.9 metres before the gap: the first part is for trotting out,
    // and the last metre stays free.
    co_await RunUntil(gap, TrotsOut + StaysOff, Speed);
    PlayAnimation(AnimationIndex::kIdleFromRun);
    if (!isLeaving)
        co_return;
    co_await Seconds(ComesToRest);
    PlayAnimation(AnimationIndex::kLeaveHint);
}

void FielderController::Miss(const ChasePlan::Miss& miss)
{
    // The fielder moves a little late, so that the ball visibly beats his hands.
    constexpr float Late = 0.12f;

    CancelAllCalls();
    if (miss.isShielding)
        return Begin(Shield(miss.attempt.startTime));
    Gathering attempt = miss.attempt;
    attempt.startTime += Late;
    // The whole attempt shifts, so the clip keeps its length: a start at 1.0 with a take of 0.5
    // seconds becomes 1.12, and the take 1.62.
    attempt.takeTime = attempt.startTime + attempt.take.seconds;
    // With his own place as the start, Reach has no way to cover first. It is used without Gather,
    // so the ball isn't drawn into his hand.
    attempt.start    = GetBody().GetPosition();
    Begin(Reach(attempt));
}

Routine FielderController::Shield(float ballTime)
{
    // This waits on the ball's clock. Without a ball GetBallTime gives the largest float, and the
    // wait ends at once.
    while (GetBallTime() < ballTime)
        co_await NextPass();
    PlayTrigger("TriggerShield");
}

bool FielderController::GetHoldsCatch() const
{
    // The catch and the throw draw from separate streams of one randomiser, so the luck of one
    // doesn't also settle the other.
    const auto decide = [this] {
        return CatchAttempt{ !DeveloperMode::dropsCatches && GetIsHeld(GetGathering(), GetFielderStats().rating,
                                                                       MakeRoleStream(GetRandomiser(), CatchDraw).Part()) };
    };
    return GetRecorder().Decide(decide).isHeld;
}

void FielderController::OnBallTaken()
{
    // ClaimCatch is asked only about a catch. If it accepts, no throw begins; after a refusal the
    // ball is thrown in like any other.
    if (!GetGathering().isCatch || !GetManager()->ClaimCatch(*this, BattingStatus::kCatchOut))
        Begin(ThrowIn());
}

// Throws to a wicket, if that is of any use. This is decided only when the fielder is on his feet again; until then he already
// steps towards the wickets.
Routine FielderController::ThrowIn()
{
    constexpr float TakesAim = 0.27f, SignalDelay = 1.5f;

    // This is asked before and after the steps. The stream is made afresh from the same values
    // each time, so a new answer comes from his place or the batsmen's running, not from new luck.
    const auto getIsThrown = [this](Vector3 place) {
        return GetIsThrown(place, FieldingManager::GetAreBatsmenRunning(), FieldingManager::GetIsOnline(),
                           MakeRoleStream(GetRandomiser(), ThrowDraw).Part());
    };
    const Animator& animator = *GetAnimatorController();
    co_await ComeUp();
    // These are the seconds until 0.8 of the take's clip. In a clip of 2 seconds ComeUp ends at
    // 0.6, so 0.4 seconds are left; in one of 5 seconds it ends at 0.84, and the result is zero.
    // It has to be read before the steps replace the clip.
    const float secondsToDecide = std::max(0.0f, (TakenPart - animator.GetStatePart()) * animator.GetClipSeconds());
    const bool  isHurried       = getIsThrown(GetBody().GetPosition());
    const float seconds         = secondsToDecide + TakesAim;
    StepTowardsWickets(isHurried ? "StepsToThrow" : "StepsWithBall", seconds);
    // This is the first share of one smooth turn, towards the middle. The rest follows below, once
    // the wicket is chosen.
    co_await TurnTo(Zero, seconds, 0, secondsToDecide / seconds);

    const Vector3 place  = GetBody().GetPosition();
    const auto    decide = [&] {
        if (DeveloperMode::throwType > 0)
            return ThrowPlan{ static_cast<ThrowType>(DeveloperMode::throwType) };
        if (!getIsThrown(place))
            return ThrowPlan{ ThrowType::kNone };
        // Without a run there is time to throw to the other end, if the non-striker stands in the way.
        const std::vector<Vector3> bystanders =
            FieldingManager::GetAreBatsmenRunning() ? std::vector<Vector3>() : GetManager()->GetPlacesInTheMiddle();
        return ThrowPlan{ GetBall()->GetBestThrowInfoFromFielder(GetBallInHandPosition(), bystanders).throwType };
    };
    m_ThrowType = GetRecorder().Decide(decide).type;
    if (m_ThrowType == ThrowType::kNone)
    {
        EndBall(SignalDelay);
        GetManager()->OnBallKept();
        co_return co_await LobBack();
    }

    co_await TurnTo({ 0, 0, GetIsAtKeepersEnd(m_ThrowType) ? StumpsZ : -StumpsZ }, seconds, secondsToDecide / seconds);
    const ThrowAction action = ChooseThrowAction(place, GetRandomiser());
    m_IsThrowing             = true;
    m_IsThrowFlat            = action.isFlat;
    GetAnimatorController()->SetFloat("ThrowSpeedMultiplier", action.speed);
    PlayTrigger(action.trigger);
}

// The ball moves to the right hand, whichever has taken it. The steps last a little longer than needed.
void FielderController::StepTowardsWickets(std::string_view steps, float seconds)
{
    constexpr float OutOfTake = 0.25f, OffTheGround = 0.45f, Spare = 0.1f;

    const FielderTake& take     = GetGathering().take;
    Animator&          animator = *GetAnimatorController();
    SetMirrored(false);
    HideBall();
    ShowBall(HandType::kRight);
    animator.Play(steps, 0, take.GetIsDive() || take.isSlide ? OffTheGround : OutOfTake);
    // Play comes first, because the clip to be measured is that of the steps. If it lasts 1.54
    // seconds and 0.67 are needed, it plays at 1.54 / 0.77, twice its pace.
    animator.SetFloat("ThrowSpeedMultiplier", animator.GetClipSeconds() / (seconds + Spare));
}

// The ball is dead, so it goes back to the keeper or the bowler.
Routine FielderController::LobBack()
{
    constexpr float LooksUp = 0.3f, IsLobbed = 0.6f, WalksOn = 3.5f;  // seconds, and metres that he may walk after it

    StumpsGuard* guard = GetManager()->GetGuard(GetIsNearKeeper());
    if (!guard)
        co_return PlayAnimation(AnimationIndex::kBallRubb);
    guard->AwaitLob(GetBody().GetPosition());
    co_await TurnTo(guard->GetBody().GetPosition(), LooksUp);
    m_IsThrowing = true;
    PlayTrigger("TriggerLobBack");
    // Farther away he may walk on to the end of the clip. Within 3.5 metres he would reach the
    // guard, so the clip is cut, but only after it has let the ball go.
    if (glm::distance(GetBody().GetPosition(), guard->GetBody().GetPosition()) > WalksOn)
        co_return;
    co_await Seconds(IsLobbed);
    PlayAnimation(AnimationIndex::kIdleReset);
}

void FielderController::OnAnimationFinishedWithParam(int)
{
    // One throw releases one ball: a second event, or one from another clip, finds the flag
    // cleared.
    if (!std::exchange(m_IsThrowing, false))
        return;
    // The place is read before HideBall, since GetBallInHandPosition goes by which ball is
    // visible.
    const Vector3        hand = GetBallInHandPosition();
    Ball&                ball = *GetBall();
    // The ball owns its flight, so a new order that stops the fielder's own routine doesn't stop
    // it.
    const RoutineOptions options{ .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &ball.GetGameObject() };
    HideBall();
    if (m_ThrowType == ThrowType::kNone)
    {
        Scheduler::Get().Start(ball.LobBack(hand, GetIsNearKeeper()), options);
        return;
    }
    GetManager()->OnThrow(hand, m_ThrowType);
    Scheduler::Get().Start(ball.ThrowBallTowardsWicket(hand, m_ThrowType, m_IsThrowFlat), options);
    MatchEvents::Get().onBallThrown.Call({ .fielderId = GetFielderStats().ID, .from = hand, .type = m_ThrowType });
}

void FielderController::PlayAppealAnimation(BattingStatus)
{
    StopTask();
    m_IsCheering = true;
    if (isCloseFielder() || glm::length(GetBody().GetPosition()) <= AppealsFrom)
        Begin(Appeal());
    else
        PlaySettleAnimation();
}

Routine FielderController::Appeal()
{
    co_await Seconds(ToCheer);
    PlayAnimation(PickAnimation(AnimationIndex::kAppeal_v3, AnimationIndex::kAppeal_v6));
    co_await TurnTo({ 0, 0, -StumpsZ }, CheersRound);
}

void FielderController::PlayWicketCelebrationAnim(const GameObject* wicketTaker)
{
    m_IsCheering = true;
    // Without a wicket taker, the guard at the bowler's end is the host of the huddle.
    if (wicketTaker == &GetGameObject())
        Begin(CelebrateCatch());
    else
        Begin(JoinCelebration(wicketTaker ? wicketTaker->Get<FielderControllerBase>() : GetManager()->GetGuard(false)));
}

Routine FielderController::CelebrateCatch()
{
    constexpr float HasIt = 0.15f;

    if (GetGathering().take.GetIsDive())
        co_await ComeUp();
    else
        co_await Seconds(HasIt);
    PlayAnimation(
        PickAnimation(isCloseFielder() ? AnimationIndex::kWicketCelebration_v7 : AnimationIndex::kWicketCelebration_v5,
                      AnimationIndex::kWicketCelebration_v8));
    co_await TurnTo({ 0, 0, StumpsZ }, CheersRound);
}

// Relative to the host. The fielders form a horseshoe that is open towards the striker, where the camera is, each on the side
// from which he comes.
Vector3 FielderController::FindPlaceInHuddle(Vector3 host) const
{
    constexpr float FirstDegrees = 25, DegreesApart = 24, InnerRadius = 1.7f, RowsApart = 1;
    constexpr int   InARow = 5;

    const std::vector<FielderController*> fielders = GetManager()->GetFielders();
    const auto                            number   = static_cast<int>(std::ranges::find(fielders, this) - fielders.begin());
    // This points from the striker's wicket to the host. Within a metre of it the direction means
    // little, so Forward is used.
    const Vector3                         away(host.x, 0, host.z - StumpsZ);
    const Vector3                         back = glm::length(away) > 1 ? glm::normalize(away) : Forward;
    const float side  = glm::dot(GetBody().GetPosition() - host, glm::cross(Up, back)) < 0 ? -1.0f : 1.0f;
    // Degrees count from that direction. Number 7 gets 25 + 2 * 24 = 73 degrees on his side, and 7
    // / 5 = 1 puts him in the second row, 2.7 metres from the host.
    const float angle = side * (FirstDegrees + DegreesApart * static_cast<float>(number % InARow)) * RadiansPerDegree;
    return glm::angleAxis(angle, Up) * back * (InnerRadius + RowsApart * static_cast<float>(number / InARow));
}

std::vector<Obstacle> FielderController::GetObstacles() const
{
    std::vector<Obstacle> obstacles = FielderControllerBase::GetObstacles();
    for (const Vector3 place : GetManager()->GetPlacesInTheMiddle())
        obstacles.push_back({ place });
    return obstacles;
}

// The fielder cheers where he stands, then runs to the host: the player who took the wicket.
Routine FielderController::JoinCelebration(Handle<FielderControllerBase> host)
{
    // With 5 metres left he runs until 4 remain, then asks for the place again. Half of NearEnough
    // is the least bound, so the last run ends inside 0.4 metres and the loop stops.
    constexpr float CheeredPart = 0.3f, Speed = 6.5f, NearEnough = 0.4f, Stride = 1;

    const AnimationIndex cheer = PickAnimation(AnimationIndex::kWicketCelebration_v1, AnimationIndex::kWicketCelebration_v4);
    co_await Seconds(ToCheer);
    PlayAnimation(cheer);
    co_await TurnTo({ 0, 0, StumpsZ }, CheersRound);
    co_await WaitForClip(CheeredPart);
    if (!host)
        co_return;

    const auto    getHost    = [&] { return host.Get()->GetBody().GetPosition(); };
    // The offset is fixed before he runs, or his side could change on the way; only the host's
    // place and the free room are looked up again.
    const Vector3 offset     = FindPlaceInHuddle(getHost());
    const auto    getPlace   = [&] { return FindRoomAt(getHost() + offset, GetObstacles()); };
    const auto    getWayLeft = [&] { return MathUtilities::GetDistanceExcludingYAxis(GetBody().GetPosition(), getPlace()); };
    PlayAnimation(AnimationIndex::kRunFromIdle);
    // The host moves too, so the way is found again after every stride.
    while (host && getWayLeft() > NearEnough)
        co_await RunUntil(getPlace(), std::max(NearEnough / 2, getWayLeft() - Stride), Speed);
    if (host)
        co_await DoSmoothRotate(getHost());
    // One of the cheers is made on the run, and would carry the fielder through the huddle.
    PlayAnimation(cheer == AnimationIndex::kWicketCelebration_v2 ? AnimationIndex::kWicketCelebration_v3 : cheer);
}
