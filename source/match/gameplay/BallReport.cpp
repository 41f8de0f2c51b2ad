/*
 * Turns a ball's outcome into a log line and into a report of what scoring it changed.
 * DescribeBall only reads the match and copes with a missing striker or bowler. ScoreAndReport
 * needs both batsmen and the bowler to be present; it notes the totals, lets ScoreBall change the
 * match, and reports the differences.
 */
#include "match/gameplay/BallReport.h"

#include "engine/reflection/Type.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"

#include <fmt/format.h>

std::string DescribeBall(const MatchInfo& match, const BallOutcome& ball)
{
    const InningsData&  innings = match.GetInnings();
    const BatsmanStats* striker = match.GetStriker();
    const BowlerStats*  bowler  = match.GetCurrentBowler();
    // The ball about to be scored is counted from 1: after 8 balls, with six to the over, this is
    // 1.3.
    std::string         text    = fmt::format("{}/{}, over {}.{}, {} to {}: {} runs", innings.TotalRuns, innings.TeamWickets,
                                              innings.TeamBallsFaced / BallsPerOver, innings.TeamBallsFaced % BallsPerOver + 1,
                                   bowler ? bowler->name : "nobody", striker ? striker->name : "nobody", ball.runs);

    const std::pair<bool, const char*> facts[]{
        { ball.isBoundary, "boundary" },
        { ball.isHit, "hit" },
        { ball.isBye, "byes" },
        { ball.isLegBye, "leg byes" },
        { ball.isWideBall, "wide" },
        { ball.isNoBall, "no-ball" },
        { ball.isBouncer, "bouncer" },
        { ball.isDeadBall, "dead ball" },
        { ball.isCloseToStumps, "just past the stumps" },
        { ball.isCloseToBat, "just past the bat" },
        { ball.isForcedEdge, "forced edge" },
        { ball.hasCrossed, "crossed" },
        { ball.appeal.GetIsRaised(), "appeal" },
    };
    for (const auto& [isSo, words] : facts)
        if (isSo)
            text += std::string(", ") + words;
    // The first character of the outcome's text is dropped.
    return ball.outEvent == BattingStatus::kNone ? text : text + ", " + ToText(ball.outEvent).substr(1);
}

BallScored ScoreAndReport(MatchInfo& match, const BallOutcome& ball)
{
    // Bound before scoring, so they still mean the players of this ball if the match then selects
    // others. The totals below are copies, because the references will show the new values.
    const InningsData&  innings    = match.GetInnings();
    const BatsmanStats& striker    = *match.GetStriker();
    const BatsmanStats& nonStriker = *match.GetNonStriker();
    const BowlerStats&  bowler     = *match.GetCurrentBowler();
    const int           total = innings.TotalRuns, balls = innings.TeamBallsFaced, wickets = innings.TeamWickets;
    const int           scored = striker.runScored, given = bowler.runsGiven;

    ScoreBall(match, ball);

    // Whoever has left the crease is the one dismissed; this counts only if the wickets went up.
    const BatsmanStats& dismissed = GetIsAtCrease(striker.batStatus) ? nonStriker : striker;
    // The over comes from the count before the ball, so the last ball of an over still belongs to
    // it.
    return { .match             = match,
             .outcome           = ball,
             .strikerId         = striker.ID,
             .bowlerId          = bowler.ID,
             .dismissedId       = innings.TeamWickets > wickets ? dismissed.ID : -1,
             .over              = balls / BallsPerOver,
             .runsOffBat        = striker.runScored - scored,
             .runsInAll         = innings.TotalRuns - total,
             .runsAgainstBowler = bowler.runsGiven - given,
             .isOverComplete    = !match.isBowlerSelected };
}
