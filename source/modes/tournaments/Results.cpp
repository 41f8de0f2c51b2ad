/*
 * Records the result of a fixture and carries it through the run. A result is checked against its
 * fixture and saved; then a knockout updates the list of teams still in and the bracket, while
 * other stages update their table. The net run rates are rebuilt next, and the last fixture names
 * the champion. The order of teamsInKnockoutStage matters as well as its content, because its
 * first two places can earn a second chance. A rematch takes back a lost crusade match in the same
 * shared state.
 */
#include "modes/tournaments/Results.h"

#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Standings.h"

namespace TournamentFactory
{
namespace
{
constexpr int PointsForWin = 2, PointsForTie = 1;

// A team without a row in the league counts as having a rate of 0.
float GetLeagueRunRate(TournamentPrefs& run, int team)
{
    const TeamPerformance* row = FindRow(run, TournamentStage::League, team);
    return row ? row->NetRunRate : 0;
}

// In a tie, the figures of Team1 are saved as the winner's, so that the records know which side's they are.
void WriteResult(Match& fixture, FixtureResult result)
{
    // Both ids below become MATCH_TIE, so the position alone tells whose figures they are. If
    // Team1 is 4 and the result names 7 first, the sides are swapped and winnerRuns holds the runs
    // of 4. This swaps a local copy: the caller's order, which decides who goes through, stays as
    // it was.
    if (result.isTie && result.winner.team != fixture.Team1)
        std::swap(result.winner, result.loser);
    fixture.winner            = result.isTie ? MATCH_TIE : result.winner.team;
    fixture.winnerRuns        = result.winner.runs;
    fixture.winnerWickets     = result.winner.wickets;
    fixture.winnerBallsPlayed = result.winner.balls;
    fixture.winnerInnings     = result.winner.innings;
    fixture.loser             = result.isTie ? MATCH_TIE : result.loser.team;
    fixture.loserRuns         = result.loser.runs;
    fixture.loserWickets      = result.loser.wickets;
    fixture.loserBallsPlayed  = result.loser.balls;
    fixture.loserInnings      = result.loser.innings;
}

void CountInTable(TournamentPrefs& run, TournamentStage stage, const FixtureResult& result)
{
    // Counts the match for one side. In a tie, the tie counter and its single point replace the
    // outcome and points that were passed in, so both sides are treated alike.
    const auto count = [&](const FixtureResult::Side& side, int TeamPerformance::* outcome, int points) {
        TeamPerformance* row = FindRow(run, stage, side.team);
        if (!row)
            return;
        ++row->matchesPlayed;
        ++(row->*(result.isTie ? &TeamPerformance::tie : outcome));
        row->points += result.isTie ? PointsForTie : points;
        row->runsScored += side.runs;
        row->ballsPlayed += side.balls;
    };
    count(result.winner, &TeamPerformance::wins, PointsForWin);
    count(result.loser, &TeamPerformance::loses, 0);
}

// The winners of a round's first two fixtures play the next round's first fixture, and so on.
void FillNextRound(TournamentPrefs& run, const Match& fixture, int winner)
{
    std::vector<Match*> round, nextRound;
    for (Match& other : run.fixtures)
        if (other.stage == TournamentStage::KnockOut && other.group == fixture.group)
            round.push_back(&other);
        else if (other.group == fixture.group + 1)
            nextRound.push_back(&other);

    // The search compares addresses, so the fixture must be the element of run.fixtures itself and
    // not a copy.
    const auto place = static_cast<std::size_t>(std::ranges::find(round, &fixture) - round.begin());
    // Places 2 and 3 both lead to the next round's fixture 1, the even place as Team1 and the odd
    // one as Team2. After the final there is no next round, and nothing is written.
    if (place / 2 < nextRound.size())
        (place % 2 == 0 ? nextRound[place / 2]->Team1 : nextRound[place / 2]->Team2) = winner;
}

// The loser of the first qualifier, between the top two, isn't out.
bool GetHasSecondChance(const TournamentPrefs& run, int loser)
{
    const std::vector<int>& alive = run.teamsInKnockoutStage;
    // The number of teams that enter the knockouts. While the list still has this size, nobody is
    // out. A super series has a single table, so the groups aren't multiplied then.
    const int qualifiers = run.NoOfTeamsInKnockoutStageFromEachGroup * (run.standingsSuperSeries.empty() ? run.totalGroups : 1);
    return run.knockoutType == KnockoutType::Qualifier && std::ssize(alive) == qualifiers &&
           std::ranges::find(alive, loser) - alive.begin() < 2;
}

void AdvanceKnockouts(TournamentPrefs& run, const Match& fixture, int winner, int loser)
{
    std::vector<int>& alive     = run.teamsInKnockoutStage;
    const bool        isCrusade = run.tournamentFormat == TournamentFormat::Crusade;
    // Must be asked before the list changes, since the answer depends on its size and order. If B
    // beats A in the list A, B, C, D, it becomes B, A, C, D and both stay. C against D comes from
    // the lower places, so its loser does go out; with three teams left, no later loser is spared.
    if (!isCrusade && GetHasSecondChance(run, loser))
    {
        std::erase(alive, winner);
        alive.insert(alive.begin(), winner);
        return;
    }
    if (!isCrusade && run.knockoutType == KnockoutType::Eliminator)
        FillNextRound(run, fixture, winner);
    std::erase(alive, loser);
}

// In a league or a tour the table decides, not the last match.
void NameChampion(TournamentPrefs& run, const FixtureResult& last)
{
    // Stands for a knockout final, and for a run whose table has fewer than two rows.
    run.tournamentWinner   = last.winner.team;
    run.tournamentRunnerUp = last.loser.team;
    if (run.fixtures.back().stage == TournamentStage::KnockOut || run.standings.size() < 2)
        return;

    // This sorts the run's own table, so its rows can change places here. The net run rates must
    // be up to date by now.
    run.standings          = Rank(std::move(run.standings));
    // Two teams level on points share the result whatever their run rates: a tour won once by each
    // side has 2 points against 2 and ends as a tie. With three or more teams, the run rate
    // separates equal points.
    const bool isDrawn     = run.standings.size() == 2 && run.standings[0].points == run.standings[1].points;
    run.tournamentWinner   = isDrawn ? MATCH_TIE : run.standings[0].Team;
    run.tournamentRunnerUp = isDrawn ? MATCH_TIE : run.standings[1].Team;
}
}

bool setMatchWinner(TournamentPrefs& run, std::size_t fixtureIndex, FixtureResult result)
{
    // All checks come before the first write, so a refused result leaves the run as it was.
    if (fixtureIndex >= run.fixtures.size() || GetIsFinished(run))
        return false;
    Match& fixture = run.fixtures[fixtureIndex];
    // Ordering both pairs lets either team be the winner: a fixture of 3 against 7 accepts 7
    // beating 3.
    if (!GetIsDue(fixture) || std::minmax(fixture.Team1, fixture.Team2) != std::minmax(result.winner.team, result.loser.team))
        return false;

    const bool isKnockout = fixture.stage == TournamentStage::KnockOut;
    // With league rates of 0.4 for the first side and 1.2 for the second, the second goes through.
    // At equal rates the side that was passed as the winner stays ahead. The fixture itself is
    // still saved as a tie.
    if (result.isTie && isKnockout && GetLeagueRunRate(run, result.winner.team) < GetLeagueRunRate(run, result.loser.team))
        std::swap(result.winner, result.loser);
    WriteResult(fixture, result);
    fixture.isOutOfGamePlay = true;

    if (isKnockout)
        AdvanceKnockouts(run, fixture, result.winner.team, result.loser.team);
    else
        CountInTable(run, fixture.stage, result);
    // Has to run before the champion is named, because the ranking reads these rates.
    calculateNrrs(run);
    if (fixtureIndex + 1 == run.fixtures.size())
        NameChampion(run, result);
    return true;
}

bool GetCanRematch(const TournamentPrefs& run)
{
    return run.tournamentFormat == TournamentFormat::Crusade && GetIsFinished(run) && run.tournamentWinner != run.userTeam;
}

bool resetMatch(TournamentPrefs& run)
{
    if (!GetCanRematch(run))
        return false;
    // The user's latest decided match is the one that was lost, as a crusade ends with a defeat.
    const auto lost = std::ranges::find_if(run.fixtures.rbegin(), run.fixtures.rend(), [&](const Match& fixture) {
        return fixture.winner != NOT_DECIDED && GetIsPlaying(fixture, run.userTeam);
    });
    if (lost == run.fixtures.rend())
        return false;

    // The distance to rend counts from the front, starting at 1: for the last of five fixtures it
    // is 5, so the index is 4. The assignment below resets every field that it doesn't name, so a
    // new field that describes the fixture rather than its result must be added to it.
    const auto index = static_cast<std::size_t>(run.fixtures.rend() - lost) - 1;
    *lost            = { .Team1          = lost->Team1,
                         .Team2          = lost->Team2,
                         .group          = lost->group,
                         .stage          = lost->stage,
                         .stadiumID      = lost->stadiumID,
                         .matchType      = lost->matchType,
                         .overs          = lost->overs,
                         .iMatchCategory = lost->iMatchCategory };
    if (index < run.userStats.size())
        run.userStats[index].clear();
    if (index < run.partnershipData.size())
        run.partnershipData[index].clear();
    // The defeat had removed the user from this list, and GetIsFinished reads that absence as the
    // end of the crusade.
    run.teamsInKnockoutStage.insert(run.teamsInKnockoutStage.begin(), run.userTeam);
    // If the lost match was the last fixture, a champion was named too, and that alone would keep
    // the run finished.
    run.tournamentWinner = run.tournamentRunnerUp = NOT_DECIDED;
    calculateNrrs(run);
    return true;
}

bool GetIsFinished(const TournamentPrefs& run)
{
    // The check for fixtures keeps a crusade that has none yet from counting as lost.
    const bool isCrusadeLost = run.tournamentFormat == TournamentFormat::Crusade && !run.fixtures.empty() &&
                               std::ranges::count(run.teamsInKnockoutStage, run.userTeam) == 0;
    return run.tournamentWinner != NOT_DECIDED || isCrusadeLost;
}
}
