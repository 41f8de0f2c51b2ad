#pragma once

#include "server/services/Call.h"

// Players of one rank (a tier, in the tables) share a bucket. When the league ends, the top of each bucket goes up, and the bottom down.
namespace Leagues
{
inline constexpr std::array RankNames{ "Gully",     "Beginner3", "Beginner2", "Beginner1", "Amateur3",  "Amateur2",
                                       "Amateur1",  "Veteran3",  "Veteran2",  "Veteran1",  "Advanced3", "Advanced2",
                                       "Advanced1", "Pro3",      "Pro2",      "Pro1" };

std::int64_t GetNumber(const Config::League& league, std::int64_t now);
Json         Describe(const Config::League& league, std::int64_t now);  // the running one, as the game reads it

// Within a transaction: the first bucket of the tier that has room, or a new one. They count from 1.
std::int64_t FindBucket(Database& database, const Config::League& league, std::int64_t number, std::int64_t tier);

// Ranks each bucket of the leagues that have ended, and mails its rewards. Any node may call it: a bucket is settled once.
void SettleEnded(Database& database, const Config::League& league, std::int64_t now);
}
