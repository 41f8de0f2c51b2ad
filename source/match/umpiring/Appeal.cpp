/*
 * Takes an appeal from the moment it is raised to its final decision. RaiseAppeal records it
 * without touching outEvent, GiveDecision writes the result there, and SettleAppeal closes what is
 * still open before scoring.
 */
#include "match/umpiring/Appeal.h"

#include "core/defines/MatchTerms.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/GamePlayController.h"

bool RaiseAppeal(BallOutcome& ball, const Appeal& appeal, bool isFreeHit)
{
    // A free hit is passed on as a no-ball, so both allow the same wickets.
    if (FindDismissal(ball.outEvent) || ball.appeal.GetIsRaised() ||
        !GetIsOutPossible(appeal.kind, ball.isWideBall, ball.isNoBall || isFreeHit))
        return false;
    ball.appeal = appeal;
    return true;
}

bool GetHasThirdUmpire()
{
    return !GamePlayController::Instance()->GetTerms().GetIsOnline();
}

void GiveDecision(BallOutcome& ball, bool isOut)
{
    ball.appeal.isDecided = true;
    ball.outEvent         = isOut ? ball.appeal.kind : BattingStatus::kNone;
}

void SettleAppeal(BallOutcome& ball)
{
    const Appeal& appeal = ball.appeal;
    // An appeal that was already decided keeps its result, so a second call changes nothing.
    if (!appeal.GetIsRaised() || appeal.isDecided)
        return;
    // The ball may have gone on from the pad into the stumps.
    if (FindDismissal(ball.outEvent))
        ball.appeal.isDecided = true;
    else
        GiveDecision(ball, appeal.isReferred ? appeal.isReallyOut : appeal.isGivenOut);
}
