/*
 * Films the bowler by comparing, at each step, what he shows now with what was filmed last, and
 * starting another clip when something differs. FollowBowler installs the clips of a new action,
 * Film chooses the request, and Play runs it as a scheduled routine that sets the animator and may
 * wait for the end of the clip. The routine also writes its progress into m_LastRequest, from
 * which OnEnable continues. A callback belongs to the clip requested just before it, because Film
 * clears the old one first.
 */
#include "presentation/cameras/BowlerCameraController.h"

#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/cameras/BowlerCameraAnimationClipSO.h"

#include <array>

REFLECT(BowlerCameraController)
{
    FIELD(bowlerIdleCamAnimSpeed);
}

namespace
{
using StateNames = std::array<const char*, 2>;  // left of the stumps, and right of them
constexpr StateNames  idleStateNames{ "Idle_RO_LR", "Idle_RR_LO" };
constexpr StateNames  followStateNames{ "Follow_RO_LR", "Follow_RR_LO" };
constexpr const char* BattingState = "BattingCam";
constexpr const char* Speed        = "speedMul";

// Index into StateNames. Without a match or a bowler it is 0, the first name.
std::size_t GetSideOfBowler()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    return bowler && GetIsRightOfStumps(bowler->GetBowlerArmAndSide()) ? 1 : 0;
}
}

void BowlerCameraController::OnStep()
{
    FollowBowler();
}

void BowlerCameraController::FollowBowler()
{
    const GamePlayController* play   = GamePlayController::Instance();
    BowlerController*         bowler = play ? play->GetBowlerController() : nullptr;
    const BowlerStats*        stats  = bowler ? bowler->GetCurrentBowlerStat() : nullptr;
    if (!stats)
        return;
    const Subject subject{ bowler->GetView(), stats->bowlingAnimType, bowler->GetBowlerArmAndSide(), play->GetIsUserBowling() };
    // An empty m_Subject equals no subject, so the first bowler found is filmed in any case.
    if (m_Subject == subject)
        return;
    // Comes before Film, so that the states hold the clips of the new action when one of them is
    // played. The loaded object is sure to live only until this call returns, so the callee must
    // not keep the pointer.
    if (!m_Subject || m_Subject->action != subject.action)
        SetAnimationClipInfoSO(Resources::Get()
                                   .Load<BowlerCameraAnimationClipSO>("AnimationClipsSO/BowlerCamera/" + ToText(subject.action))
                                   .get());
    m_Subject = subject;
    Film(subject, *bowler);
}

void BowlerCameraController::Film(const Subject& subject, BowlerController& bowler)
{
    // Drops the callback of the previous view, which would otherwise be called at the end of the
    // next moving clip.
    Reset();
    // The batting clip runs only during the run-up. In the other views it is held at its first
    // picture.
    if (!subject.isForBowler)
        return PlayBattingCameraAnimation(0, subject.view == BowlingView::RunUp ? 1 : 0);
    // The two cases that move the camera between mark and pitch break and get a callback below;
    // the others return without one. With a bowlerIdleCamAnimSpeed of 1, BackToMark starts at part
    // 1 with speed -1 and ends at part 0.
    switch (subject.view)
    {
    case BowlingView::Mark: return PlayBowlingCameraAnimation(true, 0, 0, 0);
    case BowlingView::Pitch: return PlayBowlingCameraAnimation(true, 1, 0, 0);
    case BowlingView::RunUp: return PlayBowlingCameraAnimation(false, 0, 1, 0);
    case BowlingView::ToPitch: PlayBowlingCameraAnimation(true, 0, bowlerIdleCamAnimSpeed, 0); break;
    case BowlingView::BackToMark: PlayBowlingCameraAnimation(true, 1, -bowlerIdleCamAnimSpeed, 0); break;
    }
    // The state is captured now, so the bowler is told in which state the move began, even if he
    // is in another when the clip ends.
    AddCallbackAction([waiting = Handle<BowlerController>(&bowler), state = bowler.GetDeliveryState()] {
        if (waiting)
            waiting.Get()->OnBowlerCamAnimationFinishedCallback(state);
    });
}

void BowlerCameraController::SetAnimationClipInfoSO(const BowlerCameraAnimationClipSO* clips)
{
    Animator* animator = GetComponent<Animator>();
    if (!animator || !clips)
        return;
    // Installs no more clips than there are paths: with one path only the first side changes, and
    // the other state keeps its clip.
    const auto install = [&](const StateNames& states, const std::vector<std::string>& paths) {
        for (std::size_t side = 0; side < std::min(states.size(), paths.size()); ++side)
            animator->SetClip(states[side], Resources::Get().Load<Clip>(paths[side]));
    };
    install(idleStateNames, clips->bowlerIdleCameraclips);
    install(followStateNames, clips->bowlerFollowCameraclips);
    animator->SetClip(BattingState, Resources::Get().Load<Clip>(clips->batsmanCameraClips));
}

void BowlerCameraController::PlayBowlingCameraAnimation(bool isIdleAnim, float normalisedTime, float speedMultiplier,
                                                        float delay)
{
    Play({ isIdleAnim ? View::Idle : View::Follow, normalisedTime, speedMultiplier, delay });
}

void BowlerCameraController::PlayBattingCameraAnimation(float normalisedTime, float speedMultiplier)
{
    Play({ View::Batting, normalisedTime, speedMultiplier });
}

void BowlerCameraController::Reset()
{
    // The routine has to stop when the request is forgotten, because after its waits it writes
    // through m_LastRequest.
    StopWaiting();
    m_LastRequest.reset();
    callbackAction = nullptr;
}

// Activating the object has restarted its animator, so the last clip is set again. The bowler may have gone back to his mark
// since then, and the next picture may come before the next step.
void BowlerCameraController::OnEnable()
{
    // A move that was cut off starts again from its first part and still has its callback. One
    // that had ended is held at its end, because CheckAnimationEnd has set its speed to 0.
    if (m_LastRequest)
        Play(Request(*m_LastRequest));
    FollowBowler();
}

void BowlerCameraController::StopWaiting()
{
    Scheduler::Get().Stop(std::exchange(m_Routine, RoutineId::None));
}

// In fixed steps, because the bowler's next choice waits for the end of the clip.
void BowlerCameraController::Play(const Request& request)
{
    if (!GetIsActiveAndEnabled() || !GetComponent<Animator>())
        return;
    StopWaiting();
    // Stored before the routine starts, because the routine changes it.
    m_LastRequest = request;
    m_Routine     = Scheduler::Get().Start(Run(request), { .segment = Segment::FixedStep, .owner = &GetGameObject() });
}

// Takes the request by value, because the routine continues after the caller's reference may have
// ended.
Routine BowlerCameraController::Run(Request request)
{
    Animator&         animator = *GetComponent<Animator>();
    const StateNames& states   = request.view == View::Idle ? idleStateNames : followStateNames;
    animator.Play(request.view == View::Batting ? BattingState : states[GetSideOfBowler()], request.normalisedTime);
    if (request.delay > 0)
    {
        // Holds the first picture during the delay. Afterwards the remembered delay becomes 0, so
        // that switching the camera on again doesn't repeat the wait.
        animator.SetFloat(Speed, 0);
        co_await Seconds(request.delay);
        m_LastRequest->delay = 0;
    }
    animator.SetFloat(Speed, request.speedMultiplier);
    // Batting clips and held clips end here, so they never call the callback. A speed of -1 waits
    // for part 0, a speed of 1 for part 1.
    if (request.view != View::Batting && request.speedMultiplier != 0)
        co_await CheckAnimationEnd(request.speedMultiplier > 0 ? 1 : 0);
}

Routine BowlerCameraController::CheckAnimationEnd(float endTime)
{
    Animator* animator = GetComponent<Animator>();
    co_await Until([animator, endTime] { return endTime > 0 ? animator->GetStatePart() >= 1 : animator->GetStatePart() <= 0; });

    // Remembers the end of the clip, for when the camera is switched on again.
    m_LastRequest->normalisedTime  = endTime;
    m_LastRequest->speedMultiplier = 0;
    animator->SetFloat(Speed, 0);
    // Emptied before the call, so that a callback added from within arrived() is kept.
    if (const std::function<void()> arrived = std::exchange(callbackAction, nullptr))
        arrived();
}
