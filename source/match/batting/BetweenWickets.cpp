/*
 * Takes the two batsmen through their runs as a small state machine each. Reset supplies the
 * models and has to come first; Start then begins a run, and Advance, called with the time passed,
 * moves the runners and waits for their clips. A runner goes from running to a stop or dive and
 * then idle, or through a turn or a cancelled run back to running. Calls and dives set flags that
 * Move acts on near the end. BreakWicket judges a run-out from where both are at that moment.
 */
#include "match/batting/BetweenWickets.h"

#include "core/defines/BatsmanAnimation.h"
#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanModel.h"
#include "match/batting/Running.h"

#include <algorithm>

using enum RBW_States;

namespace
{
constexpr float SecondsToFullPace = 0.3f;  // from a stand; the batsman turns during his first step

// Metres before the end from which the clip stops or dives.
constexpr float StopsFrom = 2.1f, DivesFrom = 3.5f;

// How much of each clip is played before the batsman runs or stands again.
constexpr float Stopped = 0.4f, Dived = 0.7f, Turned = 0.74f, TurnedBack = 0.9f;

// A clip that has just been started begins only with the next pose.
bool GetIsDone(const Animator* animator, std::string_view state, float part)
{
    // A missing animator counts as done, or the runner would wait in his state for ever. The
    // settle loop counts too, as the animator may already have left the clip.
    return !animator || animator->GetIsIn("StopSettleLoop") || (animator->GetIsIn(state) && animator->GetStatePart() >= part);
}
}

// Keeps pointers, so both models must outlive their use here. The striker is always runner 0, and
// the choice of targets and victim relies on it.
void BetweenWickets::Reset(const BatsmanModel& striker, const BatsmanModel& nonStriker)
{
    *this              = {};
    m_Speed            = RunningSpeed;
    m_Runners[0].model = &striker;
    m_Runners[1].model = &nonStriker;
}

bool BetweenWickets::GetAreBoth(RBW_States state) const
{
    return m_Runners[0].state == state && m_Runners[1].state == state;
}

// While both run, the one who needs longer decides, at full speed: 12 metres at 6 metres a second
// count as 2 seconds. A delayed or turning runner counts as a whole run, and one who is in adds
// nothing.
float BetweenWickets::GetSecondsAtRisk() const
{
    constexpr float WholeRun = 3;

    if (!m_IsRunning)
        return 0;
    float seconds = 0;
    for (const Runner& runner : m_Runners)
        if (m_Delay > 0 || runner.state == kDoubleRun)
            seconds = WholeRun;
        else if (!runner.isIn)
            seconds =
                std::max(seconds, MathUtilities::GetTimeTakenToTravel(runner.model->GetPosition(), runner.target, m_Speed));
    return seconds;
}

bool BetweenWickets::GetHaveCrossed() const
{
    // The leading colons are needed, because the member of the same name hides the free function.
    return m_IsRunning && ::GetHaveCrossed(m_Runners[0].model->GetPosition(), m_Runners[1].model->GetPosition(), m_Runs);
}

bool BetweenWickets::Start(float delay)
{
    // After a broken wicket no run can start until Reset.
    if (m_IsRunning || m_IsWicketBroken)
        return false;
    m_IsRunning       = true;
    m_IsCancelled     = false;
    m_TurnsForAnother = false;
    m_Dives           = false;
    m_HasTurned       = false;
    m_Delay           = delay;
    for (Runner& runner : m_Runners)
    {
        runner.state = kRunning;
        // `legs` is kept, so the runs of several starts add up until Reset.
        runner.isIn  = false;
        runner.pace  = 0;
    }
    if (delay <= 0)
        SetOff();
    return true;
}

void BetweenWickets::SetClipSpeeds() const
{
    for (const Runner& runner : m_Runners)
        if (Animator* animator = runner.model->GetAnimator())
            animator->SetSpeed(m_Speed / RunningSpeed);
}

void BetweenWickets::SetOff()
{
    SetClipSpeeds();
    for (Runner& runner : m_Runners)
        SetOff(runner);
}

void BetweenWickets::SetOff(Runner& runner)
{
    runner.isIn = false;
    // After an even number of legs he is at the end where he began, so he runs to the other; after
    // one leg he runs back.
    RunTo(runner, runner.legs % 2 == 0);
}

void BetweenWickets::RunTo(Runner& runner, bool isOtherEnd)
{
    const bool       isOnRight = m_Runners[1].model->GetPosition().x > 0;
    const RunTargets targets   = GetRunTargets(isOtherEnd, isOnRight);
    // The targets come as a pair, and the runner's address tells which one is his.
    runner.target              = &runner == &m_Runners[0] ? targets.striker : targets.nonStriker;
    runner.state               = kRunning;
    PlayRun(runner);
}

void BetweenWickets::PlayRun(Runner& runner)
{
    Animator* animator = runner.model->GetAnimator();
    if (!animator)
        return;
    const int type = animator->GetBool("IsMirrorRunner") ? 2 : 1;  // the second is a right-hander's
    // Set even if no running clip is started below, as a later turn or cancelled run needs them.
    // This also undoes the 0 that BreakWicket sets.
    animator->SetInt("DoubleRunType", type);
    animator->SetInt("CancelRunType", type);
    // While a turning clip plays, the animator rotates the runner.
    if (!animator->GetIsIn("Double_Run") && !animator->GetIsIn("RBW_Cancel"))
        runner.model->Play(type == 2 ? BatsmanAnimation::kRBW_Run_R : BatsmanAnimation::kRBW_Run);
}

float BetweenWickets::GetGap() const
{
    return glm::distance(m_Runners[0].model->GetPosition(), m_Runners[1].model->GetPosition());
}

bool BetweenWickets::GetCanCallAnother() const
{
    constexpr float JustCrossed = 2;
    // The gap counts only after they have crossed, so it means they are already more than 2 metres
    // past each other.
    return m_IsRunning && !m_IsCancelled && !m_Dives && !m_IsWicketBroken && GetAreBoth(kRunning) && GetHaveCrossed() &&
           GetGap() > JustCrossed;
}

bool BetweenWickets::CallAnother()
{
    if (!GetCanCallAnother())
        return false;
    m_TurnsForAnother = true;
    return true;
}

bool BetweenWickets::GetCanCancel() const
{
    constexpr float WithinEarshot = 12;
    return m_IsRunning && !m_IsCancelled && GetAreBoth(kRunning) && !GetHaveCrossed() && GetGap() < WithinEarshot;
}

bool BetweenWickets::Cancel()
{
    if (!GetCanCancel())
        return false;
    // Stays set until the next Start, so the way back isn't counted as a leg.
    m_IsCancelled = true;
    for (Runner& runner : m_Runners)
    {
        runner.state = KCancelled;
        runner.model->Play(BatsmanAnimation::kRBW_Cancel);
    }
    return true;
}

bool BetweenWickets::GetCanDive() const
{
    constexpr float JustCrossed = 3;
    // A cancelled run allows a dive without crossing, since both are heading back to the ends they
    // left.
    return m_IsRunning && !m_Dives && GetAreBoth(kRunning) && (m_IsCancelled || GetHaveCrossed()) && GetGap() > JustCrossed;
}

bool BetweenWickets::Dive(bool isDangerAtStrikersEnd)
{
    if (!GetCanDive())
        return false;
    m_Dives              = true;
    // Move lets nobody dive while another run is planned, so the call has to be dropped.
    m_TurnsForAnother    = false;
    m_IsDangerAtStrikers = isDangerAtStrikersEnd;
    return true;
}

// Unlike CallAnother and Dive, this checks nothing. If both are planned, the turn comes first and
// the dive waits until Turn clears that flag.
void BetweenWickets::Plan(bool turns, bool dives, bool isDangerAtStrikersEnd)
{
    m_TurnsForAnother    = turns;
    m_Dives              = dives;
    m_IsDangerAtStrikers = isDangerAtStrikersEnd;
}

void BetweenWickets::Advance(float seconds)
{
    if (!m_IsRunning)
        return;
    // The run hasn't started yet: the striker finishes his stroke.
    if (m_Delay > 0)
    {
        // Time left over from the delay is dropped: 0.05 seconds of delay and a step of 0.1 start
        // the run, but the runners move only from the next call.
        if ((m_Delay -= seconds) <= 0)
            SetOff();
        return;
    }

    for (Runner& runner : m_Runners)
        Advance(runner, seconds);
    // A run needs both batsmen: with 2 and 1 legs it is 1. Once someone is out, the number no
    // longer changes.
    if (!m_Call.isOut)
        m_Runs = std::min(m_Runners[0].legs, m_Runners[1].legs);
    m_IsRunning = !GetAreBoth(kIdle);
}

void BetweenWickets::Advance(Runner& runner, float seconds)
{
    const Animator* animator = runner.model->GetAnimator();
    switch (runner.state)
    {
    case kRunning: Move(runner, seconds); break;
    case KCancelled:
        // The opposite test to SetOff: with no leg completed he returns to the end where he began.
        if (GetIsDone(animator, "RBW_Cancel", TurnedBack))
            RunTo(runner, runner.legs % 2 != 0);
        break;
    case kDoubleRun:
        if (GetIsDone(animator, "Double_Run", Turned))
            Turn(runner);
        break;
    case kSingleRun:
        if (GetIsDone(animator, "RBW_RunStopStand", Stopped))
            runner.state = kIdle;
        break;
    case kDive:
        if (GetIsDone(animator, "RBW_Dive", Dived))
            runner.state = kIdle;
        break;
    case kIdle:
    case kNone: break;
    }

    // A runner who is in isn't judged again, so a leg counts once. During the cancelling clip the
    // target is still the end he has given up.
    if (runner.isIn || runner.state == KCancelled)
        return;
    runner.isIn = !JudgeGround(runner.model->GetGroundedParts(), runner.target.z > 0).isOut;
    if (runner.isIn && !m_IsCancelled)
        ++runner.legs;
}

void BetweenWickets::Move(Runner& runner, float seconds)
{
    const GameObject* object = runner.model->GetObject();
    const RunnerPose  from{ runner.model->GetPosition(), object ? object->GetTransform().GetRotation() : NoRotation };
    // The pace reaches 1 after 0.3 seconds: steps of 0.1 give a third, two thirds and then full
    // speed.
    runner.pace           = std::min(1.0f, runner.pace + seconds / SecondsToFullPace);
    const RunnerPose pose = RunTowards(from, runner.target, m_Speed * runner.pace, seconds);
    runner.model->SetPose(pose.place, pose.turn);

    // Only the runner heading for the threatened end dives; the other stops normally.
    const bool dives = m_Dives && !m_TurnsForAnother && (runner.target.z > 0) == m_IsDangerAtStrikers;
    // From here the state changes and Move no longer carries him; the rest of the way is left to
    // the clip.
    if (glm::distance(pose.place, runner.target) > (dives ? DivesFrom : StopsFrom))
        return;
    runner.state = dives ? kDive : m_TurnsForAnother ? kDoubleRun : kSingleRun;
    runner.model->Play(dives               ? BatsmanAnimation::kRBW_Dive
                       : m_TurnsForAnother ? BatsmanAnimation::kRBW_Run_Double
                                           : BatsmanAnimation::kRBW_RunStopStand);
}

void BetweenWickets::Turn(Runner& runner)
{
    // After the wicket is broken there is no further run, unless the other batsman is already on his way to this end.
    const Runner& other         = m_Runners[&runner == &m_Runners[0] ? 1 : 0];
    // Equal legs mean that the other has also finished this run and turned. With 1 leg here and 0
    // there, he is still completing the first run.
    const bool    isOtherComing = other.state == kRunning && !other.isIn && other.legs == runner.legs;
    if (m_IsWicketBroken && !isOtherComing)
    {
        runner.state = kIdle;
        return;
    }
    // Outlasts `m_TurnsForAnother`, so BreakWicket still knows about the turn after both have set
    // off again.
    m_HasTurned = true;
    SetOff(runner);
    // Once both have turned, the next run begins.
    if (GetAreBoth(kRunning))
        m_TurnsForAnother = false;
}

void BetweenWickets::BreakWicket(bool isAtStrikersEnd)
{
    if (m_IsWicketBroken || !m_IsRunning)
        return;
    // Has to be read before the flag is cleared below.
    const bool isDouble = m_TurnsForAnother || m_HasTurned;
    m_IsWicketBroken    = true;
    // The wicket still counts as broken, which prevents further runs, but nobody is judged.
    if (m_IsSafe)
        return;
    m_TurnsForAnother = false;
    for (const Runner& runner : m_Runners)
        if (Animator* animator = runner.model->GetAnimator())
            animator->SetInt("DoubleRunType", 0);  // a batsman who is turning stops there

    const Vector3 stumps(0, 0, isAtStrikersEnd ? StumpsZ : -StumpsZ);
    // Without a victim the call keeps its earlier value, and the runners finish their run.
    m_Victim = FindVictim(m_Runners[0].model->GetPosition(), m_Runners[1].model->GetPosition(), stumps);
    if (m_Victim == RunOutVictim::None)
        return;
    const Runner& victim = m_Runners[m_Victim == RunOutVictim::Striker ? 0 : 1];
    m_Call               = JudgeGround(victim.model->GetGroundedParts(), isAtStrikersEnd);
    // A referral is dropped if the batsmen were turning or had turned for another run; the
    // decision itself stands.
    m_Call.isReferred    = m_Call.isReferred && !isDouble;
}
