#include "modes/tournaments/OtherFixtures.h"

#include "core/defines/MatchLaws.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Standings.h"

namespace TournamentFactory
{
namespace
{
// How many runs an over the winner of a simulated match scores.
struct WinningRate
{
    int   overs;
    float least, spread;
};
constexpr WinningRate WinningRates[] = { { 5, 8, 5 }, { 10, 7, 4 }, { 15, 6, 4 }, { 20, 5, 3 }, { 50, 4, 3 } };
constexpr WinningRate OtherWinningRate{ 0, 5, 0 };

int GetStrength(std::span<const TeamInfo> teams, int team)
{
    const auto info = std::ranges::find(teams, team, &TeamInfo::m_TeamID);
    return info == teams.end() ? 0 : (info->m_RatingBat + info->m_RatingBowl + info->m_RatingField) / 3;
}

FixtureResult Simulate(const Match& fixture, int overs, std::span<const TeamInfo> teams, Random& random)
{
    const int  first      = GetStrength(teams, fixture.Team1);
    const bool isFirstWin = random.Int(0, first + GetStrength(teams, fixture.Team2)) < first;

    const auto        found = std::ranges::find(WinningRates, overs, &WinningRate::overs);
    const WinningRate rate  = found == std::end(WinningRates) ? OtherWinningRate : *found;
    const int         runs  = static_cast<int>((rate.least + random.Float(0, rate.spread)) * static_cast<float>(overs));
    const int         balls = overs * BallsPerOver;
    return { .winner = { isFirstWin ? fixture.Team1 : fixture.Team2, runs, balls },
             .loser  = { isFirstWin ? fixture.Team2 : fixture.Team1, runs - random.Int(1, 2 * overs), balls } };
}

std::vector<Match*> FindUndecided(TournamentPrefs& run, TournamentStage stage)
{
    std::vector<Match*> fixtures;
    for (Match& fixture : run.fixtures)
        if (fixture.stage == stage && fixture.winner == NOT_DECIDED)
            fixtures.push_back(&fixture);
    return fixtures;
}

void AddBest(std::vector<int>& qualifiers, const Standings& rows, int count)
{
    for (std::size_t place = 0; place < rows.size() && std::cmp_less(place, count); ++place)
        qualifiers.push_back(rows[place].Team);
}

std::vector<int> GetBestOfGroups(const TournamentPrefs& run, int count)
{
    std::vector<int> qualifiers;
    for (int group = 0; group < run.totalGroups; ++group)
        AddBest(qualifiers, getGroupStandings(run, group), count);
    return qualifiers;
}

using Pairs = std::vector<std::array<int, 2>>;

// Teams of the same group have already played each other.
Pairs PairSuperSeries(TournamentPrefs& run)
{
    std::vector<int>& qualifiers = run.teamsInSuperSeries;
    if (!qualifiers.empty())
        return {};
    qualifiers = GetBestOfGroups(run, run.NoOfTeamsInSuperSeriesFromEachGroup);
    for (std::size_t place = 0; place < qualifiers.size() && place < run.standingsSuperSeries.size(); ++place)
        run.standingsSuperSeries[place].Team = qualifiers[place];

    Pairs      pairs;
    const auto getGroup = [&](int team) { return FindRow(run, TournamentStage::League, team)->group; };
    for (const auto& [firstPlace, secondPlace] : createMatchCombinations(static_cast<int>(qualifiers.size())))
    {
        const int first  = qualifiers[static_cast<std::size_t>(firstPlace)],
                  second = qualifiers[static_cast<std::size_t>(secondPlace)];
        if (getGroup(first) != getGroup(second))
            pairs.push_back({ first, second });
    }
    return pairs;
}

Pairs PairKnockouts(TournamentPrefs& run, bool isFirstRound)
{
    std::vector<int>& alive = run.teamsInKnockoutStage;
    if (alive.empty() && run.standingsSuperSeries.empty())
        alive = GetBestOfGroups(run, run.NoOfTeamsInKnockoutStageFromEachGroup);
    else if (alive.empty())
        AddBest(alive, Rank(run.standingsSuperSeries), run.NoOfTeamsInKnockoutStageFromEachGroup);

    Pairs             pairs;
    const std::size_t count = alive.size();
    for (std::size_t i = 0; i < count / 2; ++i)
        switch (run.knockoutType)
        {
        case KnockoutType::Bottom_To_Top_Qualifier: return { { alive[count - 1], alive[count - 2] } };
        // With an odd number, the best team has no match in this round.
        case KnockoutType::Qualifier: pairs.push_back({ alive[2 * i + count % 2], alive[2 * i + count % 2 + 1] }); break;
        // The results fill the later rounds of a fixed bracket.
        case KnockoutType::Eliminator:
            if (isFirstRound)
                pairs.push_back({ alive[i], alive[count - 1 - i] });
            break;
        }
    return pairs;
}

// False if nothing could be paired.
bool FillNextStage(TournamentPrefs& run)
{
    const std::vector<Match*>  superSeries = FindUndecided(run, TournamentStage::SuperSeries);
    const std::vector<Match*>  knockouts   = FindUndecided(run, TournamentStage::KnockOut);
    const std::vector<Match*>& open        = superSeries.empty() ? knockouts : superSeries;
    const Pairs                pairs =
        superSeries.empty() ? PairKnockouts(run, std::ssize(knockouts) == run.knockoutMatches) : PairSuperSeries(run);
    if (pairs.empty() || pairs.size() > open.size())
        return false;
    for (std::size_t i = 0; i < pairs.size(); ++i)
    {
        open[i]->Team1 = pairs[i][0];
        open[i]->Team2 = pairs[i][1];
    }
    return true;
}
}

bool decideNonUserWinner(TournamentPrefs& run, std::span<const TeamInfo> teams, Random& random)
{
    while (!GetIsFinished(run))
    {
        const auto due = std::ranges::find_if(run.fixtures, &GetIsDue);
        if (due != run.fixtures.end() && GetIsPlaying(*due, run.userTeam))
            break;
        const auto index = static_cast<std::size_t>(due - run.fixtures.begin());
        if (due == run.fixtures.end()
                ? !FillNextStage(run)
                : !setMatchWinner(run, index, Simulate(*due, run.tournamentSettings.overs, teams, random)))
            return false;
    }
    return true;
}
}
