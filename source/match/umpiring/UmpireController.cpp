#include "match/umpiring/UmpireController.h"

#include "core/defines/Constants.h"
#include "core/sound/SoundManager.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

using enum UmpireAnimation;

REFLECT_ENUM(UmpireAnimation, kNone, kNotOut, kBoundary4, kBoundary6, kFreeHit, kNoBall, kNoBall_v2, kOut, kBye,
             kRevokeLastSignal, kRevokeLastSignalOut, kCommencementOfLastOver, kWarningBounceBall, kThirdUmpire, kWalk,
             kWalk_v2, kWideBall, kLegBye, kDeadBall, kIdle, kWaitForRightBatsman, kWaitForLeftBatsman, kObservingWickets,
             kIdle_v2, kIdleFromLongWait, kWalkAndTurn, kStrategicTimeout, KUmpireReaction1, KUmpireReaction2)

REFLECT(UmpireController)
{
    FIELD(m_Views);
    FIELD(squareLegUmpireIdleClip);
    METHOD(OnAnimationFinished);
}

namespace
{
// Opposite the striker's face
constexpr Vector3 SquareLeg{ 20.96f, 0, 8.1f };

constexpr float Celebration   = 1.5f;  // of a wicket that needs no signal
constexpr float LongestSignal = 6;     // seconds: a clip that was cut off doesn't hold up the match

// Nobody needs to be told that the stumps lie on the ground, or that a catch was held.
bool GetIsSeenByAll(BattingStatus out)
{
    return out == BattingStatus::kBowled || out == BattingStatus::kCatchOut || out == BattingStatus::kCaughtAndBowled;
}

UmpireAnimation GetAnimation(UmpireSignal signal, BattingStatus out)
{
    switch (signal)
    {
    case UmpireSignal::kNotOut: return kNotOut;
    case UmpireSignal::kBoundary4: return kBoundary4;
    case UmpireSignal::kBoundary6: return kBoundary6;
    case UmpireSignal::kFreehit: return kFreeHit;
    case UmpireSignal::kNoBall: return kNoBall;
    case UmpireSignal::kNoBall_v2: return kNoBall_v2;
    case UmpireSignal::kOut: return GetIsSeenByAll(out) ? kNone : kOut;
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

std::string GetTrigger(UmpireAnimation animation)
{
    return "Trigger" + ToText(animation).substr(1);
}

// His follow-through and his place at the stumps are both between the umpire and the cameras. The next ball brings him back.
void HideBowler()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (BowlerController* bowler = play ? play->GetBowlerController() : nullptr)
        bowler->GetGameObject().SetActive(false);
}
}

void UmpireController::OnCreate()
{
    const auto find = [this](const char* name) {
        GameObject* umpire = GetGameObject().FindBelow(name);
        return umpire ? Umpire{ umpire, umpire->Get<Animator>(), umpire->GetTransform().GetPosition(),
                                umpire->GetTransform().GetRotation() }
                      : Umpire();
    };
    m_Umpires = { find("Umpire_BowlerEnd"), find("Umpire_SquareLeg") };
    for (const Handle<GameObject>& view : m_Views)
        m_ViewPlaces.push_back(view ? view.Get()->GetTransform().GetPosition() : Zero);
    FilmUmpire(false);
}

const UmpireController::Umpire& UmpireController::GetUmpire(UmpireType type) const
{
    const int index = type == UmpireType::kBowlingEnd ? bowlerEndUmpireIndex : 1 - bowlerEndUmpireIndex;
    return m_Umpires[static_cast<std::size_t>(index)];
}

void UmpireController::SetUmpireObjectActive(bool isActive)
{
    for (const Umpire& umpire : m_Umpires)
        if (GameObject* object = umpire.object.Get())
            object->SetActive(isActive);
}

void UmpireController::Reset()
{
    m_IsSignalling = false;
    FilmUmpire(false);
    const GamePlayController* play = GamePlayController::Instance();
    if (const MatchInfo* match = play ? play->GetMatchInfo() : nullptr)
        bowlerEndUmpireIndex = match->GetInnings().TeamBallsFaced / BallsPerOver % 2;
    for (const Umpire& umpire : m_Umpires)
        if (Animator* animator = umpire.animator.Get())
        {
            animator->ResetAllTriggers();
            animator->SetBool("MirrorAnimation", false);
            const bool isAtSquareLeg = &umpire == &GetUmpire(UmpireType::kSquareLeg);
            animator->SetClip("alert_standing", isAtSquareLeg ? squareLegUmpireIdleClip : nullptr);
            animator->Play("Idle");
        }
    SetBothUmpirePosition();
}

void UmpireController::SetBothUmpirePosition()
{
    // He stands out of the bowler's way, and out of the picture.
    const GamePlayController* play     = GamePlayController::Instance();
    const BowlerController*   bowler   = play ? play->GetBowlerController() : nullptr;
    const BowlerArmAndSide    side     = bowler ? bowler->GetBowlerArmAndSide() : BowlerArmAndSide::RightArmOverTheWicket;
    const float               mirrored = GetIsLeftArm(side) == GetIsOverTheWicket(side) ? -1.0f : 1.0f;
    if (GameObject* umpire = GetUmpireObject(UmpireType::kBowlingEnd))
        umpire->GetTransform().SetPose(m_Umpires[0].place * Vector3(mirrored, 1, 1), m_Umpires[0].rotation);
    const Ball* ball = play ? play->GetBallController() : nullptr;
    SetSquareLegUmpirePos(!ball || ball->GetStrikerHand() != Defines::BatsmanHand::kLeftHand);
}

void UmpireController::SetSquareLegUmpirePos(bool isRightHanded)
{
    GameObject* umpire = GetUmpireObject(UmpireType::kSquareLeg);
    if (!umpire)
        return;
    const Vector3 place = isRightHanded ? SquareLeg : SquareLeg * Vector3(-1, 1, 1);
    umpire->GetTransform().SetPose(place, LookRotation(Vector3(0, 0, StumpsZ) - place));
}

void UmpireController::OnBowlingStarted()
{
    PlayAnimation(kIdleFromLongWait, UmpireType::kBowlingEnd);
}

void UmpireController::OnTransitionToStanceAnimation()
{
    PlayAnimation(kIdle_v2, UmpireType::kBowlingEnd);
}

void UmpireController::PlayAnimation(Animationindex animation, UmpireType type)
{
    if (Animator* animator = GetUmpireAnimator(type); animator && animation != kNone)
        animator->SetTrigger(GetTrigger(animation));
}

void UmpireController::OnAnimationFinished()
{
    mb_IsAnimationFinished = true;
}

// Signals

void UmpireController::SetUmpireSignals(std::vector<UmpireSignal> signals, BattingStatus outType, UmpireType type, float delay)
{
    if (std::exchange(m_IsSignalling, true))
        return;
    Scheduler::Get().Start(Show(std::move(signals), outType, type, delay),
                           { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

Routine UmpireController::Show(std::vector<UmpireSignal> signals, BattingStatus outType, UmpireType type, float delay)
{
    UmpireCall call{ std::move(signals), outType, type };
    co_await Signal(std::move(call), delay);
    EndBall();
}

Routine UmpireController::Signal(UmpireCall call, float delay)
{
    skipped = false;
    if (call.signals == std::vector{ UmpireSignal::kNoBall, UmpireSignal::kFreehit })
        call.signals = { UmpireSignal::kNoBall_v2 };  // both in one movement
    co_await Seconds(delay);
    if (GameManager* game = GameManager::Instance())
        game->SetTimeScale(1);

    for (const UmpireSignal signal : call.signals)
    {
        const UmpireAnimation animation = GetAnimation(signal, call.outType);
        if (animation == kNone)
        {
            co_await Seconds(Celebration);
            continue;
        }
        FilmUmpire(true);
        HideBowler();
        mb_IsAnimationFinished = false;
        PlayAnimation(animation, call.umpire);
        for (float seconds = 0; !mb_IsAnimationFinished && seconds < LongestSignal; seconds += Clock::Get().GetStepSeconds())
            co_await NextPass();
    }
}

void UmpireController::EndBall()
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->ResetGamePlayCycle(true, true, false);
}

void UmpireController::Skip()
{
    skipped = m_IsSignalling;
    if (m_IsSignalling)
        EndBall();
}

void UmpireController::FilmUmpire(bool isFilmed)
{
    constexpr Vector3 Chin{ 0, 1.5f, 0 };  // raised arms stay below the score bar

    const GameObject* umpire = GetUmpireObject(UmpireType::kBowlingEnd);
    const int         chosen = isFilmed ? Random::Other().Int(0, static_cast<int>(m_Views.size())) : -1;
    for (int i = 0; i < static_cast<int>(m_Views.size()); ++i)
        if (GameObject* view = m_Views[static_cast<std::size_t>(i)].Get())
        {
            view->SetActive(i == chosen);
            if (i != chosen || !umpire)
                continue;
            // The batsman who waits beside him is never in the way.
            const Vector3 place    = umpire->GetTransform().GetPosition();
            const float   mirrored = place.x * m_Umpires[0].place.x < 0 ? -1.0f : 1.0f;
            view->GetTransform().SetPosition(m_ViewPlaces[static_cast<std::size_t>(i)] * Vector3(mirrored, 1, 1));
            view->GetTransform().LookAt(place + Chin);
        }
}
