#include "modes/auction/AuctionBook.h"

#include <fmt/format.h>

using namespace AuctionManager;

namespace
{
constexpr int DearestLevelStep = 50;  // for the most wanted players, at any price

int& GetCounter(Auction_TeamData& team, Player_Category category)
{
    switch (category)
    {
    case Player_Category::BATSMAN: return team.batsman;
    case Player_Category::ALL_ROUNDER: return team.allRounder;
    case Player_Category::WICKET_KEEPER: return team.wicketKeeper;
    case Player_Category::PACE_BOWLER: return team.fastBowlers;
    case Player_Category::SPIN_BOWLER: break;
    }
    return team.spinBowlers;
}
}

int AuctionManager::GetBidStep(int bid)
{
    return bid < 100 ? 5 : bid < 200 ? 10 : bid < 500 ? 20 : 50;
}

AuctionBook::AuctionBook(AuctionTables tables, std::vector<int> teams, int userTeam, std::optional<AuctionPrefs> saved)
    : m_Tables(std::move(tables))
    , m_Teams(std::move(teams))
    , m_UserTeam(userTeam)
{
    for (const Player& player : m_Tables.players)
        m_Places.emplace(player.ID, static_cast<int>(m_Places.size()));

    if (saved)
    {
        m_Prefs = std::move(*saved);
        DropLeftPlayers();
        ReplaySales();
        return;
    }
    for (const int team : m_Teams)
    {
        Team& data = m_Prefs.teamData.emplace_back(Team{ .teamId = team });
        for (const TeamPlan& plan : m_Tables.plans)
            if (plan.teamId == team)
            {
                data.squadCompositionData = plan.squadComposition;
                data.attractivityData     = plan.attractivity;
            }
    }
}

// An update may have taken players from the table. Their teams get the money back.
void AuctionBook::DropLeftPlayers()
{
    const auto hasLeft = [this](int id) { return !GetPlayer(id); };
    std::erase_if(m_Prefs.UnsoldPlayersList, hasLeft);
    std::erase_if(m_Prefs.injuredList, [&](const InjuredPlayer& entry) { return hasLeft(entry.playerId); });
    for (Team& team : m_Prefs.teamData)
    {
        std::erase_if(team.probableEleven, hasLeft);
        for (const PlayerSoldData& sale : team.playersBaught)
            if (hasLeft(sale.playerID))
            {
                team.moneyInPurse += sale.soldAt;
                team.moneySpent -= sale.soldAt;
            }
        std::erase_if(team.playersBaught, [&](const PlayerSoldData& sale) { return hasLeft(sale.playerID); });

        team.totalPlayersBaught = team.overseasPlayers = team.canKeep = team.canBowl = 0;
        team.batsman = team.allRounder = team.wicketKeeper = team.fastBowlers = team.spinBowlers = 0;
        for (const PlayerSoldData& sale : team.playersBaught)
            CountPlayer(team, *GetPlayer(sale.playerID));
    }
}

void AuctionBook::CountPlayer(Team& team, const Player& player)
{
    ++team.totalPlayersBaught;
    ++GetCounter(team, player.category);
    team.overseasPlayers += player.GetIsOverseas() ? 1 : 0;
    team.canKeep += player.KeepingSkill > 0 ? 1 : 0;
    team.canBowl += player.BowlingSkill > 0 ? 1 : 0;
}

void AuctionBook::ReplaySales()
{
    for (const Team& team : m_Prefs.teamData)
        for (const PlayerSoldData& sale : team.playersBaught)
            if (Player* player = FindPlayer(sale.playerID))
            {
                player->soldAt   = sale.soldAt;
                player->soldTo   = team.teamId;
                player->soldType = sale.soldType;
            }
    for (const int id : m_Prefs.UnsoldPlayersList)
        if (Player* player = FindPlayer(id))
            player->soldType = SaleType::UNSOLD;
}

AuctionBook::Player* AuctionBook::FindPlayer(int id)
{
    const auto place = m_Places.find(id);
    return place == m_Places.end() ? nullptr : &m_Tables.players[static_cast<std::size_t>(place->second)];
}

const AuctionBook::Player* AuctionBook::GetPlayer(int id) const
{
    return const_cast<AuctionBook*>(this)->FindPlayer(id);
}

AuctionBook::Team* AuctionBook::FindTeam(int team)
{
    const auto found = std::ranges::find(m_Prefs.teamData, team, &Team::teamId);
    return found == m_Prefs.teamData.end() ? nullptr : &*found;
}

const AuctionBook::Team* AuctionBook::getTeamData(int team) const
{
    return const_cast<AuctionBook*>(this)->FindTeam(team);
}

int AuctionBook::getWalletBalance(int team) const
{
    const Team* data = getTeamData(team);
    return data ? data->moneyInPurse : 0;
}

void AuctionBook::incrementWalletBalanceOfUser(int amount)
{
    if (Team* team = FindTeam(m_UserTeam))
        team->moneyInPurse += amount;
}

int AuctionBook::GetAddedMoney() const
{
    const Team* team = getTeamData(m_UserTeam);
    return team ? team->moneyInPurse + team->moneySpent - MAX_Cash : 0;
}

std::string AuctionBook::getPoolName() const
{
    if (m_Prefs.currentPool == MAX_POOL_WITH_NO_CATEGORES)
        return "POOL - MARQUEE";

    constexpr std::array CategoryNames{ "BATSMAN", "ALL-ROUNDER", "WICKET-KEEPER", "FAST BOWLER", "SPIN BOWLER" };
    const bool           isUnsold = m_Prefs.currentPool > MAX_POOL;
    return fmt::format("POOL - {}{}{}{}", isUnsold ? "UNSOLD " : "", m_Prefs.isUncappedPool ? "UNCAPPED " : "",
                       CategoryNames[static_cast<std::size_t>(m_Prefs.currentPoolType)],
                       isUnsold ? "" : fmt::format(" {}", m_Prefs.currentPool));
}

std::vector<int> AuctionBook::GetPoolPlayers() const
{
    const int  pool     = m_Prefs.currentPool;
    const bool isUnsold = pool > MAX_POOL;

    std::vector<const Player*> players;
    for (const Player& player : m_Tables.players)
    {
        const bool isInSet  = player.category == m_Prefs.currentPoolType && player.GetIsUncapped() == m_Prefs.isUncappedPool;
        const bool isInPool = isUnsold ? player.soldTo == -1 : player.pool == pool && player.soldType != SaleType::RETAINED;
        if (isInPool && (isInSet || pool == MAX_POOL_WITH_NO_CATEGORES))
            players.push_back(&player);
    }
    if (isUnsold)
        std::ranges::stable_sort(players, {}, &Player::attractivity);

    std::vector<int> ids;
    std::ranges::transform(players, std::back_inserter(ids), &Player::ID);
    return ids;
}

std::vector<int> AuctionBook::getPlayersUnsoldInCurrentPool() const
{
    std::vector<int> ids = GetPoolPlayers();
    std::erase_if(ids, [this](int id) { return !GetPlayer(id)->GetIsWaiting(); });
    return ids;
}

bool AuctionBook::GetIsLastSet() const
{
    return m_Prefs.currentPool >= MAX_POOL && m_Prefs.isUncappedPool && m_Prefs.currentPoolType == Category::SPIN_BOWLER;
}

void AuctionBook::changePool()
{
    if (m_Prefs.currentPool == MAX_POOL_WITH_NO_CATEGORES)
    {
        m_Prefs.currentPool = 1;
        return;
    }
    if (m_Prefs.currentPoolType != Category::SPIN_BOWLER)
    {
        m_Prefs.currentPoolType = static_cast<Category>(static_cast<int>(m_Prefs.currentPoolType) + 1);
        return;
    }
    m_Prefs.currentPoolType = Category::BATSMAN;
    m_Prefs.currentPool += m_Prefs.isUncappedPool ? 1 : 0;
    m_Prefs.isUncappedPool = !m_Prefs.isUncappedPool;
}

void AuctionBook::setUnsoldPool()
{
    m_Prefs.currentPool     = MAX_POOL + 1;
    m_Prefs.currentPoolType = Category::BATSMAN;
    m_Prefs.isUncappedPool  = false;
    for (const int id : m_Prefs.UnsoldPlayersList)
        if (Player* player = FindPlayer(id))
            player->soldType = SaleType::NORMAL;
    m_Prefs.UnsoldPlayersList.clear();
}

void AuctionBook::setPlayerInAuction(int id)
{
    const Player* player = GetPlayer(id);
    m_PlayerInBid        = id;
    m_BidAmount          = player ? player->basePrice : 0;
    m_CurrentBidAmount   = m_BidAmount;
    m_CurrentTeam        = -1;
}

void AuctionBook::setBid(int team)
{
    const Player* player = GetPlayer(m_PlayerInBid);
    m_CurrentTeam        = team;
    m_CurrentBidAmount   = m_BidAmount;
    m_BidAmount += player && player->attractivity == 0 ? DearestLevelStep : GetBidStep(m_BidAmount);
}

void AuctionBook::setPlayerSold(int id, int teamId, int amount, SaleType type)
{
    m_CurrentTeam      = teamId;
    m_CurrentBidAmount = amount;

    Player* player = FindPlayer(id);
    Team*   team   = FindTeam(teamId);
    if (!player || !team)
        return;

    player->soldAt   = amount;
    player->soldTo   = teamId;
    player->soldType = type;

    team->playersBaught.push_back({ .playerID = id, .soldAt = amount, .soldType = type });
    team->rtmsAvailable -= type == SaleType::RTM ? 1 : 0;
    team->moneyInPurse -= amount;
    team->moneySpent += amount;
    CountPlayer(*team, *player);

    SpendFromPlan(*team, *player, amount, type);
    if (std::ranges::none_of(m_Tables.players, [level = player->attractivity](const Player& other) {
            return other.attractivity == level && other.GetIsWaiting();
        }))
        MovePlansOfLevel(player->attractivity);

    for (SquadCompositionData& need : team->squadCompositionData)
        if (need.category == player->category)
            --need.numOfPlayers;
}

void AuctionBook::SpendFromPlan(Team& team, const Player& player, int amount, SaleType type)
{
    if (player.attractivity >= static_cast<int>(team.attractivityData.size()))
        return;

    Attractivity_Data& level = team.attractivityData[static_cast<std::size_t>(player.attractivity)];
    if (type != SaleType::RETAINED)
    {
        level.budget_allocated -= amount;
        --level.players_toBuy;
    }
    else
    {
        // A team that keeps a star has less money for the other levels.
        int sum = 0;
        for (const Attractivity_Data& row : team.attractivityData)
            sum += row.budget_allocated;
        if (sum > 0)
        {
            const float percent = static_cast<float>(amount) / static_cast<float>(sum) * 100;
            for (Attractivity_Data& row : team.attractivityData)
                row.budget_allocated -= static_cast<int>(percent * static_cast<float>(row.budget_allocated) / 100);
        }
    }
    if (level.players_toBuy < 1 || level.budget_allocated < 1)
    {
        level.players_toBuy    = 0;
        level.budget_allocated = 0;
    }
}

// No player of this level is left, so teams that still wanted some move that plan one level down; from the last level, to the
// first.
void AuctionBook::MovePlansOfLevel(int level)
{
    for (Team& team : m_Prefs.teamData)
    {
        std::vector<Attractivity_Data>& plan = team.attractivityData;
        if (level >= static_cast<int>(plan.size()) || plan[static_cast<std::size_t>(level)].players_toBuy < 1)
            continue;

        const Attractivity_Data& from = plan[static_cast<std::size_t>(level)];
        const auto               to   = std::ranges::find_if(plan, [level](const Attractivity_Data& row) {
            return level < MAX_ATTRACTIVITY ? row.attractivity > level : row.attractivity < level;
        });
        if (to == plan.end())
            continue;
        to->budget_allocated += from.budget_allocated;
        to->players_toBuy += from.players_toBuy;
    }
}

void AuctionBook::setPlayerAsUnsold(int id)
{
    Player* player = FindPlayer(id);
    if (!player)
        return;
    player->soldType = SaleType::UNSOLD;
    m_Prefs.UnsoldPlayersList.push_back(id);
}

CannotBidReason AuctionBook::canUserBid(int id, int amount) const
{
    const Player* player = GetPlayer(id);
    const Team*   team   = getTeamData(m_UserTeam);
    if (!player || !team || team->moneyInPurse < amount)
        return CannotBidReason::NoMoney;
    if (player->GetIsOverseas() && team->overseasPlayers >= MAX_OVERSEAS_PLAYERS)
        return CannotBidReason::Overseas;
    return team->totalPlayersBaught >= MAX_PLAYERS_IN_TEAM ? CannotBidReason::SquadFull : CannotBidReason::kNone;
}

bool AuctionBook::canAiPlyerBid(int id, int teamId, bool isAutoBuy) const
{
    const Player* player = GetPlayer(id);
    const Team*   team   = getTeamData(teamId);
    // For players from overseas too: a team that owes money couldn't fill its squad.
    if (!player || !team || m_BidAmount > GetMostToSpend(teamId))
        return false;

    const auto need = std::ranges::find(team->squadCompositionData, player->category, &SquadCompositionData::category);
    if (need == team->squadCompositionData.end() || need->numOfPlayers <= 0)
        return false;

    const Attractivity_Data* plan = getTeamAttractivityData(teamId, player->attractivity);
    if (!isAutoBuy && (!plan || plan->players_toBuy <= 0))
        return false;

    if (!player->GetIsOverseas())
        return team->totalPlayersBaught < MAX_PLAYERS_IN_TEAM;

    // Stars from overseas are spread over the teams.
    return team->overseasPlayers < MAX_OVERSEAS_PLAYERS && std::ranges::none_of(
                                                               m_Tables.players,
                                                               [&](const Player& other) {
                                                                   return other.soldTo == teamId && other.GetIsOverseas() &&
                                                                          other.attractivity == player->attractivity &&
                                                                          other.category == player->category;
                                                               });
}

int AuctionBook::GetMostToSpend(int teamId) const
{
    constexpr int UsualBasePrice = 75;  // half of the players cost no more

    const Team* team = getTeamData(teamId);
    if (!team)
        return 0;
    const int others = std::max(MIN_PLAYER_IN_TEAM - team->totalPlayersBaught - 1, 0);
    return std::max(team->moneyInPurse - others * UsualBasePrice, team->moneyInPurse / (others + 1));
}

const Attractivity_Data* AuctionBook::getTeamAttractivityData(int teamId, int level) const
{
    const Team* team = getTeamData(teamId);
    return team && level >= 0 && level < static_cast<int>(team->attractivityData.size())
               ? &team->attractivityData[static_cast<std::size_t>(level)]
               : nullptr;
}
