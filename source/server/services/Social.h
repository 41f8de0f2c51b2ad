#pragma once

#include "server/services/Call.h"

// Two players are friends when each has asked the other.
namespace Friends
{
void Ask(Database& database, const std::string& account, const std::string& asked);
bool GetAreFriends(Database& database, const std::string& first, const std::string& second);
}

// Other players have reported him so often that he may not play for some days.
bool GetIsBannedFromMatches(Database& database, const std::string& account, std::int64_t now);

namespace Inbox
{
// What the game couldn't give, in words. None if all is well.
std::string FindMistake(const Json& rewards);
// A message with an id that the account's inbox holds already is dropped. With rewards it can be claimed.
void        Post(Database& database, const std::string& account, const std::string& id, const std::string& heading,
                 const std::string& text, const Json& rewards = Json::array());
}
