/*
 * Carries out the bowler's movements once he is a fielder: clearing the running lane, holding or
 * claiming a ball he has taken, appealing and celebrating. Each of these is a routine handed to
 * Begin, and it starts its clips by trigger name, from the Movements table or at random from a
 * list.
 */
#include "match/fielding/FieldingBowler.h"

#include "core/util/MathUtilities.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "match/batting/Running.h"
#include "match/fielding/FieldingManager.h"

#include <array>
#include <cmath>

REFLECT(FieldingBowler)
{
    Base<FielderControllerBase>();
}

namespace
{
constexpr std::array BowlersAppeals{ "TriggerAppeal_v1_Bowler", "TriggerAppeal_v2_Bowler", "TriggerAppeal_v3_Bowler" };
constexpr std::array BowlersCelebrations{ "TriggerWicketCelebration_v1_Bowler", "TriggerWicketCelebration_v2_Bowler",
                                          "TriggerWicketCelebration_v3_Bowler" };
}

const StumpsGuard::Movements& FieldingBowler::GetMovements() const
{
    static constexpr Movements Own{
        "TriggerRun",          "TriggerReadyForStumping", "TriggerStumping", "TriggerStumpingSettle", "TriggerStumpingAppeal",
        "TriggerIdleForBowler"
    };
    return Own;
}

// The follow-through ends on the side on which the striker runs, so the bowler steps out of the way.
Routine FieldingBowler::LeaveRunningLane()
{
    constexpr float Shoulders = 0.8f, Aside = 3, Unhurried = 1.2f;  // metres, and seconds

    if (!GetAnimatorController()->GetIsIn("Idle"))
        co_await WaitForClip(1);
    // Both sides of the pitch count, because only the size of x is compared. If x = -1.5 lies
    // within 0.8 of the lane, he walks to x = -3 and keeps his z; further off, he stays.
    const Vector3 place = GetBody().GetPosition();
    if (std::abs(std::abs(place.x) - RunningLane) > Shoulders)
        co_return;
    co_await GoTo({ std::copysign(Aside, place.x), 0, place.z }, GetBallTime() + Unhurried, Forward, false);
    PlayTrigger(GetMovements().idle);
}

void FieldingBowler::OnBallTaken()
{
    // A successful claim needs no Hold, since ClaimCatch makes the whole side celebrate, this
    // bowler included. Hold is for a ball that was no catch, or a catch that was refused, as on a
    // free hit.
    if (!GetGathering().isCatch || !GetManager()->ClaimCatch(*this, BattingStatus::kCaughtAndBowled))
        Begin(Hold());
}

Routine FieldingBowler::Hold()
{
    constexpr float SignalDelay = 0.1f;

    co_await WaitForClip(1);
    EndBall(SignalDelay, true);
}

void FieldingBowler::PlayAppealAnimation(BattingStatus appeal)
{
    if (!GetIsWicketBroken())
        Begin(Appeal(appeal));
}

// After the follow-through the bowler has his back to the umpire, so he turns round.
Routine FieldingBowler::Appeal(BattingStatus appeal)
{
    constexpr float ForEdge = 0.2f, ForLegBefore = 0.05f;  // seconds

    const bool  isEdge = appeal == BattingStatus::kOutEdge;
    const float x      = GetBody().GetPosition().x;
    co_await Seconds(isEdge ? ForEdge : ForLegBefore);
    SetMirrored(!isEdge && x > 0);
    PlayTrigger(isEdge ? "TriggerAppeal_v2" : MathUtilities::getRandomFromList(GetRandomiser(), BowlersAppeals));
    co_await DoSmoothRotate(GetStumps() * 2.0f + Right * x);
}

void FieldingBowler::PlayWicketCelebrationAnim(const GameObject*)
{
    Begin(Celebrate());
}

Routine FieldingBowler::Celebrate()
{
    // The celebration trigger has to wait until ComeUp has finished.
    if (GetBallCaught())
        co_await ComeUp();
    PlayTrigger(MathUtilities::getRandomFromList(GetRandomiser(), BowlersCelebrations));
}
