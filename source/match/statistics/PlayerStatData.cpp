/*
 * Registers the career fields for reflection and works out both averages from the totals on each
 * call, so no stored average can disagree with them.
 */
#include "match/statistics/PlayerStatData.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayerStatData)
{
    FIELD(Name);
    FIELD(UID);
    FIELD(MatchesPlayed);
    FIELD(TotalBattingInnings);
    FIELD(TotalBowlingInnings);
    FIELD(TotalRuns);
    FIELD(TotalBallsFaced);
    FIELD(Highscore);
    FIELD(NotOuts);
    FIELD(TotalFifties);
    FIELD(TotalHundreds);
    FIELD(TotalWickets);
    FIELD(TotalBallsBowled);
    FIELD(TotalRunsGiven);
    FIELD(BestBowling);
}

namespace
{
float Divide(int sum, float by)
{
    // Rounding happens at a hundredfold: 100 runs for 3 wickets give 3333 / 100 = 33.33.
    return by > 0 ? std::nearbyint(static_cast<float>(sum) / by * 100) / 100 : 0;
}
}

float PlayerStatData::BattingAverage() const
{
    return Divide(TotalRuns, static_cast<float>(TotalBattingInnings - NotOuts));
}

float PlayerStatData::BowlingAverage() const
{
    return Divide(TotalRunsGiven, static_cast<float>(TotalWickets));
}
