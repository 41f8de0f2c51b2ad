#pragma once

#include "core/defines/MatchDefines.h"
#include "protocol/Value.h"

#include <cstdint>
#include <optional>
#include <string>

// The online match under way. It stays on this device, so that a game that was killed finds its way back.
struct MLUserData
{
    std::string        roomID;
    Defines::MatchType matchType = Defines::MatchType::MULTIPLAYER;  // one kind, as it was looked for
    std::int64_t       createdAt = 0;                                // ticks of the clock's date

    // The teams and the terms, as the devices had exchanged them
    std::string userDataModel;
    std::string opponentDataModel;
    std::string matchSettings;
    bool        isMaster = false;

    bool isInSetUp = false;  // the players still choose their teams
    bool opensRoom = false;  // for a friend: he pays

    static std::string                   Write(const Protocol::Table& data);
    [[nodiscard]] static Protocol::Table Read(const std::string& data);  // empty if it is damaged
};

void                                    SaveSession(const MLUserData& session);
[[nodiscard]] std::optional<MLUserData> LoadSession();  // none, or too old: nobody waits any more
void                                    DeleteSession();
