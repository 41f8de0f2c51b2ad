#include "match/fielding/FielderControllerBase.h"

#include "core/defines/Constants.h"
#include "engine/animation/Animator.h"
#include "engine/animation/LookAt.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/gameplay/GamePlayController.h"

#include <cmath>

REFLECT(FielderControllerBase)
{
    Base<Component>();
    METHOD(catchTheBall);
}

namespace
{
constexpr float FullSpeed      = 8;     // metres per second, at which the run's clip plays at its own pace
constexpr float StepSpeed      = 4;     // sideways and backwards
constexpr float StepsWithin    = 4;     // metres: for longer ways the fielder turns and runs
constexpr float ShufflesWithin = 0.7f;  // metres: for shorter ways he stays in his crouch
constexpr float Unmoved        = 0.02f;
constexpr float SetsOffAfter   = 0.3f;
constexpr float Startup        = 0.5f;   // seconds until a runner has his full speed
constexpr float Closing        = 0.08f;  // seconds before the take, in which the ball makes up for what the clip misses by

constexpr float MostHurry = 2;  // how much faster a take's clip may play

constexpr float TurnSharpness = 20;  // a second
constexpr float FastestTurn   = 16;  // radians per second

// How much of the way a runner has covered after a part of the time. He starts from a stand.
float GetRunPart(float part, float startup)
{
    const float way = part < startup ? part * part / (2 * startup) : part - startup / 2;
    return way / (1 - startup / 2);
}

// In play, and not in anybody's hands.
bool GetIsLoose(const Ball& ball)
{
    return ball.GetBallState() <= CurrentBallState::InFielderView;
}

Vector3 Flatten(Vector3 way)
{
    return { way.x, 0, way.z };
}
}

std::string GetTrigger(FielderAnimation animation)
{
    if (animation == FielderAnimation::kRunFromAnyState)
        return "TriggerRun";
    const std::string name = ToText(animation);
    const bool hasLetter = name[0] == 'k' && std::isupper(static_cast<unsigned char>(name[1])) && !name.starts_with("kBackRun");
    return "Trigger" + name.substr(hasLetter ? 1 : 0);
}

void FielderControllerBase::OnCreate()
{
    m_AnimatorController  = GetGameObject().GetBelow<Animator>();
    m_LeftHandBallObject  = GetGameObject().FindBelow("BallObjectLeftHand");
    m_RightHandBallObject = GetGameObject().FindBelow("BallObjectRightHand");
    m_Head                = GetGameObject().FindBelow("Head_J");
    if (Animator* animator = m_AnimatorController.Get())
        animator->onPosed.Add(this, &FielderControllerBase::OnPosed);
    m_Feet.Find(GetGameObject());
}

void FielderControllerBase::OnPosed()
{
    constexpr float TurnSeconds = 0.25f, LargestDegrees = 65;

    StayInsideRope();
    // The steps of these clips don't know who stands there: beside a slip, the keeper does.
    if ((mb_BallCaught || m_IsCheering) && GetFieldPlayer().role == FieldPlayer::Role::Fielder)
        GetBody().SetPosition(MoveTowards(GetBody().GetPosition(), FindRoomAt(GetBody().GetPosition(), GetObstacles()),
                                          StepSpeed * Clock::Get().GetStepSeconds()));
    m_Feet.OnPosed(std::exchange(m_IsTurning, false), Clock::Get().GetStepSeconds());
    if (!m_IsWatchingBall && m_WatchingPart == 0)
        return;
    m_WatchingPart = Clamp01(m_WatchingPart + (m_IsWatchingBall ? 1.0f : -1.0f) * Clock::Get().GetStepSeconds() / TurnSeconds);
    if (const Ball* ball = GetBall(); ball && m_Head)
        TurnTowards(m_Head.Get()->GetTransform(), ball->GetPosition(), m_WatchingPart, LargestDegrees);
}

// A slide or a cheer could carry a fielder over the rope with the ball in his hand, which would be a four. And who runs after a
// boundary in vain doesn't end in the rope.
void FielderControllerBase::StayInsideRope()
{
    constexpr float Legs = 1, BrakesFor = 1.2f;  // metres

    const Vector3 place       = GetBody().GetPosition();
    const float   out         = std::hypot(place.x, place.z);
    const float   last        = std::exchange(m_MetresOut, out);
    const bool    isFollowing = GetIsBusy() && m_Gathering.takeTime == 0;
    if ((!mb_BallCaught && !isFollowing) || out <= last)
        return;
    m_MetresOut      = last + (out - last) * Clamp01((Defines::kMaxBoundaryRadius - Legs - last) / BrakesFor);
    const float part = m_MetresOut / out;
    GetBody().SetPosition({ place.x * part, place.y, place.z * part });
}

Transform& FielderControllerBase::GetBody() const
{
    const Animator* animator = m_AnimatorController.Get();
    return animator ? animator->GetTransform() : GetTransform();
}

Ball* FielderControllerBase::GetBall()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBallController() : nullptr;
}

float FielderControllerBase::GetBallTime()
{
    const Ball* ball = GetBall();
    if (!ball)
        return std::numeric_limits<float>::max();
    return ball->GetPath().GetIsEmpty() ? ball->GetTimeSinceRelease() : ball->getBallTraveledTime();
}

FieldingManager* FielderControllerBase::GetManager()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetFieldingManager() : nullptr;
}

BallRecorder& FielderControllerBase::GetRecorder()
{
    return GamePlayController::Instance()->GetRecorder();
}

void FielderControllerBase::EndBall(float signalDelay, bool isBowlerFielding)
{
    GamePlayController::Instance()->ShowUmpireSignalOnBallCollection(signalDelay, isBowlerFielding);
}

FieldPlayer FielderControllerBase::GetFieldPlayer() const
{
    constexpr float GetsUp = 1;

    const Vector3 place = GetBody().GetPosition();
    return { .place = { place.x, 0, place.z }, .busy = m_HasDropped ? GetsUp : 0 };
}

void FielderControllerBase::Reset(float randomiser)
{
    StopTask();
    CancelAllCalls();
    HideBall();
    m_Randomiser     = randomiser;
    m_Gathering      = {};
    mb_BallCaught    = false;
    m_HasDropped     = false;
    m_IsCheering     = false;
    m_IsThrowing     = false;
    m_IsWatchingBall = false;
    m_WatchingPart   = 0;
    if (Animator* animator = m_AnimatorController.Get())
    {
        animator->ResetAllTriggers();
        animator->SetFloat("RunningSpeed", 1);
    }
}

void FielderControllerBase::Begin(Routine task)
{
    StopTask();
    m_Pace = 0;
    m_Task = Scheduler::Get().Start(std::move(task),
                                    { .segment = Segment::FixedStep, .layer = Defines::FIELD, .owner = &GetGameObject() });
}

void FielderControllerBase::StopTask()
{
    Scheduler::Get().Stop(std::exchange(m_Task, RoutineId::None));
    if (Animator* animator = m_AnimatorController.Get())
        animator->SetSpeed(1);  // the last take may have been played faster, and cut short
}

bool FielderControllerBase::GetIsBusy() const
{
    return Scheduler::Get().GetIsAlive(m_Task);
}

void FielderControllerBase::PlayTrigger(std::string_view trigger)
{
    if (Animator* animator = m_AnimatorController.Get())
        animator->SetTrigger(trigger);
}

void FielderControllerBase::SetMirrored(bool isMirrored)
{
    if (Animator* animator = m_AnimatorController.Get())
        animator->SetBool("MirrorAnimation", isMirrored);
}

void FielderControllerBase::PlayTake(const FielderTake& take)
{
    SetMirrored(take.isMirrored);
    const std::string trigger = GetTrigger(static_cast<FielderAnimation>(take.animation));
    // Every take begins upright. Who has dropped the ball is still down, and stays there.
    Animator*         animator = m_AnimatorController.Get();
    if (!m_HasDropped || !animator || !animator->Play(trigger.substr(std::string_view("Trigger").size()), 0, take.seconds))
        PlayTrigger(trigger);
}

Routine FielderControllerBase::WaitForClip(float part)
{
    const Animator* animator = m_AnimatorController.Get();
    const int       state    = animator ? animator->GetStateHash() : 0;
    while ((animator = m_AnimatorController.Get()) && animator->GetStateHash() == state && animator->GetStatePart() < part)
        co_await NextPass();
}

// After any take, the last part of the clip only brings the fielder to a stand.
Routine FielderControllerBase::ComeUp()
{
    constexpr float SecondsToStand = 0.8f;
    if (const Animator* animator = m_AnimatorController.Get())
        co_await WaitForClip(1 - SecondsToStand / animator->GetClipSeconds());
}

Routine FielderControllerBase::TurnTo(Vector3 place, float seconds, float fromPart, float toPart)
{
    for (float passed = fromPart * seconds; passed < toPart * seconds;)
    {
        m_IsTurning      = true;
        const float left = 1 - glm::smoothstep(0.0f, seconds, passed);
        passed += Clock::Get().GetStepSeconds();
        const float   stays = 1 - glm::smoothstep(0.0f, seconds, passed);
        const Vector3 way   = Flatten(place - GetBody().GetPosition());
        if (left > 0 && glm::length(way) > 0.01f)
            GetBody().SetRotation(glm::slerp(GetBody().GetRotation(), LookRotation(way), 1 - stays / left));
        co_await NextPass();
    }
}

// Call it in every step.
void FielderControllerBase::Face(Vector3 place, float seconds)
{
    const Vector3 way = Flatten(place - GetBody().GetPosition());
    if (glm::length(way) <= 0.01f)
        return;
    const float angle = std::acos(std::clamp(glm::dot(GetBody().GetForward(), glm::normalize(way)), -1.0f, 1.0f));
    const float part  = std::min(1 - std::exp(-TurnSharpness * seconds), FastestTurn * seconds / std::max(angle, 0.01f));
    GetBody().SetRotation(glm::slerp(GetBody().GetRotation(), LookRotation(way), part));
}

Routine FielderControllerBase::DoSmoothRotate(Vector3 toPosition)
{
    constexpr float Enough = 0.9998f;  // the cosine of a degree
    while (glm::dot(GetBody().GetForward(), glm::normalize(Flatten(toPosition - GetBody().GetPosition()))) < Enough)
    {
        Face(toPosition, Clock::Get().GetStepSeconds());
        co_await NextPass();
    }
}

void FielderControllerBase::ActivateFielder(const Gathering& gathering)
{
    CancelAllCalls();
    m_Gathering = gathering;
    Begin(Gather(gathering));
}

// Steps aside or back while watching the ball; for longer ways the fielder turns and runs. `isRunningOn`: he must be at full
// speed on arrival.
Routine FielderControllerBase::GoTo(Vector3 place, float byTime, Vector3 facing, bool isRunningOn)
{
    const Vector3 from     = GetBody().GetPosition();
    const float   distance = glm::distance(from, place);
    const float   spare    = byTime - GetBallTime() - distance / FullSpeed;
    if (distance < Unmoved || (distance < Gathering::Sway && byTime - GetBallTime() < SetsOffAfter))
        co_return;

    const float   needed  = distance / (isRunningOn ? FullSpeed : StepSpeed);
    const bool    isSteps = !isRunningOn && distance < StepsWithin && byTime - GetBallTime() > needed;
    const Vector3 way     = (place - from) / distance;
    const float   wait    = std::clamp(spare, 0.0f, SetsOffAfter);
    // If a clip still moves the fielder, like a bowler's follow-through, he starts at once, because his way begins here.
    const auto    isCarried = [&] { return glm::distance(GetBody().GetPosition(), from) > Unmoved; };
    for (float seconds = 0; seconds < wait && !isCarried(); seconds += Clock::Get().GetStepSeconds())
        co_await NextPass();

    if (isSteps && distance > ShufflesWithin)
    {
        const float aside = glm::dot(way, glm::cross(Up, facing)), ahead = glm::dot(way, facing);
        SetMirrored(aside < 0 && std::abs(aside) > std::abs(ahead));
        PlayTrigger(std::abs(aside) > std::abs(ahead) ? "TriggerSideRunFromIdle"
                    : ahead < 0                       ? "TriggerBackRunFromIdle"
                                                      : "TriggerRunFromIdle");
    }
    else if (!isSteps)
        PlayTrigger("TriggerRunFromIdle");
    else if (isCarried())
        PlayTrigger("TriggerReadyForDirectionalCatch");

    // With time to spare the fielder arrives early, and waits.
    const float available = std::max(0.01f, byTime - GetBallTime());
    const float longest   = distance / (isSteps ? StepSpeed : FullSpeed * 0.75f) + Startup / 2;
    const float seconds   = isRunningOn ? available : std::min(available, longest);
    const float startup   = std::min(Startup / seconds, 0.6f);
    for (float passed = 0, last = 0; last < 1;)
    {
        const float step = Clock::Get().GetStepSeconds();
        passed += step;
        const float part = GetRunPart(std::min(1.0f, passed / seconds), startup);
        GetBody().SetPosition(glm::mix(from, place, part));
        Face(isSteps ? GetBody().GetPosition() + facing : place + way, step);
        if (!isSteps)
            SetRunningSpeed((part - last) * distance / step);
        last = part;
        co_await NextPass();
    }
}

void FielderControllerBase::SetRunningSpeed(float speed) const
{
    constexpr float Slowest = 0.4f, Fastest = 1.2f;
    if (Animator* animator = m_AnimatorController.Get())
        animator->SetFloat("RunningSpeed", std::clamp(speed / FullSpeed, Slowest, Fastest));
}

void FielderControllerBase::Stride(Vector3 place, float speed)
{
    GetBody().SetPosition(MoveTowards(GetBody().GetPosition(), place, speed * Clock::Get().GetStepSeconds()));
    SetRunningSpeed(speed);
}

std::vector<Obstacle> FielderControllerBase::GetObstacles() const
{
    constexpr float Wicket = 0.45f;  // metres, including room for his shoulders
    return { { { 0, 0, StumpsZ }, Wicket }, { { 0, 0, -StumpsZ }, Wicket } };
}

Vector3 FielderControllerBase::GetNextOnWayTo(Vector3 place) const
{
    return FindWayAround(GetBody().GetPosition(), place, GetObstacles());
}

Routine FielderControllerBase::RunUntil(Vector3 place, float within, float speed)
{
    constexpr float SecondsToFullPace = 0.35f;

    place = Flatten(place);
    while (glm::distance(Flatten(GetBody().GetPosition()), place) > within)
    {
        const float   step = Clock::Get().GetStepSeconds();
        const Vector3 next = GetNextOnWayTo(place);
        Face(next, step);
        // Turns on the way, and gathers speed.
        const float turned = std::max(0.0f, glm::dot(GetBody().GetForward(), glm::normalize(next - GetBody().GetPosition())));
        m_Pace             = std::min(1.0f, m_Pace + step / SecondsToFullPace);
        Stride(next, speed * turned * m_Pace);
        co_await NextPass();
    }
}

Routine FielderControllerBase::Reach(Gathering gathering)
{
    constexpr float WorthCrouching = 0.15f;  // seconds of waiting

    if (!gathering.isReflex)
    {
        co_await GoTo(gathering.start, gathering.startTime, gathering.facing, gathering.isRunning);
        if (gathering.startTime - GetBallTime() > WorthCrouching)
            PlayTrigger("TriggerReadyForDirectionalCatch");
    }
    const float latestStart = gathering.takeTime - gathering.take.seconds / MostHurry;
    while (GetBallTime() < gathering.startTime || (GetBallTime() < latestStart && GetIsHeldBack()))
    {
        if (!GetIsLoose(*GetBall()))
            co_return;
        Face(GetBody().GetPosition() + gathering.facing, Clock::Get().GetStepSeconds());
        co_await NextPass();
    }

    const float left = std::max(gathering.takeTime - GetBallTime(), Clock::Get().GetStepSeconds());
    PlayTake(gathering.take);
    if (Animator* animator = m_AnimatorController.Get(); animator && gathering.isReflex)
        animator->SetSpeed(std::clamp(gathering.take.seconds / left, 1.0f, MostHurry));

    // During the take the fielder moves and turns by what is still missing to the right place.
    const Vector3    missing = gathering.start - GetBody().GetPosition();
    const Quaternion turn    = LookRotation(gathering.facing) * glm::inverse(GetBody().GetRotation());
    for (float swayed = 0; GetBallTime() < gathering.takeTime - Closing && GetIsLoose(*GetBall());)
    {
        const float part = std::min(Clock::Get().GetStepSeconds() / (left - Closing), 1 - swayed);
        swayed += part;
        GetBody().SetPose(GetBody().GetPosition() + missing * part,
                          glm::slerp(NoRotation, turn, part) * GetBody().GetRotation());
        co_await NextPass();
    }
}

// The ball moves the last bit of its way into the hand, unless it has hit the wicket or is dead by then.
Routine FielderControllerBase::Gather(Gathering gathering)
{
    co_await Reach(gathering);
    while (GetIsLoose(*GetBall()) && !GetCanTake())
        co_await NextPass();
    if (!GetIsLoose(*GetBall()))
        co_return GetAnimatorController()->SetSpeed(1);

    Ball&                    ball = *GetBall();
    const Handle<GameObject> hand = gathering.take.hand == HandType::kLeft ? m_LeftHandBallObject : m_RightHandBallObject;
    Scheduler::Get().Start(ball.MoveOverSecondsToObject(&GetGameObject(), hand, gathering.takeTime - GetBallTime()),
                           { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &ball.GetGameObject() });
}

void FielderControllerBase::StopBallChase()
{
    if (mb_BallCaught || !GetIsBusy())
        return;
    StopTask();
    const Animator* animator = m_AnimatorController.Get();
    if (animator && animator->GetStateName().ends_with("Run"))
        PlayTrigger("TriggerRunToStop_Var1");
}
