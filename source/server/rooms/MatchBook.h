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
inline constexpr int          HighestTier    = 15;
inline constexpr std::int64_t SecondsOfMarks = 600;  // after the player's last match that was called off
inline constexpr const char*  IsWinSql       = "counted = 1 AND verdict IN (0, 2, 6)";
inline constexpr const char*  IsNoWinSql     = "counted = 1 AND verdict IN (1, 3, 4, 5, 7)";
inline constexpr const char*  IsPlayedSql    = "counted = 1 AND verdict BETWEEN 0 AND 7";

// Stores the current state of the match; can be called repeatedly. The first verdict is final, and is returned in `match`. Very
// short matches, and too many wins per day, don't count for leaderboards and rewards: otherwise two players could forge wins
// and reach the top.
void      Write(Database& database, const std::string& room, RoomMatch& match, const Config::Limits& limits, std::int64_t now);
RoomMatch Read(Database& database, const std::string& id);
// Call it for a room that no longer exists: its match ends without a result if it counted, otherwise it is void.
void      Abandon(Database& database, const std::string& room, std::int64_t now);
// Searches read these marks: see Directory::GetMayMeet. None at all tell that the player has met somebody with marks.
void      AddMarks(Database& database, const std::string& account, int marks, std::int64_t now);
// Keeps what a player hasn't collected yet. Call it within a transaction.
void      Remove(Database& database, const std::string& id);

// Accounts are free, so what players of the first matches say about others has no effect.
bool GetIsNewcomer(Database& database, const std::string& account);

// Empty before there is a verdict.
Config::Prize GetPrize(const RoomMatch& match, const Entrant& entrant, const Config& config);

// Call it within a transaction. Marks the account's verdicts as spent for this board, and returns by how much its score may
// rise: by those of matches that ended since `from`.
enum class Board { Trophies, League };
std::int64_t SpendVerdicts(Database& database, const std::string& account, Board board, const Config::Allowance& allowance,
                           std::int64_t from);

// Two-against-two matches of this tier without a collected reward.
std::int64_t       CountTeamMatches(Database& database, const std::string& account, std::int64_t tier);
[[nodiscard]] bool CollectTeamMatches(Database& database, const std::string& account, std::int64_t tier, std::int64_t count);
}
