#pragma once

#include "server/services/Call.h"

// Players of one rank (a tier, in the database) share a bucket. At the end of a league, the best of each bucket rise, and the
// last ones fall.
namespace Leagues
{
inline constexpr std::array RankNames{ "Gully",     "Beginner3", "Beginner2", "Beginner1", "Amateur3",  "Amateur2",
                                       "Amateur1",  "Veteran3",  "Veteran2",  "Veteran1",  "Advanced3", "Advanced2",
                                       "Advanced1", "Pro3",      "Pro2",      "Pro1" };

std::int64_t GetNumber(const Config::League& league, std::int64_t now);
Json         Describe(const Config::League& league, std::int64_t now);  // the current league, in the game's format

// Call it within a transaction. Returns the tier's first bucket with free places, or a new one. Buckets count from 1.
std::int64_t FindBucket(Database& database, const Config::League& league, std::int64_t number, std::int64_t tier);

// Ranks the buckets of all leagues that have ended, and sends the rewards by mail. Any node may call it, because each bucket is
// settled only once.
void SettleEnded(Database& database, const Config::League& league, std::int64_t now);
// Only the buckets of this player, who waits for his result: all of them can take a minute.
void SettleEnded(Database& database, const Config::League& league, std::int64_t now, const std::string& account);
}
