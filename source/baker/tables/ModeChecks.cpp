#include "baker/tables/SourceTable.h"
#include "data/tables/GearTables.h"
#include "data/tables/LegendaryCampaign.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/RewardTables.h"
#include "data/tables/TeamInfo.h"
#include "data/tables/TournamentData.h"
#include "engine/Random.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/OtherFixtures.h"

#include <fmt/format.h>
#include <set>

// Checks that the tables of grounds, tournaments and the legend match each other.
namespace
{
template <class T>
using SourceRows = SourceTable<std::vector<T>>;

std::string Mark(std::string_view key, int number)
{
    return fmt::format("\"{}\": {},", key, number);
}

void CheckGrounds(Baking& baking)
{
    const SourceTable<StadiumDataHolder>    grounds(baking, "Data/StadiumData.json");
    const SourceTable<PitchStatsDataHolder> pitches(baking, "Data/PitchData.json");
    for (const StadiumData& ground : grounds.content.stadiumDatas)
    {
        const auto fail = [&](std::string_view problem) {
            grounds.Fail(baking, ToText(ground.stadiumName), fmt::format("{}: {}", ground.stadiumDescription, problem));
        };
        for (const PitchType pitch : ground.availablePitchType)
            if (!pitches.content.GetStats(pitch))
                fail(fmt::format("there is no pitch {} in PitchData.json. Add it there, or choose another.", ToText(pitch)));
        if (ground.availablePitchType.empty())
            fail("it has no pitch. Name one in availablePitchType.");
        if (ground.category != StadiumCategory::FREE && ground.unlockCondition.empty())
            fail("nobody can open it. Give it an unlockCondition, or make it FREE.");
    }
    if (std::ranges::count(grounds.content.stadiumDatas, StadiumCategory::FREE, &StadiumData::category) < 2)
        grounds.Fail(baking, "\"stadiumDatas\"", "a new player needs two grounds to choose from. Make another one FREE.");
}

// Simulates a tournament without the player, to see that it ends. Crusades and tours can't be simulated from their row alone.
bool GetCanEnd(Baking& baking, const TournamentConfig& config, std::span<const TeamInfo> teams)
{
    if (config.format == TournamentFormat::Crusade || config.format == TournamentFormat::Tour)
        return true;
    TournamentPrefs                       run = TournamentFactory::Initialize(config);
    std::vector<TournamentFactory::Match> given;
    if (!config.fixturesFileName.empty())
        given = SourceRows<TournamentFactory::Match>(baking, "Data/Tournaments/Fixtures/" + config.fixturesFileName + ".json")
                    .content;
    TournamentFactory::MakeFixtures(run, std::move(given));
    Random random;
    return TournamentFactory::decideNonUserWinner(run, teams, random);
}

void CheckTournaments(Baking& baking)
{
    const SourceRows<TournamentData> tournaments(baking, "Data/Tournaments/TournamentData.json");
    const SourceRows<TeamInfo>       teams(baking, "Data/TeamsInfo.json");
    std::set<TournamentType>         types;
    for (const TournamentData& row : tournaments.content)
    {
        const TournamentConfig& config = row.config;
        const auto              fail   = [&](std::string_view problem) {
            tournaments.Fail(baking, '"' + ToText(config.ID) + '"', fmt::format("{}: {}", config.name, problem));
        };
        if (!types.insert(config.ID).second)
            fail("another tournament has the same ID. Each is saved by it.");
        const int count = static_cast<int>(config.teams.size());
        if (count != config.noOfTeams || config.noOfGroups < 1 || count % config.noOfGroups != 0)
            fail(fmt::format("{} teams don't make {} equal groups of {} teams.", count, config.noOfGroups, config.noOfTeams));
        for (const int team : config.teams)
            if (team < 0 || team >= std::ssize(teams.content) || std::ranges::count(config.teams, team) > 1)
                fail(fmt::format("team {} is missing in TeamsInfo.json, or plays twice.", team));

        if (!GetCanEnd(baking, config, teams.content))
            fail("its stages don't fit together, so it would never have a champion.");

        // Each knockout match removes one team; in a qualifier, the loser of the first match stays.
        const bool isSuper    = config.format == TournamentFormat::LeagueSuperAndKnockout;
        const int  qualifiers = config.teamsFromEachGrouptoKnockout * (isSuper ? 1 : config.noOfGroups);
        const int  matches    = qualifiers - (config.knockType == KnockoutType::Qualifier ? 0 : 1);
        if (qualifiers > 0 && config.knockoutMatches != matches)
            fail(fmt::format("{} teams reach the knockouts, which are {} matches, not {}.", qualifiers, matches,
                             config.knockoutMatches));
    }
}

// Explains why a chase is impossible. Empty if it can be won.
std::string FindWhyNobodyCanWin(const LegendaryMatchInfo& match)
{
    constexpr int MostRunsABall = 3, MostWicketsGone = 9;

    if (match.targetScore() <= 0 || match.ballsToPlay() <= 0)
        return "there is nothing left to chase, or no ball to do it. Change ElvaneStartScore and ElvaneStartBall.";
    if (match.targetScore() > MostRunsABall * match.ballsToPlay())
        return fmt::format("nobody scores {} runs off {} balls. Give him more balls.", match.targetScore(),
                           match.ballsToPlay());
    if (match.wicketGone() > MostWicketsGone)
        return "nobody is left to bat with him. Change StartScore.";
    if (match.elvaneStartScore > match.matchStartScore() || match.elvaneStartBall > match.totalBallsPlayedByTeam)
        return "he has made more than his whole side. Change ElvaneStartScore or StartScore.";
    return "";
}

// The balls of a whole innings. Tests have no limit.
int GetMostBalls(const LegendaryMatchInfo& match)
{
    constexpr int OneDay = 300, Twenty20 = 120;
    return match.matchType == "One-day" ? OneDay : match.matchType == "Twenty20" ? Twenty20 : std::numeric_limits<int>::max();
}

void CheckLegend(Baking& baking)
{
    const std::string                       folder = "Data/ElvaneLegendaryData/";
    const SourceRows<LegendaryMatchInfo>    matches(baking, folder + "LegendaryMatchInfo.json");
    const SourceRows<LegendaryCampaignData> campaigns(baking, folder + "LegendaryCampaignData.json");
    const SourceRows<LegendaryTeamInfo>     teams(baking, folder + "LegendaryTeamInfo.json");
    const SourceRows<PlayerDetails>         players(baking, folder + "LegendaryPlayersData.json");
    for (const LegendaryTeamInfo& team : teams.content)
        for (const int id : team.playerList)
            if (std::ranges::find(players.content, id, &PlayerDetails::ID) == players.content.end())
                teams.Fail(baking, '"' + team.displayName + '"',
                           fmt::format("{}: there is no player {} in LegendaryPlayersData.json.", team.displayName, id));

    for (std::size_t row = 0; row < matches.content.size(); ++row)
    {
        const LegendaryMatchInfo& match = matches.content[row];
        const auto                fail  = [&](std::string_view problem) {
            matches.Fail(baking, Mark("MatchId", match.matchId), fmt::format("{}: {}", match.matchName, problem));
        };
        if (match.matchId != static_cast<int>(row) + 1)
            fail(fmt::format("its number should be {}.", row + 1));
        for (const int team : { match.playerTeamId, match.opponentTeamId })
            if (std::ranges::find(teams.content, team, &LegendaryTeamInfo::teamId) == teams.content.end())
                fail(fmt::format("there is no team {} in LegendaryTeamInfo.json.", team));
        if (match.matchStartScore() + match.targetScore() != match.opponentScore() + 1)
            fail(fmt::format("from {} he has to score {} to win. Change ElvaneScored.", match.startScore,
                             match.opponentScore() + 1 - match.matchStartScore()));
        if (const int balls = match.totalBallsPlayedByTeam + match.ballsToPlay(); balls > GetMostBalls(match))
            fail(fmt::format("with his balls the innings has {}, and this format {}. Change TotalBallsPlayedByTeam.", balls,
                             GetMostBalls(match)));
        if (const std::string problem = FindWhyNobodyCanWin(match); !problem.empty())
            fail(problem);
    }
    for (LegendaryCampaignData campaign : campaigns.content)
    {
        campaign.InItData();
        for (const int id : campaign.matchIDsList)
            if (id < 1 || id > std::ssize(matches.content))
                campaigns.Fail(baking, '"' + campaign.name + '"',
                               fmt::format("{}: there is no match {} in LegendaryMatchInfo.json.", campaign.name, id));
    }
}

void CheckLevels(Baking& baking)
{
    const SourceRows<LevelUpData> levels(baking, "Data/LevelUpData.json");
    for (std::size_t row = 0; row < levels.content.size(); ++row)
    {
        const LevelUpData& level = levels.content[row];
        const int          least = row == 0 ? 0 : levels.content[row - 1].xpRequired + 1;
        if (level.levelNumber != static_cast<int>(row) + 1 || level.xpRequired < least)
            levels.Fail(baking, Mark("levelNumber", level.levelNumber),
                        fmt::format("this should be level {}, and need at least {} xp.", row + 1, least));
    }
}

const Recipe s_Grounds({ .names = { "ground checks" }, .bake = &CheckGrounds });
const Recipe s_Tournaments({ .names = { "tournament checks" }, .bake = &CheckTournaments });
const Recipe s_Legend({ .names = { "legend checks" }, .bake = &CheckLegend });
const Recipe s_Levels({ .names = { "level checks" }, .bake = &CheckLevels });
}
