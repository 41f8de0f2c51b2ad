#pragma once

#include "server/services/Call.h"

// Two players are friends when both have asked for it.
namespace Friends
{
void Ask(Database& database, const std::string& account, const std::string& asked);
bool GetAreFriends(Database& database, const std::string& first, const std::string& second);
}

// True if so many players have reported him that he is banned for some days, and for an account that is blocked or gone.
bool GetIsBannedFromMatches(Database& database, const std::string& account, std::int64_t now);

namespace Inbox
{
// Explains which reward the game couldn't give. Empty if all are valid.
std::string FindMistake(const Json& rewards);
// Does nothing if the inbox already has a message with this id. The player can claim the rewards.
void        Post(Database& database, const std::string& account, const std::string& id, const std::string& heading,
                 const std::string& text, const Json& rewards = Json::array());
}
