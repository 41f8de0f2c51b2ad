/*
 * Decides from the umpire's call what the match does next, whether the ball can be scored yet, and
 * whether a replay or a transition follows. GetAfterSignals goes through its cases in turn and the
 * first that fits wins, so their order is part of the rules. It works from its arguments alone and
 * keeps no state.
 */
#include "match/umpiring/AfterSignals.h"

#include "match/umpiring/Appeal.h"
#include "match/umpiring/SignalChoice.h"

namespace
{
using Next = AfterSignals::Next;

// What comes after a leg before or caught behind, which the losing side may review.
AfterSignals GetAfterReviewableCall(bool isOut, const Appeal& appeal, const AfterSignalsSituation& situation)
{
    // The ball stays unscored, because the review can still change its result.
    if (appeal.isReviewable && (isOut ? situation.canBattingSideReview : situation.canBowlingSideReview))
        return { .next = isOut ? Next::BattingReview : Next::BowlingReview, .isScored = false };
    return isOut ? AfterSignals{ .next = Next::FallOfWicket, .isReplayDue = true } : AfterSignals();
}

// Extras and stumpings that were turned down have neither a replay nor a cut scene, even at the boundary.
bool GetIsPlainBall(const UmpireCall& call)
{
    using enum UmpireSignal;
    if (call.Has(kLegbye) || call.Has(kBye) || call.Has(kDeadBall))
        return true;
    // Besides the refusal itself, only a wide keeps a stumping plain; with any other signal the
    // later cases decide.
    if (call.outType == BattingStatus::kStumped)
        return call.Has(kNotOut) && (call.Has(kWideBall) || call.signals.size() == 1);
    return call.outType == BattingStatus::kNone && call.Has(kWideBall);
}
}

AfterSignals GetAfterSignals(const UmpireCall& call, const Appeal& appeal, const AfterSignalsSituation& situation)
{
    using enum UmpireSignal;
    const bool isOut  = call.Has(kOut) || call.Has(kRevokeLastSignalToOut);
    const Next wicket = situation.hasCutScenes ? Next::FallOfWicket : Next::NextBall;

    if (call.Has(KStrategicTimeOut))
        return { .next = Next::TimeOut, .isScored = false };
    if (call.Has(kDeadBall_ML))
        return { .isScored = false, .showsTransition = true };
    if (call.outType == BattingStatus::kLBW || call.outType == BattingStatus::kOutEdge)
        return GetAfterReviewableCall(isOut, appeal, situation);
    // Comes before the boundary case, so that byes that reach the rope have no cut scene.
    if (GetIsPlainBall(call))
        return { .showsTransition = !situation.isSkipped };
    // The replay was part of the review, so isReplayDue stays false even for a wicket.
    if (call.GetIsAfterReview())
        return { .next = isOut ? wicket : Next::NextBall };
    if (call.Has(kNotOut))
        return {};
    // Nothing is scored until the third umpire has decided.
    if (call.Has(kThirdUmpire))
        return { .next = Next::ThirdUmpire, .isScored = false, .isReplayDue = true };
    if (call.HasBoundary())
        return { .next = situation.hasCutScenes ? Next::Boundary : Next::NextBall, .isReplayDue = true };
    if (isOut)
        return { .next = wicket, .isReplayDue = true };
    return { .showsTransition = true };
}
