#pragma once

#include "modes/auction/AuctionTables.h"

#include <map>
#include <span>
#include <string>

class Random;

namespace AuctionManager
{
enum class CannotBidReason { kNone = 0, NoMoney = 1, Overseas = 2, SquadFull = 3 };
enum class AiRetentionType { LAST_SEASON = 0, RANDOM = 1, START_FRESH = 2 };

int GetBidStep(int bid);  // to the next bid; the most wanted players have a step of their own
}

// The rules and the state of an auction: pools, bids, sales, purses, squads. It has no scene, clock or file; AuctionFloor
// decides who bids, and calls it. Its source is split by subject.
class AuctionBook
{
public:
    using Player   = AuctionManager::PlayerInAuction;
    using Team     = AuctionManager::Auction_TeamData;
    using Category = AuctionManager::Player_Category;
    using SaleType = AuctionManager::SOLD_TYPE;

    // Continues a saved auction, or begins a new one.
    AuctionBook(AuctionTables tables, std::vector<int> teams, int userTeam, std::optional<AuctionPrefs> saved = {});

    const AuctionPrefs&        GetPrefs() const { return m_Prefs; }
    const std::vector<int>&    GetTeams() const { return m_Teams; }
    int                        GetUserTeam() const { return m_UserTeam; }
    const std::vector<Player>& GetPlayers() const { return m_Tables.players; }

    void setAuctionState(AuctionManager::Auction_State state) { m_Prefs.gameState = state; }
    void SetIsAutoBuy(bool isAutoBuy) { m_Prefs.isAutoBuy = isAutoBuy; }

    // Null for an id that isn't in the table.
    const Player* GetPlayer(int id) const;
    const Team*   getTeamData(int team) const;
    int           getWalletBalance(int team) const;
    void          incrementWalletBalanceOfUser(int amount);
    int           GetAddedMoney() const;  // by the user, since the auction began

    // Pools
    std::string      getPoolName() const;
    std::vector<int> GetPoolPlayers() const;  // including those who have already been under the hammer
    std::vector<int> getPlayersUnsoldInCurrentPool() const;
    bool             GetIsLastSet() const;  // of a round: of the regular pools, or of the unsold players
    void             changePool();
    void             setUnsoldPool();  // the unsold players get another chance

    // The player under the hammer
    void setPlayerInAuction(int player);
    int  GetCurrentBid() const { return m_CurrentBidAmount; }
    int  GetNextBid() const { return m_BidAmount; }
    int  GetBidder() const { return m_CurrentTeam; }  // -1: no bid yet
    void setBid(int team);
    void setPlayerSold(int player, int team, int amount, SaleType type);
    void setPlayerAsUnsold(int player);

    AuctionManager::CannotBidReason          canUserBid(int player, int amount) const;
    bool                                     canAiPlyerBid(int player, int team, bool isAutoBuy) const;
    int                                      GetMostToSpend(int team) const;  // on one player, if the squad is to be filled too
    const AuctionManager::Attractivity_Data* getTeamAttractivityData(int team, int level) const;

    // Last season's players: teams keep some before the auction, or win them back in it by matching the winning bid
    std::vector<int> getPlayerCanRetain(int team) const;
    std::vector<int> getActualRetaindPlayers(int team) const;
    std::vector<int> getRetainedPlayers(int team) const;
    std::vector<int> GetRetentionPrices(std::span<const int> players) const;
    void             retainPlayers(std::span<const int> players, int team);
    void             retainPlayersForAiBasedOnLastSeason();
    void             retainRandomPlayersForAI(Random& random);
    int              getTeamIdCanRetain(int player) const;  // -1: no team
    std::vector<int> teamWaitingForPlayers(int team) const;
    bool             shouldAiBuyPlayerForSkip(int player, int team) const;
    bool             shouidAiRetainPlayer(int team, int player, Random& random) const;

    // Squads
    int  getPlayerBaughtCount(int team) const;
    int  GetCount(int team, std::span<const Category> categories, bool isOverseasOnly) const;
    int  canBowlCount(int team, bool isOverseasOnly) const;
    int  canBowlCountIndian(int team) const;
    int  canKeepCount(int team) const;
    int  GetFewestToBuy(int team) const;  // before its squad can play a league
    bool hasTeamMetMinimumRequirements(int team) const { return GetFewestToBuy(team) <= 0; }
    bool GetCanComplete(int team) const;  // there are enough places left for them
    bool isSquadFull(int team) const { return getPlayerBaughtCount(team) >= AuctionManager::MAX_PLAYERS_IN_TEAM; }
    void finaliseSquads(Random& random);  // gives every team the keeper and the bowlers that it still needs
    void createAllProbableElevens();

    // For the matches of the league
    std::vector<PlayerDetails> getSquadFromAuction(int team) const;  // the eleven come first
    bool                       isPlayerInujred(int player) const;

    // Call it when the user has played so many matches of the league. In each match one player of the last eleven may be hurt,
    // and injured players are one match closer to their return. Returns who was hurt in the last match.
    std::optional<AuctionManager::InjuredPlayer> PassMatches(int played, std::span<const int> lastEleven, Random& random);

private:
    using Counted = bool (*)(const Player& player);

    Player*                                    FindPlayer(int id);
    Team*                                      FindTeam(int team);
    const AuctionManager::RetentionAndRTMData* FindLastSeason(int team) const;

    void DropLeftPlayers();
    void CountPlayer(Team& team, const Player& player);
    void ReplaySales();
    void SpendFromPlan(Team& team, const Player& player, int amount, SaleType type);
    void MovePlansOfLevel(int level);
    int  CountKept(int team, Counted isCounted) const;
    int  CountFit(int team, Counted isCounted) const;
    void AddAtBasePrice(int team, int count, Counted isWanted, Random& random);

    std::optional<AuctionManager::InjuredPlayer> InjurePlayerRandomly(int team, std::span<const int> lastEleven,
                                                                      Random& random);
    void                                         deductInjuredMatches(int newcomer);  // the one who was hurt in this match

    std::vector<int> GetFitSquad(int team) const;
    const Player*    FindBestKeeper(int team) const;
    std::vector<int> GenerateProbableEleven(int team) const;

    AuctionTables      m_Tables;
    std::map<int, int> m_Places;  // of the players in the table, by id
    std::vector<int>   m_Teams;
    int                m_UserTeam = -1;
    AuctionPrefs       m_Prefs;

    // Not saved: if the bidding for a player is interrupted, it begins again.
    int m_PlayerInBid      = -1;
    int m_CurrentBidAmount = -1;
    int m_BidAmount        = -1;
    int m_CurrentTeam      = -1;
};
