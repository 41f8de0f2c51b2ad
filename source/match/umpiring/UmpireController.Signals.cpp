#include "match/umpiring/UmpireController.h"

#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"

namespace
{
constexpr float   LongestSignal = 6;     // seconds: a clip that was cut off doesn't hold up the match
constexpr float   GestureMade   = 0.7f;  // seconds: the arm is up, and everybody knows what it means
constexpr float   GestureSeen   = 1.9f;  // seconds; after that the umpire only lowers his arms
constexpr float   DecisionHeld  = 0.5f;  // after the answer to an appeal
constexpr Vector3 UmpiresChin{ 0, 1.4f, 0 };

// False for signals that need their whole clip: two signals in one, a shaken head, a revoked decision.
bool GetIsOneGesture(UmpireAnimation signal)
{
    using enum UmpireAnimation;
    return signal == kBoundary4 || signal == kBoundary6 || signal == kWideBall || signal == kNoBall || signal == kBye ||
           signal == kLegBye || signal == kOut;
}

UmpireAnimation GetSignalAnimation(UmpireSignal signal, BattingStatus out)
{
    using enum UmpireAnimation;
    // For bowled and caught the umpire gives no signal: everybody has seen it.
    const bool isSeenByAll =
        out == BattingStatus::kBowled || out == BattingStatus::kCatchOut || out == BattingStatus::kCaughtAndBowled;
    switch (signal)
    {
    case UmpireSignal::kNotOut: return kNotOut;
    case UmpireSignal::kBoundary4: return kBoundary4;
    case UmpireSignal::kBoundary6: return kBoundary6;
    case UmpireSignal::kFreehit: return kFreeHit;
    case UmpireSignal::kNoBall: return kNoBall;
    case UmpireSignal::kNoBall_v2: return kNoBall_v2;
    case UmpireSignal::kOut: return isSeenByAll ? kNone : kOut;
    case UmpireSignal::kBye: return kBye;
    case UmpireSignal::kRevokeLastSignalToNotOut: return kRevokeLastSignal;
    case UmpireSignal::kRevokeLastSignalToOut: return kRevokeLastSignalOut;
    case UmpireSignal::kCommencementOfLastOver: return kCommencementOfLastOver;
    case UmpireSignal::kWarningBounceBall: return kWarningBounceBall;
    case UmpireSignal::kWideBall: return kWideBall;
    case UmpireSignal::kLegbye: return kLegBye;
    case UmpireSignal::kDeadBall:
    case UmpireSignal::kDeadBall_ML: return kDeadBall;
    case UmpireSignal::kThirdUmpire: return kThirdUmpire;
    case UmpireSignal::KStrategicTimeOut: return kStrategicTimeout;
    }
    return kNone;
}
}

Routine UmpireController::Signal(UmpireCall call, float delay)
{
    skipped = false;
    if (delay > 0)
        co_await Seconds(delay);
    GameSpeed::Get().SetTimeScale(1);
    if (call.signals == std::vector{ UmpireSignal::kNoBall, UmpireSignal::kFreehit })
        call.signals = { UmpireSignal::kNoBall_v2 };  // both in one movement

    for (const UmpireSignal signal : call.signals)
    {
        const UmpireAnimation animation = GetSignalAnimation(signal, call.outType);
        if (skipped)
            break;
        if (animation != UmpireAnimation::kNone)
        {
            if (!std::exchange(m_IsSignalling, true))
                FilmUmpire(call);
            co_await PlayGesture(animation, call.umpire);
        }
        MatchEvents::Get().onSignal.Call(signal);
        if (animation != UmpireAnimation::kNone)
            co_await HoldGesture(animation);
    }

    // The camera stays on the umpire until the next one takes over.
    m_IsSignalling = false;
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
}

// Until the signal is recognised: captions, commentary and crowd don't know the decision earlier.
Routine UmpireController::PlayGesture(UmpireAnimation animation, UmpireType type)
{
    mb_IsAnimationFinished = false;
    PlayAnimation(animation, type);
    for (float left = GestureMade; left > 0 && !skipped; left -= Clock::Get().GetStepSeconds())
        co_await NextPass();
}

Routine UmpireController::HoldGesture(UmpireAnimation animation)
{
    const bool isDecision = animation == UmpireAnimation::kOut || animation == UmpireAnimation::kNotOut;
    float      left       = !GetIsOneGesture(animation) ? LongestSignal : GestureSeen + (isDecision ? DecisionHeld : 0);
    for (left -= GestureMade; left > 0 && !skipped; left -= Clock::Get().GetStepSeconds())
    {
        co_await NextPass();
        if (mb_IsAnimationFinished)
            left = std::min(left, isDecision ? DecisionHeld : 0);
    }
}

void UmpireController::FilmUmpire(const UmpireCall& call)
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Hide(*this, Sight::ForFillUpCams);
    m_SeeThrough.Restore();
    SwitchCamerasOff();

    // The umpire gives a run-out from the place to which he has moved to watch it.
    const bool isRunOut = call.outType == BattingStatus::kRunOut || call.outType == BattingStatus::kRunOutByKeeper;
    const bool staysPut = call.umpire == UmpireType::kSquareLeg || (isRunOut && mb_IsWalkAndTurnAnimActive);
    if (Animator* animator = GetUmpireAnimator(call.umpire))
    {
        animator->ResetAllTriggers();
        animator->SetBool("MirrorAnimation", false);
        animator->Play("Idle");
    }
    if (!staysPut)
    {
        SetBothUmpirePosition();
        return SetActiveBowlingEndUmpireCamera();
    }

    const GameObject* umpire = GetUmpireObject(call.umpire);
    const GameObject* rig    = umpire ? umpire->FindBelow("CamRig") : nullptr;
    if (GameObject* view = m_FacingView.Get(); view && rig)
    {
        view->GetTransform().SetPosition(rig->GetTransform().GetPosition());
        view->GetTransform().LookAt(umpire->GetTransform().GetPosition() + UmpiresChin);
        view->SetActive(true);
    }
}

void UmpireController::SetActiveBowlingEndUmpireCamera()
{
    const GameObject* umpire = GetUmpireObject(UmpireType::kBowlingEnd);
    if (!umpire || m_Views.empty())
        return;
    const auto    chosen = static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(m_Views.size())));
    const Vector3 place  = umpire->GetTransform().GetPosition();
    if (GameObject* view = m_Views[chosen].Get())
    {
        view->GetTransform().SetPosition(m_ViewPlaces[chosen] * Vector3(place.x * m_BowlersEndPlace.x < 0 ? -1 : 1, 1, 1));
        view->GetTransform().LookAt(place + UmpiresChin);
        view->SetActive(true);
    }
}

void UmpireController::SwitchCamerasOff()
{
    for (const Handle<GameObject>& view : m_Views)
        if (view)
            view.Get()->SetActive(false);
    if (GameObject* view = m_FacingView.Get())
        view->SetActive(false);
}
