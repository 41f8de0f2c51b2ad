#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

struct KillReport
{
    std::vector<std::string> kills;  // where, and after how much play
    std::vector<std::string> problems;
};

// One player goes through all modes. In each the game is killed at a random moment, and the next start looks whether all is still there
// that he has seen.
KillReport KillInEveryMode(std::uint64_t seed, const std::filesystem::path& resources);
