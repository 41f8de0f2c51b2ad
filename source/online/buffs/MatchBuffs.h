#pragma once

#include "core/defines/KitBagItems.h"
#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <vector>

enum class RankedTeamType;
struct RoomEvent;

// The buffs that the players take into an online match. Each device tells the other which ones its player has, and later which
// one he uses.
class MatchBuffs : public Manager<MatchBuffs>
{
    REFLECTED(MatchBuffs);

public:
    using List = std::vector<MultiplayerBuffItemID>;

    const List& GetEquipped() const { return m_Equipped; }
    void        SetEquipped(List buffs) { m_Equipped = std::move(buffs); }
    const List& GetOpponents() const { return m_Opponents; }

    void Announce() const;  // tells the opponent, before the match
    // When the match begins, even if they are never used. A player who returns to his match gets those that are left.
    void ConsumeMultiplayerBuff();
    void SaveLeft(List buffs) const;

    void Use(MultiplayerBuffItemID buff) const;  // tells the opponent

    RankedTeamType team{};  // that plays on the tours

    Listeners<>                      onOpponentsKnown;
    Listeners<MultiplayerBuffItemID> onUsedByOpponent;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Consume();
    void OnEvent(const RoomEvent& event);

    List m_Equipped, m_Opponents;
};
