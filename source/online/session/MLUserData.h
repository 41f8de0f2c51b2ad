#pragma once

#include "core/defines/MatchDefines.h"
#include "protocol/Value.h"

#include <cstdint>
#include <optional>
#include <string>

// The running online match, saved on this device, so that a restarted game can return to it.
struct MLUserData
{
    std::string        roomID;
    Defines::MatchType matchType = Defines::MatchType::MULTIPLAYER;  // for which was searched
    std::int64_t       createdAt = 0;                                // ticks of the clock's date
    std::string        serverAddress;

    // The teams and the terms, as the devices have exchanged them
    std::string userDataModel;
    std::string opponentDataModel;
    std::string matchSettings;
    bool        isMaster = false;

    bool isInSetUp = false;  // the players still choose their teams
    bool opensRoom = false;  // for a friend: this player pays

    static std::string                   Write(const Protocol::Table& data);
    [[nodiscard]] static Protocol::Table Read(const std::string& data);  // empty if it is damaged
};

void                                    SaveSession(const MLUserData& session);
[[nodiscard]] std::optional<MLUserData> LoadSession();  // none if there is no match, or if it is so old that nobody is waiting
void                                    DeleteSession();
