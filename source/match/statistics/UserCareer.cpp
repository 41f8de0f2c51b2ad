/*
 * Turns one scored ball into additions to the user's career totals. It counts towards batting if
 * the user's side is batting and towards bowling otherwise, never both.
 */
#include "match/statistics/UserCareer.h"

#include "match/batting/Dismissals.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "user/profile/UserStatsManager.h"

void CountForCareer(UserStatsManager& career, const BallScored& ball)
{
    const BallOutcome& outcome = ball.outcome;
    if (ball.match.GetIsUserBatting())
    {
        career.UpdateStats(UserStatType::TotalRunsScored, ball.runsOffBat);
        // A no-ball counts as faced here, although it isn't counted as bowled below.
        career.UpdateStats(UserStatType::TotalBallsFaced, outcome.isWideBall || outcome.isDeadBall ? 0 : 1);
        return;
    }
    const DismissalRule* dismissal = FindDismissal(outcome.outEvent);
    career.UpdateStats(UserStatType::TotalRunsConceded, ball.runsAgainstBowler);
    career.UpdateStats(UserStatType::TotalBallsBowled, outcome.isWideBall || outcome.isNoBall || outcome.isDeadBall ? 0 : 1);
    // A wicket that its rule doesn't credit to the bowler adds nothing.
    career.UpdateStats(UserStatType::TotalWicketsTaken, ball.dismissedId >= 0 && dismissal && dismissal->isBowlers ? 1 : 0);
}
