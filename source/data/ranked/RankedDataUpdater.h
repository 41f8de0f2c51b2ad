#pragma once

#include "core/singletons/Manager.h"
#include "data/ranked/RankedPlayerDatum.h"
#include "data/ranked/RankedProgression.h"
#include "data/ranked/RankedUserModel.h"
#include "engine/Listeners.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct DocumentOptions;

// The two sides of a ranked match. Their numbers are used like team ids.
enum class RankedPlayerType { User = 1000, Opponent = 1001 };

// Owns the player's ranked team, and the cards of both sides of a match. Each change is saved immediately and calls onChanged.
// The main menu destroys it, so that the next instance reads the document of the player who is signed in now.
class RankedDataUpdater : public Manager<RankedDataUpdater>
{
    REFLECTED(RankedDataUpdater);

public:
    static constexpr std::size_t MostCards = 40;

    static inline Listeners<> onChanged;

    static const DocumentOptions& GetTeamDocument();  // of its RankedUserModel

    // Every card of the game. Pointers to them stay valid while the game runs.
    const std::vector<RankedPlayerDatum>& GetPlayerList() const { return m_PlayerList; }
    const RankedPlayerDatum*              GetPlayerFromDatabase(int uid) const;

    const RankedLadder& GetLadder() const { return m_Ladder; }

    // Null until the player has created a team.
    const RankedUserModel* GetModel() const { return m_Model ? &*m_Model : nullptr; }
    void                   CreateNewRankedModel(RankedUserModel model);
    // Returns false, and does nothing, if there is no team.
    bool                   Change(const std::function<void(RankedUserModel&)>& change);

    // Returns false, and changes nothing, if the player can't afford it.
    [[nodiscard]] bool UpdateCurrency(int mc, int mp);

    // The owned cards, the oldest first.
    std::vector<const RankedPlayerDatum*> GetInventory() const;
    // If a card is already owned, it gets another copy.
    void                                  AddPlayers(const std::vector<const RankedPlayerDatum*>& cards);
    // Sells the cards with all their copies. The others keep their contracts and copies.
    void                                  DiscardPlayers(const std::vector<int>& uids);
    void                                  DiscardCopies(const std::vector<int>& uids);  // keeps one copy of each
    static std::pair<int, int>            GetDiscardReward(RankedCardType type);        // MC and MP

    // The captain of this kind of team, or the best leader if it has none. Null without cards.
    const RankedPlayerDatum* FindCaptain(RankedTeamType type) const;
    const RankedPlayerDatum* GetOrCreateCaptain(RankedTeamType type);  // the same, and stores him as captain

    // Empty for any number that isn't one of the two sides. In matches of two against two, each player has his own cards, under
    // his user id.
    const std::vector<RankedPlayerDatum>& GetRankedPlayers(RankedPlayerType side, std::string_view userId = {}) const;
    void SetRankedPlayers(RankedPlayerType side, std::vector<RankedPlayerDatum> players, std::string_view userId = {});

protected:
    void OnCreate() override;

private:
    void Load();
    void Store();

    std::vector<RankedPlayerDatum> m_PlayerList;
    RankedLadder                   m_Ladder;
    std::optional<RankedUserModel> m_Model;

    std::map<std::pair<RankedPlayerType, std::string>, std::vector<RankedPlayerDatum>> m_Players;
};
