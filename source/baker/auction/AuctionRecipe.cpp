#include "baker/TableFile.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "modes/auction/AuctionBook.h"
#include "modes/auction/AuctionFloor.h"

#include <fmt/format.h>
#include <map>
#include <set>

// Creates the players of an auction and the teams' plans from last season's squads, so that they always match.
namespace
{
using namespace AuctionManager;

struct LevelPlan
{
    int              players = 0, overseasPercent = 0;
    std::vector<int> pools;
    int              basePrice = 0, minPrice = 0, maxPrice = 0;
    int              players_toBuy = 0, budget_allocated = 0, highestBid = 0;  // for each team
};

struct Newcomer
{
    std::string     name;
    Player_Category category = Player_Category::BATSMAN;
};

struct AuctionFile
{
    std::vector<int>       teams;
    std::vector<LevelPlan> levels;
    std::vector<int>       needs;
    std::vector<Newcomer>  newcomers;
    int                    lastPlayer = 0;  // players with higher ids stay with their clubs
};
}

REFLECT(LevelPlan)
{
    FIELD(players);
    FIELD(overseasPercent);
    FIELD(pools);
    FIELD(basePrice);
    FIELD(minPrice);
    FIELD(maxPrice);
    FIELD(players_toBuy);
    FIELD(budget_allocated);
    FIELD(highestBid);
}

REFLECT(Newcomer)
{
    FIELD(name);
    FIELD(category);
}

REFLECT(AuctionFile)
{
    FIELD(teams);
    FIELD(levels);
    FIELD(needs);
    FIELD(newcomers);
    FIELD(lastPlayer);
}

namespace
{
constexpr int FirstNewcomer    = 5001;  // higher than all ids in squads
constexpr int UncappedLevel    = 4;     // from this level on, three of five home players have never played for their country
constexpr int RetainedPlayers  = 3;
constexpr int MayRetainPlayers = 6;
constexpr int MayWinBack       = 6;

Player_Category GetCategory(const PlayerDetails& player)
{
    switch (player.PlayerCategory)
    {
    case Defines::PlayerCategory::kAllRounder: return Player_Category::ALL_ROUNDER;
    case Defines::PlayerCategory::kWK: return Player_Category::WICKET_KEEPER;
    case Defines::PlayerCategory::kBowler:
        return player.BowlingType == Defines::BowlerType::kOffSpin || player.BowlingType == Defines::BowlerType::kLegSpin
                   ? Player_Category::SPIN_BOWLER
                   : Player_Category::PACE_BOWLER;
    default: return Player_Category::BATSMAN;
    }
}

int GetRating(const PlayerInAuction& player)
{
    const int batting = player.BattingTechnique + player.BattingTiming;
    const int bowling = player.BowlingSkill + player.BowlingMovement;
    switch (player.category)
    {
    case Player_Category::ALL_ROUNDER: return batting + bowling;
    case Player_Category::WICKET_KEEPER: return batting + player.KeepingSkill;
    case Player_Category::PACE_BOWLER:
    case Player_Category::SPIN_BOWLER: return bowling;
    default: return batting;
    }
}

Batting_Order GetBattingOrder(const PlayerDetails& player)
{
    const int place = std::max(player.T20BattingPosition, 1);
    return place > 11
               ? (player.PlayerCategory == Defines::PlayerCategory::kBowler ? Batting_Order::TAIL : Batting_Order::MIDDLE_ORDER)
               : static_cast<Batting_Order>(std::min((place - 1) / 2, 4));
}

// All current players, each once, with last season's team. Clubs come first, so that their players are offered before others.
std::vector<PlayerInAuction> ReadPlayers(Baking& baking, const AuctionFile& file)
{
    std::map<std::string, int> teams;
    for (const TeamInfo& team : ReadRecord<std::vector<TeamInfo>>(baking, "Data/TeamsInfo.json"))
        if (std::ranges::find(file.teams, team.m_TeamID) != file.teams.end())
            teams.emplace(team.m_SquadFileName, team.m_TeamID);

    std::vector<std::string> squads = baking.Find("Data/Squad_new/*.json");
    std::erase_if(squads, [](const std::string& squad) { return squad.find("Legends") != std::string::npos; });
    const auto findTeam = [&teams](const std::string& squad) {
        const auto team = teams.find(std::filesystem::path(squad).stem().string());
        return team == teams.end() ? -1 : team->second;
    };
    std::ranges::stable_partition(squads, [&](const std::string& squad) { return findTeam(squad) != -1; });

    std::vector<PlayerInAuction> players;
    std::set<int>                ids;
    for (const std::string& squad : squads)
        for (const PlayerDetails& details : ReadRecord<std::vector<PlayerDetails>>(baking, squad))
        {
            if (details.ID > file.lastPlayer || !ids.insert(details.ID).second)
                continue;
            PlayerInAuction& player             = players.emplace_back();
            static_cast<PlayerDetails&>(player) = details;
            player.category                     = GetCategory(details);
            player.RTM_TeamID                   = findTeam(squad);
        }
    return players;
}

// Newcomers are as good as the weaker players of their kind, and have looks of their own.
void AddNewcomers(std::vector<PlayerInAuction>& players, const AuctionFile& file, Random& random)
{
    std::map<Player_Category, std::vector<PlayerInAuction>> models;
    for (const PlayerInAuction& player : players)
        if (!player.GetIsOverseas())
            models[player.category].push_back(player);
    for (auto& [category, group] : models)
    {
        std::ranges::stable_sort(group, {}, &GetRating);
        group.resize((group.size() + 1) / 2);
    }

    for (const Newcomer& newcomer : file.newcomers)
    {
        const std::vector<PlayerInAuction>& group = models[newcomer.category];
        if (group.empty())
            continue;
        PlayerInAuction& player =
            players.emplace_back(group[static_cast<std::size_t>(random.Int(0, static_cast<int>(group.size())))]);
        const PlayerInAuction& face = players[static_cast<std::size_t>(random.Int(0, static_cast<int>(players.size())))];

        player.ID             = FirstNewcomer + static_cast<int>(&newcomer - file.newcomers.data());
        player.Name           = newcomer.name;
        player.JerseyNo       = 1 + random.Int(0, 99);
        player.RTM_TeamID     = -1;
        player.FaceBlendIndex = face.FaceBlendIndex;
        player.HairType       = face.HairType;
        player.HairBlendIndex = face.HairBlendIndex;
        player.BeardType      = face.BeardType;
        for (int* rating : { &player.BattingTechnique, &player.BattingTiming, &player.BowlingSkill, &player.BowlingMovement })
            *rating = *rating > 0 ? std::max(*rating - random.Int(0, 7), 1) : 0;
    }
}

// Sorts by the rank of a player among those of his kind, so that the stars of every kind come first.
void SortByRank(std::vector<PlayerInAuction>& players)
{
    std::ranges::stable_sort(players, std::greater(), &GetRating);
    std::map<Player_Category, int>     counts;
    std::vector<std::pair<float, int>> ranks;
    for (const PlayerInAuction& player : players)
        ranks.emplace_back(static_cast<float>(counts[player.category]++), static_cast<int>(ranks.size()));
    for (auto& [rank, place] : ranks)
        rank = (rank + 0.5f) / static_cast<float>(counts[players[static_cast<std::size_t>(place)].category]);
    std::ranges::stable_sort(ranks);

    std::vector<PlayerInAuction> sorted;
    for (const auto& [rank, place] : ranks)
        sorted.push_back(players[static_cast<std::size_t>(place)]);
    players = std::move(sorted);
}

std::vector<PlayerInAuction> DealLevels(Baking& baking, const AuctionFile& file, std::vector<PlayerInAuction> players)
{
    int home = 0, overseas = 0;
    for (const LevelPlan& level : file.levels)
    {
        overseas += level.players * level.overseasPercent / 100;
        home += level.players - level.players * level.overseasPercent / 100;
    }

    // All of last season's players take part; the best of the others fill the remaining places.
    std::vector<PlayerInAuction> groups[2];
    for (const bool isOverseas : { false, true })
    {
        std::vector<PlayerInAuction>& group = groups[isOverseas];
        std::ranges::copy_if(players, std::back_inserter(group),
                             [=](const PlayerInAuction& player) { return player.GetIsOverseas() == isOverseas; });
        std::ranges::stable_sort(group, [](const PlayerInAuction& one, const PlayerInAuction& other) {
            const bool hadTeam = one.RTM_TeamID != -1, hadOtherTeam = other.RTM_TeamID != -1;
            return hadTeam != hadOtherTeam ? hadTeam : GetRating(one) > GetRating(other) && !hadTeam;
        });
        const auto wanted = static_cast<std::size_t>(isOverseas ? overseas : home);
        if (group.size() < wanted)
            baking.Fail(fmt::format("the auction needs {} players from {}, and there are {}. Add newcomers, or take fewer.",
                                    wanted, isOverseas ? "overseas" : "home", group.size()));
        group.resize(std::min(group.size(), wanted));
        SortByRank(group);
    }

    std::vector<PlayerInAuction> dealt;
    std::size_t                  taken[2]{};
    for (std::size_t number = 0; number < file.levels.size(); ++number)
    {
        const LevelPlan& level = file.levels[number];
        for (int i = 0; i < level.players; ++i)
        {
            const bool                    isOverseas = i < level.players * level.overseasPercent / 100;
            std::vector<PlayerInAuction>& group      = groups[isOverseas];
            if (taken[isOverseas] == group.size())
                continue;
            PlayerInAuction& player     = dealt.emplace_back(group[taken[isOverseas]++]);
            const bool       isUncapped = !isOverseas && static_cast<int>(number) >= UncappedLevel && i % 5 < 3;
            player.playerType           = isUncapped ? Player_Type::UNCAPPED : Player_Type::CAPPED;
            player.battingOrder         = GetBattingOrder(player);
            player.pool                 = level.pools[static_cast<std::size_t>(i) % level.pools.size()];
            player.attractivity         = static_cast<int>(number);
            player.basePrice            = level.basePrice;
            player.minPrice             = level.minPrice;
            player.maxPrice             = level.maxPrice;
            player.fitness              = 60 + player.ID * 7 % 40;
        }
    }
    return dealt;
}

// The best players of last season's squad, as many as the rules allow a team to keep.
RetentionAndRTMData MakeLastSeason(const std::vector<PlayerInAuction>& players, int team)
{
    RetentionAndRTMData row{ .teamId = team };
    int                 overseas = 0, uncapped = 0;
    for (const PlayerInAuction& player : players)
    {
        if (player.RTM_TeamID != team)
            continue;
        if (static_cast<int>(row.playerMayRetain.size()) < MayRetainPlayers)
            row.playerMayRetain.push_back(player.ID);
        else if (static_cast<int>(row.playersMayGetRtm.size()) < MayWinBack)
            row.playersMayGetRtm.push_back(player.ID);

        const bool isAllowed = static_cast<int>(row.playersRetained.size()) < RetainedPlayers &&
                               (!player.GetIsOverseas() || overseas < MAX_RTM_AND_RETENTIONS_OVERSEAS_BY_TEAM) &&
                               (!player.GetIsUncapped() || uncapped < MAX_RTM_AND_RETENTIONS_UNCAPPED_BY_TEAM);
        if (!isAllowed)
            continue;
        row.playersRetained.push_back(player.ID);
        overseas += player.GetIsOverseas() ? 1 : 0;
        uncapped += player.GetIsUncapped() ? 1 : 0;
    }
    return row;
}

TeamPlan MakePlan(const AuctionFile& file, int team)
{
    TeamPlan plan{ .teamId = team };
    for (std::size_t i = 0; i < file.needs.size(); ++i)
        plan.squadComposition.push_back({ .category = static_cast<Player_Category>(i), .numOfPlayers = file.needs[i] });
    for (std::size_t i = 0; i < file.levels.size(); ++i)
        plan.attractivity.push_back({ .attractivity     = static_cast<int>(i),
                                      .budget_allocated = file.levels[i].budget_allocated,
                                      .players_toBuy    = file.levels[i].players_toBuy,
                                      .maxPrice         = file.levels[i].highestBid });
    return plan;
}

// Simulates an auction, to find plans that leave a team with an invalid squad.
void CheckSquads(Baking& baking, const AuctionFile& file, const AuctionTables& tables)
{
    AuctionBook book(tables, file.teams, file.teams.front());
    book.retainPlayersForAiBasedOnLastSeason();
    Random       random;
    AuctionFloor floor(book, random);
    floor.FinishAtOnce();
    for (const int team : file.teams)
        if (book.getSquadFromAuction(team).size() < MIN_PLAYER_IN_TEAM || book.canKeepCount(team) == 0)
            baking.Fail(fmt::format("team {} ends an auction with {} players and {} keepers. Change the levels or the needs.",
                                    team, book.getSquadFromAuction(team).size(), book.canKeepCount(team)));
}

void BakeAuction(Baking& baking)
{
    const AuctionFile file = ReadRecord<AuctionFile>(baking);
    if (file.levels.size() != MAX_ATTRACTIVITY + 1 || file.needs.size() != CategoryCount || file.teams.empty())
    {
        baking.Fail(fmt::format("an auction has {} levels, {} needs and some teams.", MAX_ATTRACTIVITY + 1, CategoryCount));
        return;
    }

    Random                       random;
    std::vector<PlayerInAuction> players = ReadPlayers(baking, file);
    AddNewcomers(players, file, random);

    AuctionTables tables{ .players = DealLevels(baking, file, std::move(players)) };
    for (const int team : file.teams)
    {
        tables.lastSeason.push_back(MakeLastSeason(tables.players, team));
        tables.plans.push_back(MakePlan(file, team));
    }
    CheckSquads(baking, file, tables);

    WriteTable(baking, "Data/Tournaments/Auction_List", tables.players);
    WriteTable(baking, "Data/Tournaments/RTM", tables.lastSeason);
    WriteTable(baking, "Data/Tournaments/AuctionPlans", tables.plans);
}

const Recipe s_Auction({ .files = "Data/Tournaments/Auction.json", .bake = &BakeAuction });
}
