#pragma once

#include "server/rooms/Referee.h"
#include "server/services/Config.h"
#include "server/store/Database.h"

struct RoomMatch
{
    enum class Stage { None, Gathering, Counting, Judged };

    Stage        stage = Stage::None;
    std::string  id;
    std::int32_t type = 0;
    Entrants     entrants;
};

// The stored matches and their verdicts.
namespace MatchBook
{
inline constexpr int         HighestTier = 15;
inline constexpr const char* IsWinSql    = "counted = 1 AND verdict IN (0, 2, 6)";
inline constexpr const char* IsPlayedSql = "counted = 1 AND verdict BETWEEN 0 AND 7";

// Stores the match as far as it has come; it may be called again. The first verdict is final: it comes back in `match`. One that was too
// short, or comes after too many wins of a day, counts for no board and no reward: two who only forge wins would top them all.
void      Write(Database& database, const std::string& room, RoomMatch& match, const Config::Limits& limits, std::int64_t now);
RoomMatch Read(Database& database, const std::string& id);
// For a room that is gone: no result if its match counted, else void.
void      Abandon(Database& database, const std::string& room, std::int64_t now);

// None before the verdict.
Config::Prize GetPrize(const RoomMatch& match, const Entrant& entrant, const Config& config);

// Within a transaction. Marks the account's verdicts as spent on a board, and answers by how much they let it rise.
enum class Board { Trophies, League };
std::int64_t SpendVerdicts(Database& database, const std::string& account, Board board, const Config::Allowance& allowance);

// Two-against-two matches of a tier, for which no reward was collected yet.
std::int64_t       CountTeamMatches(Database& database, const std::string& account, std::int64_t tier);
[[nodiscard]] bool CollectTeamMatches(Database& database, const std::string& account, std::int64_t tier, std::int64_t count);
}
