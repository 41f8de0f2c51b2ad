#pragma once

#include <filesystem>

// In one run of the game, so many times: every mode is visited, and a match is played to its end with all its scenes and replays.
// Prints the memory after each. False, with the reason on standard error, if the last one ends above what the second one needed.
[[nodiscard]] bool PlayEvenings(int count, const std::filesystem::path& resources);
