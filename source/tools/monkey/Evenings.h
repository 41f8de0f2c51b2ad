#pragma once

#include <filesystem>

// In one run of the game, visits all modes `count` times, and each time plays a match to its end with all scenes and replays.
// Prints the used memory after each. False, with the reason on standard error, if the last one needs more than the second.
[[nodiscard]] bool PlayEvenings(int count, const std::filesystem::path& resources);
