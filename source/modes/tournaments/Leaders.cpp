#include "modes/tournaments/Leaders.h"

#include "core/defines/MatchLaws.h"
#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/PlayerStats.h"

#include <fmt/format.h>
#include <limits>

REFLECT_ENUM(TournamentFactory::StatsSubCategories, MOST_RUNS, HIGHEST_BATTING_AVERAGE, HIGHEST_INDIVIDUAL_SCORE,
             HIGHESTFIFTIES, HIGHESTCENTURIES, MOST_WICKETS, BEST_ECONOMY_RATE, BEST_BOWLING_AVERAGE, BEST_BOWLING_FIGURE)

namespace TournamentFactory
{
namespace
{
using Rank2 = std::pair<float, float>;  // the higher one leads

// Runs for each over, as on the score card: the balls of an unfinished over count too. Of those who haven't completed one,
// players who conceded nothing are first and all others last.
float GetEconomy(const PlayerStat& player)
{
    constexpr float None = std::numeric_limits<float>::infinity();
    if (player.ballsBowled < BallsPerOver)
        return player.runsGiven == 0 ? -None : None;
    return static_cast<float>(player.runsGiven * BallsPerOver) / static_cast<float>(player.ballsBowled);
}

// Of one innings: two in a Test don't make a hundred.
int GetBestScore(const PlayerStat& player)
{
    return player.bestScore > 0 ? player.bestScore : player.runsScored;
}

float Divide(int sum, int count)
{
    return static_cast<float>(sum) / static_cast<float>(std::max(count, 1));
}

std::string WithDecimals(float value)
{
    return std::isfinite(value) ? fmt::format("{:.2f}", value) : "-";
}

template <int PlayerStat::* Field>
bool GetHas(const PlayerStat& player)
{
    return player.*Field > 0;
}

template <int PlayerStat::* Field>
Rank2 RankBy(const PlayerStat& player)
{
    return { player.*Field, 0 };
}

template <int PlayerStat::* Field>
std::string Print(const PlayerStat& player)
{
    return std::to_string(player.*Field);
}

struct LeaderList
{
    StatsSubCategories list;
    const char*        title;
    const char*        figure;  // in the log
    bool (*isListed)(const PlayerStat&);
    Rank2 (*rank)(const PlayerStat&);
    std::string (*print)(const PlayerStat&);
    bool isOfOneMatch = false;
};

using Stat = PlayerStat;
using enum StatsSubCategories;

constexpr LeaderList LeaderLists[] = {
    { MOST_RUNS, "MOST RUNS", "runsScored", GetHas<&Stat::ballsConsumed>, RankBy<&Stat::runsScored>, Print<&Stat::runsScored> },
    { HIGHEST_BATTING_AVERAGE, "HIGHEST BATTING AVERAGE", "avg", GetHas<&Stat::ballsConsumed>,
      [](const Stat& player) { return Rank2(Divide(player.runsScored, player.wicketLostCount), 0); },
      [](const Stat& player) { return WithDecimals(Divide(player.runsScored, player.wicketLostCount)); } },
    { HIGHEST_INDIVIDUAL_SCORE, "HIGHEST INDIVIDUAL SCORE", "runsScored", GetHas<&Stat::ballsConsumed>,
      [](const Stat& player) { return Rank2(GetBestScore(player), 0); },
      [](const Stat& player) { return std::to_string(GetBestScore(player)); }, true },
    { HIGHESTFIFTIES, "MOST FIFTIES", "fifties", GetHas<&Stat::fifties>, RankBy<&Stat::fifties>, Print<&Stat::fifties> },
    { HIGHESTCENTURIES, "MOST CENTURIES", "centuries", GetHas<&Stat::centuries>, RankBy<&Stat::centuries>,
      Print<&Stat::centuries> },
    { MOST_WICKETS, "MOST WICKETS", "wicketsTaken", GetHas<&Stat::wicketsTaken>, RankBy<&Stat::wicketsTaken>,
      Print<&Stat::wicketsTaken> },
    { BEST_ECONOMY_RATE, "BEST ECONOMY RATE", "economy", GetHas<&Stat::ballsBowled>,
      [](const Stat& player) { return Rank2(-GetEconomy(player), 0); },
      [](const Stat& player) { return WithDecimals(GetEconomy(player)); } },
    { BEST_BOWLING_AVERAGE, "BEST BOWLING AVERAGE", "bowlingAvg", GetHas<&Stat::ballsBowled>,
      [](const Stat& player) { return Rank2(player.wicketsTaken, -Divide(player.runsGiven, player.wicketsTaken)); },
      [](const Stat& player) {
          return player.wicketsTaken == 0 ? "-" : WithDecimals(Divide(player.runsGiven, player.wicketsTaken));
      } },
    { BEST_BOWLING_FIGURE, "BEST BOWLING FIGURE", "bestBowlingFigure", GetHas<&Stat::ballsBowled>,
      [](const Stat& player) { return Rank2(player.wicketsBestBowling, -player.runsBestBowling); },
      [](const Stat& player) { return fmt::format("{}/{}", player.wicketsBestBowling, player.runsBestBowling); } },
};
static_assert(std::size(LeaderLists) == static_cast<std::size_t>(END_CATEGORIES));

const LeaderList& GetList(StatsSubCategories list)
{
    return LeaderLists[static_cast<std::size_t>(list)];
}

std::vector<PlayerStat> GetEachMatch(const TournamentPrefs& run)
{
    std::vector<PlayerStat> players;
    for (const std::vector<PlayerStat>& match : run.userStats)
        players.insert(players.end(), match.begin(), match.end());
    return players;
}

std::vector<const Match*> GetDecidedMatches(const TournamentPrefs& run, int team)
{
    std::vector<const Match*> matches;
    for (const Match& match : run.fixtures)
        if (match.winner != NOT_DECIDED && GetIsPlaying(match, team))
            matches.push_back(&match);
    return matches;
}

// By the user's bowlers. The results of Tests name no wickets.
int CountWicketsTaken(const TournamentPrefs& run, const Match& match)
{
    int wickets = 0;
    for (const PlayerStat& player : run.userStats[static_cast<std::size_t>(&match - run.fixtures.data())])
        wickets += player.teamId == run.userTeam ? player.wicketsTaken : 0;
    return wickets;
}

int GetMargin(const Match& won)
{
    if (won.winnerInnings != 0)
        return 10 - won.winnerWickets;
    return won.loserRuns / std::max(won.winnerWickets, 1) * 10;
}
}

const char* GetTitle(StatsSubCategories list)
{
    return GetList(list).title;
}

std::string GetValueText(StatsSubCategories list, const PlayerStat& player)
{
    return GetList(list).print(player);
}

std::vector<PlayerStat> GetLeaders(const TournamentPrefs& run, StatsSubCategories list, std::optional<int> category)
{
    const LeaderList&       rules   = GetList(list);
    std::vector<PlayerStat> players = rules.isOfOneMatch ? GetEachMatch(run) : mergePlayerStatsList(run, category);
    std::erase_if(players, std::not_fn(rules.isListed));
    std::ranges::stable_sort(players, std::greater(), rules.rank);
    return players;
}

void LogLeaders(const TournamentPrefs& run)
{
    constexpr std::size_t MostLogged = 11;
    if (!LoggerUtil::logEnabled)
        return;
    std::string lines;
    for (const LeaderList& rules : LeaderLists)
    {
        const std::vector<PlayerStat> leaders = GetLeaders(run, rules.list);
        LoggerUtil::Log(fmt::format("playerStats :: count :: {}", leaders.size()));
        for (const PlayerStat& player : std::span(leaders).first(std::min(leaders.size(), MostLogged)))
            lines += fmt::format("{} :: Name :: {}   {} :: {}\n", ToText(rules.list), player.name, rules.figure,
                                 rules.print(player));
        LoggerUtil::Log(lines);
    }
}

void LogTeams(const TournamentPrefs& run)
{
    if (!LoggerUtil::logEnabled)
        return;
    std::string lines;
    for (const TeamPerformance& row : run.standings)
    {
        const TeamRecord record = GetTeamRecord(run, row.Team);
        lines += fmt::format("Team ID :: {} NumOfMatches :: {} WonMatches :: {} LostMatches :: {} TieMatches :: {} "
                             "MatchesPoints :: {}\n",
                             row.Team, record.played, record.won, record.lost, record.tied, row.points);
    }
    LoggerUtil::Log("TempGetAllTeamsStats :: Stats :: " + lines);
}

std::optional<PlayerStat> getBestBowlingFigure(const TournamentPrefs& run)
{
    const std::vector<PlayerStat> players = GetEachMatch(run);
    const auto                    best    = std::ranges::max_element(players, {}, GetList(BEST_BOWLING_FIGURE).rank);
    return best != players.end() && best->wicketsBestBowling > 0 ? std::optional(*best) : std::nullopt;
}

TeamRecord GetTeamRecord(const TournamentPrefs& run, int team, std::optional<int> category)
{
    TeamRecord record;
    for (const Match* match : GetDecidedMatches(run, team))
    {
        if (category && match->iMatchCategory != *category)
            continue;
        ++record.played;
        ++(match->winner == MATCH_TIE ? record.tied : match->winner == team ? record.won : record.lost);
    }
    return record;
}

int GetSeriesWinner(const TournamentPrefs& run, int category)
{
    const TeamRecord record = GetTeamRecord(run, run.userTeam, category);
    if (record.played == 0 || record.played < std::ranges::count(run.fixtures, category, &Match::iMatchCategory))
        return NOT_DECIDED;
    const Match& any = *std::ranges::find(run.fixtures, category, &Match::iMatchCategory);
    return record.won == record.lost ? MATCH_TIE : record.won > record.lost ? run.userTeam : GetOpponent(any, run.userTeam);
}

const Match* getBestMatchOf(const TournamentPrefs& run, int team)
{
    const Match* best = nullptr;
    for (const Match* match : GetDecidedMatches(run, team))
        if (match->winner == team && (!best || GetMargin(*match) > GetMargin(*best)))
            best = match;
    return best;
}

UserRecords GetUserRecords(const TournamentPrefs& run)
{
    UserRecords records;
    const auto  matches = GetDecidedMatches(run, run.userTeam);
    for (const Match* match : matches)
    {
        // In a tie the user's side may be on either side of the result.
        const bool isWinner = match->winner == MATCH_TIE ? match->Team1 == run.userTeam : match->winner == run.userTeam;
        records.totalRuns += isWinner ? match->winnerRuns : match->loserRuns;
        // The wickets that a side takes are those that the other one loses.
        const int wickets = isWinner ? match->loserWickets : match->winnerWickets;
        records.totalWickets += wickets >= 0 ? wickets : CountWicketsTaken(run, *match);
        records.consecutiveWins = match->winner == run.userTeam ? records.consecutiveWins + 1 : 0;
    }

    int openingRuns = 0;
    for (const std::vector<partnerShipDataByWicket>& partnerships : run.partnershipData)
        for (std::size_t wicket = 0; wicket < partnerships.size(); ++wicket)
        {
            const int runs          = partnerships[wicket].partnerShipRuns;
            records.bestPartnerShip = std::max(records.bestPartnerShip, runs);
            if (wicket > 0)
                continue;
            records.bestOpeningPartnerShip = std::max(records.bestOpeningPartnerShip, runs);
            openingRuns += runs;
        }
    if (!matches.empty())
        records.openingPartnershipAverage = openingRuns / static_cast<int>(matches.size());
    return records;
}
}
