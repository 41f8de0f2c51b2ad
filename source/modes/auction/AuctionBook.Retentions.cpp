#include "modes/auction/AuctionBook.h"
#include "engine/Random.h"

using namespace AuctionManager;

namespace
{
constexpr std::array ThreeRetentionPrices{ 1500, 1100, 700 };
constexpr std::array TwoRetentionPrices{ 1250, 850 };
constexpr int        UncappedRetentionPrice = 300;

constexpr float SureOfAStar = 0.95f;
constexpr float SureOfAny   = 0.8f;

bool Contains(std::span<const int> ids, int id)
{
    return std::ranges::find(ids, id) != ids.end();
}
}

const RetentionAndRTMData* AuctionBook::FindLastSeason(int team) const
{
    const auto row = std::ranges::find(m_Tables.lastSeason, team, &RetentionAndRTMData::teamId);
    return row == m_Tables.lastSeason.end() ? nullptr : &*row;
}

std::vector<int> AuctionBook::getPlayerCanRetain(int team) const
{
    std::vector<int> ids;
    for (const Player& player : m_Tables.players)
        if (player.RTM_TeamID == team)
            ids.push_back(player.ID);
    return ids;
}

std::vector<int> AuctionBook::getActualRetaindPlayers(int team) const
{
    const RetentionAndRTMData* row = FindLastSeason(team);
    return row ? row->playersRetained : std::vector<int>();
}

std::vector<int> AuctionBook::getRetainedPlayers(int team) const
{
    std::vector<int> ids;
    for (const Player& player : m_Tables.players)
        if (player.soldTo == team && player.soldType == SaleType::RETAINED)
            ids.push_back(player.ID);
    return ids;
}

// The first player of the list costs the most. Players without a cap all have the same price.
std::vector<int> AuctionBook::GetRetentionPrices(std::span<const int> players) const
{
    const std::span<const int> row =
        players.size() == ThreeRetentionPrices.size() ? std::span<const int>(ThreeRetentionPrices) : TwoRetentionPrices;
    std::size_t      place = 0;
    std::vector<int> prices;
    for (const int id : players)
    {
        const Player* player = GetPlayer(id);
        prices.push_back(player && player->GetIsUncapped() ? UncappedRetentionPrice : row[std::min(place++, row.size() - 1)]);
    }
    return prices;
}

void AuctionBook::retainPlayers(std::span<const int> players, int teamId)
{
    const std::vector<int> prices = GetRetentionPrices(players);
    for (std::size_t i = 0; i < players.size(); ++i)
        setPlayerSold(players[i], teamId, prices[i], SaleType::RETAINED);
    if (Team* team = FindTeam(teamId))
        team->rtmsAvailable = MAX_RTMS_AVAILABE - (players.size() >= MAX_RETENTIONS_AVAILABE ? 1 : 0);
}

void AuctionBook::retainPlayersForAiBasedOnLastSeason()
{
    for (const RetentionAndRTMData& row : m_Tables.lastSeason)
        if (row.teamId != m_UserTeam)
            retainPlayers(row.playersRetained, row.teamId);
}

void AuctionBook::retainRandomPlayersForAI(Random& random)
{
    for (const RetentionAndRTMData& row : m_Tables.lastSeason)
    {
        if (row.teamId == m_UserTeam)
            continue;
        std::vector<int> players = row.playerMayRetain;
        random.Shuffle(std::span(players));
        players.resize(std::min(players.size(), static_cast<std::size_t>(random.Int(1, 3))));
        retainPlayers(players, row.teamId);
    }
}

int AuctionBook::CountKept(int team, Counted isCounted) const
{
    return static_cast<int>(std::ranges::count_if(m_Tables.players, [&](const Player& player) {
        return player.soldTo == team && (player.soldType == SaleType::RETAINED || player.soldType == SaleType::RTM) &&
               isCounted(player);
    }));
}

int AuctionBook::getTeamIdCanRetain(int id) const
{
    const Player* player = GetPlayer(id);
    const Team*   team   = player ? getTeamData(player->RTM_TeamID) : nullptr;
    if (!team || team->rtmsAvailable <= 0)
        return -1;

    bool isAllowed = false;
    if (player->GetIsOverseas())
        isAllowed = CountKept(team->teamId, [](const Player& other) { return other.GetIsOverseas(); }) <
                        MAX_RTM_AND_RETENTIONS_OVERSEAS_BY_TEAM &&
                    team->overseasPlayers < MAX_OVERSEAS_PLAYERS;
    else if (player->GetIsUncapped())
        isAllowed = CountKept(team->teamId, [](const Player& other) {
                        return !other.GetIsOverseas() && other.GetIsUncapped();
                    }) < MAX_RTM_AND_RETENTIONS_UNCAPPED_BY_TEAM;
    else
        isAllowed = CountKept(team->teamId, [](const Player& other) {
                        return !other.GetIsOverseas() && !other.GetIsUncapped();
                    }) < MAX_RTM_AND_RETENTIONS_CAPPED_BY_TEAM;
    return isAllowed ? team->teamId : -1;
}

// The two available players that the team wants most.
std::vector<int> AuctionBook::teamWaitingForPlayers(int team) const
{
    constexpr std::size_t      MostWanted = 2;
    const RetentionAndRTMData* row        = FindLastSeason(team);
    if (!row)
        return {};

    std::vector<int>       ids(row->playerMayRetain.begin(),
                               row->playerMayRetain.begin() +
                                   static_cast<std::ptrdiff_t>(std::min(MostWanted, row->playerMayRetain.size())));
    const std::vector<int> pool = GetPoolPlayers();
    std::erase_if(ids, [&](int id) {
        const Player* player = GetPlayer(id);
        return !player || player->soldTo != -1 || !Contains(pool, id);
    });
    return ids;
}

bool AuctionBook::shouldAiBuyPlayerForSkip(int player, int team) const
{
    const RetentionAndRTMData* row = FindLastSeason(team);
    return row && (Contains(row->playerMayRetain, player) || Contains(row->playersMayGetRtm, player) ||
                   Contains(row->playersRetained, player));
}

bool AuctionBook::shouidAiRetainPlayer(int team, int id, Random& random) const
{
    const RetentionAndRTMData* row    = FindLastSeason(team);
    const Player*              player = GetPlayer(id);
    if (!row || !player || (!Contains(row->playerMayRetain, id) && !Contains(row->playersMayGetRtm, id)))
        return false;
    if (Contains(teamWaitingForPlayers(team), id))
        return true;
    if (player->attractivity <= 1 && random.Part() <= SureOfAStar)
        return true;
    return (player->minPrice + player->maxPrice) / 2 >= m_CurrentBidAmount || random.Part() <= SureOfAny;
}
