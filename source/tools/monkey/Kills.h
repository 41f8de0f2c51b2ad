#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

struct KillReport
{
    std::vector<std::string> kills;  // where the game was killed, and after how much play
    std::vector<std::string> problems;
};

// Plays all modes with one player. In each, the game is killed at a random moment, and the next start checks that everything he
// had seen is still there.
KillReport KillInEveryMode(std::uint64_t seed, const std::filesystem::path& resources);
