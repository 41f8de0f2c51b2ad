#pragma once

#include "tools/matches/ScriptedPerson.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class Engine;
class Random;
struct Settlement;

struct MatchOrder
{
    int           overs      = 2;  // for a Test: per day
    bool          isTest     = false;
    std::string   difficulty = "MEDIUM";
    std::uint64_t seed       = 1;  // also decides the teams, and who bats first

    bool checksReplays = false;  // replays every ball from its record, and checks that it ends as it did live

    std::optional<ScriptedPerson> person;  // plays the user's side instead of the computer
};

enum class Extra { None, Wide, NoBall, Bye };
enum class WayOut { None, Caught, Bowled, LegBefore, RunOut, Stumped };

struct DeliveryRow
{
    int    innings = 0;
    int    over    = 0;
    int    batsman = 0;  // by id
    bool   isSpin  = false;
    int    bat     = 0;
    int    total   = 0;
    Extra  extra   = Extra::None;
    WayOut out     = WayOut::None;

    bool isUsersInnings = false;

    std::string stroke;       // "Loft PERFECT", or "Edge"; empty if the ball missed the bat
    int         degrees = 0;  // direction after the hit: 0 past the keeper, 90 to the leg side
};

struct MatchReport
{
    std::vector<DeliveryRow> deliveries;
    std::string              result;
    std::vector<std::string> problems;  // logged errors, including those of the watchdog, and hangs
    double                   gameSeconds = 0;
    bool                     hasUserWon  = false;
};

std::pair<int, int> DrawTeams(Random& random);  // two teams that can play in all formats
std::string         DescribeResult(const Settlement& settlement);

// Loads the match scene, in which the computer plays both sides, and runs until it has opened.
void OpenUnattendedMatch(Engine& engine, const MatchOrder& order);

// Plays a whole match with real actors, in a separate engine that draws nothing.
MatchReport PlayUnattendedMatch(const MatchOrder& order, const std::filesystem::path& resources);
