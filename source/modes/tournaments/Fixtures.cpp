#include "modes/tournaments/Fixtures.h"

#include "data/tables/TournamentData.h"
#include "engine/reflection/Type.h"

#include <numeric>

namespace TournamentFactory
{
namespace
{
int GetTeamsPerGroup(const TournamentPrefs& run)
{
    return run.NoOfTeamsInTournament / run.totalGroups;
}

void AddCrusade(TournamentPrefs& run)
{
    run.teamsInKnockoutStage = run.teamsInTournament;
    for (const int team : run.teamsInTournament)
        if (team != run.userTeam)
            run.fixtures.push_back({ .Team1 = run.userTeam, .Team2 = team, .stage = TournamentStage::KnockOut });
}

// Fixtures of the groups alternate, so that all groups progress together.
void AddLeague(TournamentPrefs& run)
{
    const int  size    = GetTeamsPerGroup(run);
    const auto getTeam = [&](int group, int place) {
        return run.teamsInTournament[static_cast<std::size_t>(group * size + place)];
    };
    for (int leg = 0; leg < (run.IsHomeAndAwayLeague ? 2 : 1); ++leg)
        for (const auto& [first, second] : createMatchCombinations(size))
            for (int group = 0; group < run.totalGroups; ++group)
                run.fixtures.push_back({ .Team1 = getTeam(group, leg == 0 ? first : second),
                                         .Team2 = getTeam(group, leg == 0 ? second : first),
                                         .group = group });
}

void AddPlaceholders(TournamentPrefs& run)
{
    int        group = run.totalGroups;
    const auto add   = [&](TournamentStage stage) {
        run.fixtures.push_back({ .Team1 = NOT_DECIDED, .Team2 = NOT_DECIDED, .group = group, .stage = stage });
    };
    if (run.tournamentFormat == TournamentFormat::LeagueSuperAndKnockout)
    {
        const int teams          = run.NoOfTeamsInSuperSeriesFromEachGroup * run.totalGroups;
        run.matchesInSuperSeries = teams * (teams - 1) / 2;
        for (int i = 0; i < run.matchesInSuperSeries; ++i)
            add(TournamentStage::SuperSeries);
        ++group;
    }

    // In a fixed bracket each round is a group, with half of the remaining fixtures.
    const bool hasRounds = run.knockoutType == KnockoutType::Eliminator;
    for (int left = run.knockoutMatches; left > 0; ++group)
        for (int inRound = hasRounds ? (left + 1) / 2 : left; inRound > 0; --inRound, --left)
            add(TournamentStage::KnockOut);
}

void AddStandings(TournamentPrefs& run)
{
    for (int place = 0; const int team : run.teamsInTournament)
    {
        const auto first =
            std::ranges::find_if(run.fixtures, [&](const Match& fixture) { return GetIsPlaying(fixture, team); });
        run.standings.push_back(
            { .Team = team, .group = first != run.fixtures.end() ? first->group : place / std::max(GetTeamsPerGroup(run), 1) });
        ++place;
    }
    for (int place = 0; place < run.NoOfTeamsInSuperSeriesFromEachGroup * run.totalGroups; ++place)
        run.standingsSuperSeries.push_back({ .Team = NOT_DECIDED, .group = run.totalGroups });
}
}

TournamentPrefs Initialize(const TournamentConfig& config)
{
    return { .tournamentFormat                      = config.format,
             .knockoutType                          = config.knockType,
             .teamsInTournament                     = config.teams,
             .NoOfTeamsInSuperSeriesFromEachGroup   = config.teamsFromEachGrouptoSuperSeries,
             .NoOfTeamsInKnockoutStageFromEachGroup = config.teamsFromEachGrouptoKnockout,
             .IsHomeAndAwayLeague                   = config.isHomeAway,
             .knockoutMatches                       = config.knockoutMatches,
             .NoOfTeamsInTournament                 = config.noOfTeams,
             .totalGroups                           = std::max(config.noOfGroups, 1),
             .fixturesFileName                      = config.fixturesFileName,
             .name                                  = config.name,
             .trophyImageName                       = ToText(config.ID) };
}

void MakeFixtures(TournamentPrefs& run, std::vector<Match> given)
{
    assert(run.fixtures.empty());
    const bool isCrusade      = run.tournamentFormat == TournamentFormat::Crusade;
    run.NoOfTeamsInTournament = static_cast<int>(run.teamsInTournament.size());
    const int size            = GetTeamsPerGroup(run);
    run.matchesInEachGroup =
        (isCrusade ? run.NoOfTeamsInTournament - 1 : size * (size - 1)) / (run.IsHomeAndAwayLeague ? 1 : 2);

    if (!given.empty())
        run.fixtures = std::move(given);
    else if (isCrusade)
        AddCrusade(run);
    else
    {
        AddLeague(run);
        AddPlaceholders(run);
    }
    AddStandings(run);
    run.userStats.resize(run.fixtures.size());
    run.partnershipData.resize(run.fixtures.size());
}

// The circle method: the first place stays, and the others rotate. With an odd number one of them has a bye.
std::vector<std::array<int, 2>> createMatchCombinations(int count)
{
    std::vector<int> circle(static_cast<std::size_t>(count + count % 2));
    std::iota(circle.begin(), circle.end(), 0);
    const int bye = count;

    std::vector<std::array<int, 2>> pairs;
    for (std::size_t round = 1; round < circle.size(); ++round)
    {
        for (std::size_t i = 0; i < circle.size() / 2; ++i)
            if (const int first = circle[i], second = circle[circle.size() - 1 - i]; first != bye && second != bye)
                pairs.push_back({ first, second });
        std::rotate(circle.begin() + 1, circle.end() - 1, circle.end());
    }
    return pairs;
}

bool GetIsDue(const Match& fixture)
{
    return fixture.winner == NOT_DECIDED && !GetIsPlaying(fixture, NOT_DECIDED);
}

bool GetIsPlaying(const Match& fixture, int team)
{
    return fixture.Team1 == team || fixture.Team2 == team;
}

int GetOpponent(const Match& fixture, int team)
{
    return fixture.Team1 == team ? fixture.Team2 : fixture.Team1;
}

int GetGround(const TournamentPrefs& run, std::size_t fixture)
{
    const int named = run.fixtures[fixture].stadiumID;
    return named > 0 ? named - 1 : run.tournamentSettings.stadium;
}

std::optional<std::size_t> FindUserFixture(const TournamentPrefs& run)
{
    for (std::size_t index = 0; index < run.fixtures.size(); ++index)
        if (GetIsDue(run.fixtures[index]) && GetIsPlaying(run.fixtures[index], run.userTeam))
            return index;
    return std::nullopt;
}

int FindWhoWentOn(const TournamentPrefs& run, std::size_t fixture)
{
    const Match& tied     = run.fixtures[fixture];
    const auto   findNext = [&](int team) {
        return std::find_if(run.fixtures.begin() + static_cast<std::ptrdiff_t>(fixture) + 1, run.fixtures.end(),
                              [team](const Match& later) { return GetIsPlaying(later, team); });
    };
    const auto next1 = findNext(tied.Team1), next2 = findNext(tied.Team2);
    // The loser of the first qualifier plays again too, and sooner than the winner.
    if (run.knockoutType == KnockoutType::Qualifier &&
        &tied == &*std::ranges::find(run.fixtures, TournamentStage::KnockOut, &Match::stage))
        return next1 == next2 ? NOT_DECIDED : next1 > next2 ? tied.Team1 : tied.Team2;
    if (next1 != run.fixtures.end() || run.tournamentWinner == tied.Team1)
        return tied.Team1;
    return next2 != run.fixtures.end() || run.tournamentWinner == tied.Team2 ? tied.Team2 : NOT_DECIDED;
}
}
