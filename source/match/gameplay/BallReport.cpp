#include "match/gameplay/BallReport.h"

#include "engine/reflection/Type.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchInfo.h"

#include <fmt/format.h>

std::string DescribeBall(const MatchInfo& match, const BallOutcome& ball)
{
    const InningsData&  innings = match.GetInnings();
    const BatsmanStats* striker = match.GetStriker();
    const BowlerStats*  bowler  = match.GetCurrentBowler();
    std::string         text    = fmt::format("{}/{}, over {}.{}, {} to {}: {} runs", innings.TotalRuns, innings.TeamWickets,
                                              innings.TeamBallsFaced / BallsPerOver, innings.TeamBallsFaced % BallsPerOver + 1,
                                   bowler ? bowler->name : "nobody", striker ? striker->name : "nobody", ball.runs);

    const std::pair<bool, const char*> facts[]{
        { ball.isBoundary, "boundary" }, { ball.isHit, "hit" },
        { ball.isBye, "byes" },          { ball.isLegBye, "leg byes" },
        { ball.isWideBall, "wide" },     { ball.isNoBall, "no-ball" },
        { ball.isBouncer, "bouncer" },   { ball.isDeadBall, "dead ball" },
    };
    for (const auto& [isSo, words] : facts)
        if (isSo)
            text += std::string(", ") + words;
    return ball.outEvent == BattingStatus::kNone ? text : text + ", " + ToText(ball.outEvent).substr(1);
}
