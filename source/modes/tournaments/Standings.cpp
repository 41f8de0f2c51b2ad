/*
 * Ranks the tables of a run and rebuilds their net run rates from the saved fixtures. Ranking
 * works on copies and leaves the stored order alone, while FindRow points into the run itself so
 * that results can be counted there. The rates must be rebuilt before a ranking, which only reads
 * them.
 */
#include "modes/tournaments/Standings.h"

#include "core/defines/MatchLaws.h"

namespace TournamentFactory
{
namespace
{
// A side that was bowled out counts as having used all its overs.
float GetScoringRate(int runs, int wickets, int balls, int overs)
{
    constexpr int AllOut = 10;
    // In a 20-over match, 150 all out after 90 balls is divided by 120 balls and gives 7.5 an
    // over, not 10. An unknown number of balls also counts as the full overs.
    const int     faced  = wickets >= AllOut || balls < 1 ? overs * BallsPerOver : balls;
    return static_cast<float>(runs * BallsPerOver) / static_cast<float>(std::max(faced, 1));
}
}

Standings Rank(Standings rows)
{
    std::ranges::stable_sort(rows, std::greater(),
                             [](const TeamPerformance& row) { return std::pair(row.points, row.NetRunRate); });
    return rows;
}

Standings getGroupStandings(const TournamentPrefs& run, int group)
{
    Standings rows = run.standings;
    std::erase_if(rows, [&](const TeamPerformance& row) { return row.group != group; });
    return Rank(std::move(rows));
}

std::optional<Place> FindPlace(const TournamentPrefs& run, int team)
{
    const auto pool   = std::ranges::find(run.standings, team, &TeamPerformance::Team);
    const auto second = std::ranges::find(run.standingsSuperSeries, team, &TeamPerformance::Team);
    // The pool's row is needed even for a team in the super series, as its group comes from there.
    if (pool == run.standings.end())
        return {};

    const bool      isInSuperSeries = second != run.standingsSuperSeries.end();
    const Standings table           = isInSuperSeries ? Rank(run.standingsSuperSeries) : getGroupStandings(run, pool->group);
    const auto      above           = std::ranges::find(table, team, &TeamPerformance::Team) - table.begin();
    // The rank comes from one table, but the points from both: 6 in the pool and 4 in the super
    // series give 10.
    return Place{ pool->group, isInSuperSeries, static_cast<int>(above) + 1,
                  pool->points + (isInSuperSeries ? second->points : 0) };
}

TeamPerformance* FindRow(TournamentPrefs& run, TournamentStage stage, int team)
{
    Standings& rows  = stage == TournamentStage::SuperSeries ? run.standingsSuperSeries : run.standings;
    // The pointer holds only until rows are added, removed or sorted.
    const auto found = std::ranges::find(rows, team, &TeamPerformance::Team);
    return found == rows.end() ? nullptr : &*found;
}

void calculateNrrs(TournamentPrefs& run)
{
    // Starting again from zero lets this run after every result or rematch without counting a
    // match twice.
    for (Standings* rows : { &run.standings, &run.standingsSuperSeries })
        for (TeamPerformance& row : *rows)
            row.NetRunRate = 0;

    const int overs = run.tournamentSettings.overs;
    for (const Match& fixture : run.fixtures)
    {
        // Ends the whole count, so it relies on fixtures being decided in order, with the
        // knockouts last.
        if (fixture.winner == NOT_DECIDED || fixture.stage == TournamentStage::KnockOut)
            return;
        TeamPerformance* winner = FindRow(run, fixture.stage, fixture.winner);
        TeamPerformance* loser  = FindRow(run, fixture.stage, fixture.loser);
        // A tie is saved with MATCH_TIE in place of both teams, which finds no row and is skipped
        // here.
        if (!winner || !loser)
            continue;
        // Rates of 8 and 7 give the winner +1 and the loser -1. The absolute value means that a
        // winner never loses by it, even with the lower rate.
        const float gap = std::abs(GetScoringRate(fixture.winnerRuns, fixture.winnerWickets, fixture.winnerBallsPlayed, overs) -
                                   GetScoringRate(fixture.loserRuns, fixture.loserWickets, fixture.loserBallsPlayed, overs));
        winner->NetRunRate += gap;
        loser->NetRunRate -= gap;
    }
}
}
