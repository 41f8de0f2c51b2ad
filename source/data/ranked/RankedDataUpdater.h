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

// Both sides of a ranked match. Their numbers stand where other matches have teams' ids.
enum class RankedPlayerType { User = 1000, Opponent = 1001 };

// The one owner of the player's ranked team, and of the cards with which both sides play. Each change is saved at once, and screens
// hear of it. The main menu ends it, and the next one reads the document again: another player may have signed in.
class RankedDataUpdater : public Manager<RankedDataUpdater>
{
    REFLECTED(RankedDataUpdater);

public:
    static constexpr std::size_t MostCards = 40;

    static inline Listeners<> onChanged;

    // Every card that there is. Their addresses stay for the whole run.
    const std::vector<RankedPlayerDatum>& GetPlayerList() const { return m_PlayerList; }
    const RankedPlayerDatum*              GetPlayerFromDatabase(int uid) const;

    const RankedLadder& GetLadder() const { return m_Ladder; }

    // None before the player has made a team.
    const RankedUserModel* GetModel() const { return m_Model ? &*m_Model : nullptr; }
    void                   CreateNewRankedModel(RankedUserModel model);
    // False, and nothing happens, without a team.
    bool                   Change(const std::function<void(RankedUserModel&)>& change);

    // False, and nothing changes, if a balance would fall below 0.
    [[nodiscard]] bool UpdateCurrency(int mc, int mp);

    // The owned cards, in the order in which they came.
    std::vector<const RankedPlayerDatum*> GetInventory() const;
    // One that is owned already gets another copy.
    void                                  AddPlayers(const std::vector<const RankedPlayerDatum*>& cards);
    // With all their copies, for money.
    void                                  DiscardPlayers(const std::vector<int>& uids);
    void                                  DiscardCopies(const std::vector<int>& uids);  // one of each stays
    static std::pair<int, int>            GetDiscardReward(RankedCardType type);        // MC and MP

    // Of that kind of team; who leads best, if it has none. None without cards.
    const RankedPlayerDatum* FindCaptain(RankedTeamType type) const;
    const RankedPlayerDatum* GetOrCreateCaptain(RankedTeamType type);  // the same, and he stays it

    // Empty for anything but one of the two sides. Where two play against two, each has cards of his own, under his id.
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
