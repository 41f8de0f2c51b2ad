#pragma once

#include "core/defines/KitBagItems.h"
#include "core/defines/MatchDefines.h"
#include "protocol/Value.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The running online match, saved on this device, so that a restarted game can return to it.
struct MLUserData
{
    std::string        roomID;
    Defines::MatchType matchType = Defines::MatchType::MULTIPLAYER;  // for which was searched
    std::int64_t       createdAt = 0;                                // ticks of the clock's date
    std::string        serverAddress;
    std::string        account;  // whose match it is
    std::string        match;    // the server's name for it; none while the players still choose their teams

    // The teams and the terms, as the devices have exchanged them
    std::string userDataModel;
    std::string opponentDataModel;
    std::string matchSettings;
    bool        isMaster = false;

    std::vector<MultiplayerBuffItemID> buffs;  // paid for when the match began, and not used yet
    bool                               hasPaidBuffs = false;

    bool isInSetUp = false;  // the players still choose their teams
    bool opensRoom = false;  // for a friend: this player pays
    int  restarts  = 0;      // of the game, before the match began
    int  lostLines = 0;      // during play, also because the game was closed

    static std::string                   Write(const Protocol::Table& data);
    [[nodiscard]] static Protocol::Table Read(const std::string& data);  // empty if it is damaged
};

void                                    SaveSession(const MLUserData& session);
// None if there is no match, if it is another player's, or if it is so old that nobody is waiting
[[nodiscard]] std::optional<MLUserData> LoadSession();
void                                    DeleteSession();
