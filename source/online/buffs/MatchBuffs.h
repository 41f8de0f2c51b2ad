#pragma once

#include "core/defines/KitBagItems.h"
#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <vector>

struct RoomEvent;

// What the players take into an online match. Each tells the other what he carries, and later what he uses.
class MatchBuffs : public Manager<MatchBuffs>
{
    REFLECTED(MatchBuffs);

public:
    using List = std::vector<MultiplayerBuffItemID>;

    const List& GetEquipped() const { return m_Equipped; }
    void        SetEquipped(List buffs) { m_Equipped = std::move(buffs); }
    const List& GetOpponents() const { return m_Opponents; }

    void Announce() const;          // to the opponent, before the match
    void ConsumeMultiplayerBuff();  // when it begins, whether they will be bowled or not

    void Use(MultiplayerBuffItemID buff) const;

    Listeners<>                      onOpponentsKnown;
    Listeners<MultiplayerBuffItemID> onUsedByOpponent;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnEvent(const RoomEvent& event);

    List m_Equipped, m_Opponents;
};
