#include "modes/auction/AuctionBook.h"
#include "engine/Random.h"

using namespace AuctionManager;

namespace
{
constexpr int FewestBowlers        = 7;  // of a squad that can play a league
constexpr int FewestHomeBowlers    = 3;
constexpr int MostOverseasInEleven = 4;
constexpr int StandInsKeepingSkill = 50;  // less than any keeper's

int GetBattingStrength(const PlayerDetails& player)
{
    return player.BattingTechnique + player.BattingTiming + player.BattingAggression;
}

int GetBowlingStrength(const PlayerDetails& player)
{
    return player.BowlingSkill + player.BowlingMovement;
}

bool GetIsHomeBowler(const PlayerInAuction& player)
{
    return !player.GetIsOverseas() && player.GetIsBowler();
}
}

int AuctionBook::getPlayerBaughtCount(int team) const
{
    const Team* data = getTeamData(team);
    return data ? static_cast<int>(data->playersBaught.size()) : 0;
}

int AuctionBook::GetCount(int team, std::span<const Category> categories, bool isOverseasOnly) const
{
    return static_cast<int>(std::ranges::count_if(m_Tables.players, [&](const Player& player) {
        return player.soldTo == team && (!isOverseasOnly || player.GetIsOverseas()) &&
               std::ranges::find(categories, player.category) != categories.end();
    }));
}

bool AuctionBook::isPlayerInujred(int player) const
{
    return std::ranges::any_of(m_Prefs.injuredList, [player](const InjuredPlayer& entry) {
        return entry.playerId == player && entry.InjuredMatches > 0;
    });
}

int AuctionBook::CountFit(int team, Counted isCounted) const
{
    return static_cast<int>(std::ranges::count_if(m_Tables.players, [&](const Player& player) {
        return player.soldTo == team && isCounted(player) && !isPlayerInujred(player.ID);
    }));
}

int AuctionBook::canBowlCount(int team, bool isOverseasOnly) const
{
    return isOverseasOnly ? CountFit(team, [](const Player& player) { return player.GetIsOverseas() && player.GetIsBowler(); })
                          : CountFit(team, [](const Player& player) { return player.GetIsBowler(); });
}

int AuctionBook::canBowlCountIndian(int team) const
{
    return CountFit(team, &GetIsHomeBowler);
}

int AuctionBook::canKeepCount(int team) const
{
    return CountFit(team, [](const Player& player) { return player.KeepingSkill != 0; });
}

int AuctionBook::GetFewestToBuy(int teamId) const
{
    const Team* team = getTeamData(teamId);
    if (!team)
        return MIN_PLAYER_IN_TEAM;
    const int bowlers = std::max({ FewestBowlers - team->canBowl, FewestHomeBowlers - canBowlCountIndian(teamId), 0 });
    return std::max(bowlers + (team->canKeep < 1 ? 1 : 0), MIN_PLAYER_IN_TEAM - getPlayerBaughtCount(teamId));
}

bool AuctionBook::GetCanComplete(int team) const
{
    return GetFewestToBuy(team) <= MAX_PLAYERS_IN_TEAM - getPlayerBaughtCount(team);
}

// A team that can't pay that much pays what it has.
void AuctionBook::AddAtBasePrice(int team, int count, Counted isWanted, Random& random)
{
    std::vector<int> candidates;
    for (const Player& player : m_Tables.players)
        if (player.soldTo == -1 && isWanted(player))
            candidates.push_back(player.ID);
    random.Shuffle(std::span(candidates));
    for (; count > 0 && !candidates.empty(); --count)
    {
        const auto getPrice = [this](int id) { return GetPlayer(id)->basePrice; };
        auto       chosen =
            std::ranges::find_if(candidates, [most = GetMostToSpend(team)](int price) { return price <= most; }, getPrice);
        if (chosen == candidates.end())
            chosen = std::ranges::min_element(candidates, {}, getPrice);
        setPlayerSold(*chosen, team, std::clamp(getWalletBalance(team), 0, getPrice(*chosen)), SaleType::NORMAL);
        candidates.erase(chosen);
    }
}

// Up to the same numbers that the user's squad needs: a team with three bowlers couldn't bowl its overs in the league.
void AuctionBook::finaliseSquads(Random& random)
{
    for (const int team : m_Teams)
    {
        const Team* data = getTeamData(team);
        if (!data)
            continue;
        if (data->canKeep < 1)
            AddAtBasePrice(team, 1, [](const Player& player) { return player.KeepingSkill != 0; }, random);
        AddAtBasePrice(team, FewestHomeBowlers - canBowlCountIndian(team), &GetIsHomeBowler, random);
        AddAtBasePrice(team, FewestBowlers - data->canBowl, [](const Player& player) { return player.GetIsBowler(); }, random);
        AddAtBasePrice(
            team, MIN_PLAYER_IN_TEAM - getPlayerBaughtCount(team), [](const Player& player) { return !player.GetIsOverseas(); },
            random);
    }
}

std::vector<int> AuctionBook::GetFitSquad(int team) const
{
    std::vector<int> ids;
    for (const Player& player : m_Tables.players)
        if (player.soldTo == team && !isPlayerInujred(player.ID))
            ids.push_back(player.ID);
    return ids;
}

// Of equals, the first in the table. The others may have bought all keepers: then the best fielder who doesn't bowl stands in.
const AuctionBook::Player* AuctionBook::FindBestKeeper(int team) const
{
    const std::vector<int> squad = GetFitSquad(team);
    const auto             best  = std::ranges::max_element(squad, {}, [this](int id) {
        const Player& player = *GetPlayer(id);
        return std::tuple(player.KeepingSkill, player.KeepingSkill == 0 && !player.GetIsBowler() ? player.FieldingRating : 0);
    });
    return best == squad.end() ? nullptr : GetPlayer(*best);
}

// A keeper, then alternately the best remaining batsman and bowler, with at most four players from overseas.
std::vector<int> AuctionBook::GenerateProbableEleven(int team) const
{
    std::vector<const Player*> batsmen;
    for (const int id : GetFitSquad(team))
        batsmen.push_back(GetPlayer(id));
    std::vector<const Player*> bowlers = batsmen;
    std::ranges::stable_sort(batsmen, std::greater(), [](const Player* player) { return GetBattingStrength(*player); });
    std::ranges::stable_sort(bowlers, std::greater(), [](const Player* player) { return GetBowlingStrength(*player); });

    std::vector<const Player*> eleven;
    int                        overseas = 0;
    const auto                 pick     = [&](const Player* player) {
        eleven.push_back(player);
        overseas += player->GetIsOverseas() ? 1 : 0;
        std::erase(batsmen, player);
        std::erase(bowlers, player);
    };
    const auto pickBest = [&](const std::vector<const Player*>& players) {
        if (players.empty())
            return;
        const auto best = std::ranges::find_if(
            players, [&](const Player* player) { return overseas != MostOverseasInEleven || !player->GetIsOverseas(); });
        pick(best == players.end() ? players.back() : *best);
    };

    if (const Player* keeper = FindBestKeeper(team))
        pick(keeper);
    for (int i = 0; i < 5; ++i)
    {
        pickBest(batsmen);
        pickBest(bowlers);
    }

    std::ranges::stable_sort(eleven, {}, &Player::battingOrder);
    std::vector<int> ids;
    std::ranges::transform(eleven, std::back_inserter(ids), &Player::ID);
    return ids;
}

void AuctionBook::createAllProbableElevens()
{
    for (const int team : m_Teams)
        if (Team* data = FindTeam(team))
            data->probableEleven = GenerateProbableEleven(team);
}

std::vector<PlayerDetails> AuctionBook::getSquadFromAuction(int team) const
{
    std::vector<int>       order = GenerateProbableEleven(team);
    const std::vector<int> squad = GetFitSquad(team);
    if (const Team* data = getTeamData(team))
        for (const PlayerSoldData& sale : data->playersBaught)
            if (std::ranges::find(squad, sale.playerID) != squad.end() &&
                std::ranges::find(order, sale.playerID) == order.end())
                order.push_back(sale.playerID);

    std::vector<const Player*> keepers;
    for (const int id : order)
        if (const Player* player = GetPlayer(id); player->KeepingSkill > 0)
            keepers.push_back(player);
    std::ranges::stable_sort(keepers, std::greater(), &Player::KeepingSkill);
    if (keepers.empty())
        keepers.push_back(FindBestKeeper(team));

    std::vector<PlayerDetails> players;
    for (const int id : order)
    {
        const Player*  player  = GetPlayer(id);
        PlayerDetails& details = players.emplace_back(*player);
        const int      place   = static_cast<int>(players.size());
        const auto     keeper  = std::ranges::find(keepers, player);

        details.PlayerCategory  = static_cast<Defines::PlayerCategory>(std::min(static_cast<int>(player->category) + 1, 4));
        details.BattingPosition = details.TestBattingPosition = details.ODIBattingPosition = details.T20BattingPosition = place;
        details.WicketkeeperPriority = keeper == keepers.end() ? 0 : static_cast<int>(keeper - keepers.begin()) + 1;
        if (details.WicketkeeperPriority > 0)
            details.KeepingSkill = std::max(details.KeepingSkill, StandInsKeepingSkill);
    }
    return players;
}

std::optional<InjuredPlayer> AuctionBook::PassMatches(int played, std::span<const int> lastEleven, Random& random)
{
    constexpr float InjuryPart = 0.3f;  // of the matches

    std::optional<InjuredPlayer> hurt;
    for (; m_Prefs.matchesPassed < played; ++m_Prefs.matchesPassed)
    {
        hurt = random.Part() < InjuryPart ? InjurePlayerRandomly(m_UserTeam, lastEleven, random) : std::nullopt;
        deductInjuredMatches(hurt ? hurt->playerId : -1);
    }
    createAllProbableElevens();  // others play for the injured
    return hurt;
}

// None if the squad has nobody to spare.
std::optional<InjuredPlayer> AuctionBook::InjurePlayerRandomly(int team, std::span<const int> lastEleven, Random& random)
{
    constexpr int FewestToSpareFrom = 7, FewestHomePlayers = 8, MostInjured = 3, MostMatches = 5, Reasons = 4;

    std::vector<int> candidates(lastEleven.begin(), lastEleven.end());
    std::erase_if(candidates, [this](int id) { return isPlayerInujred(id); });
    if (candidates.empty())
        return {};
    const Player* player = GetPlayer(candidates[static_cast<std::size_t>(random.Int(0, static_cast<int>(candidates.size())))]);
    if (!player)
        return {};

    const bool isNeeded = (player->KeepingSkill != 0 && canKeepCount(team) <= 1) ||
                          (player->GetIsBowler() && canBowlCount(team, false) < FewestToSpareFrom) ||
                          (GetIsHomeBowler(*player) && canBowlCountIndian(team) <= FewestHomeBowlers) ||
                          (!player->GetIsOverseas() &&
                           CountFit(team, [](const Player& other) { return !other.GetIsOverseas(); }) < FewestHomePlayers);
    if (isNeeded || static_cast<int>(m_Prefs.injuredList.size()) > MostInjured)
        return {};

    const int           unfitness = (100 - player->fitness) / 10;
    const InjuredPlayer hurt{ .playerId       = player->ID,
                              .InjuredMatches = std::min(unfitness + 1, MostMatches),
                              .reason         = random.Int(0, Reasons) };
    // A player who is hurt again in his first match after an injury is out for the longest time.
    const auto          old = std::ranges::find(m_Prefs.injuredList, player->ID, &InjuredPlayer::playerId);
    if (old == m_Prefs.injuredList.end())
        return *m_Prefs.injuredList.insert(m_Prefs.injuredList.begin(), hurt);
    *old                = hurt;
    old->InjuredMatches = std::max(unfitness + 1, MostMatches);
    return *old;
}

void AuctionBook::deductInjuredMatches(int newcomer)
{
    std::erase_if(m_Prefs.injuredList, [](const InjuredPlayer& entry) { return entry.InjuredMatches <= 0; });
    for (InjuredPlayer& entry : m_Prefs.injuredList)
        entry.InjuredMatches -= entry.playerId == newcomer ? 0 : 1;
}
