#pragma once

#include <span>
#include <string>
#include <string_view>

struct MatchSettings;

// The difficulties that the tables of the match know by name. Players choose one from Easy to Hard.
enum class PlayLevel { VeryEasy, Easy, Medium, Hard, Expert };
PlayLevel ToPlayLevel(std::string_view difficulty);  // Medium for any other name

// The difficulty that the player chose: its name, which is the one in the match settings, or "CUSTOM"; and one star for EASY to
// three for HARD.
std::string GetDifficultyLabel(const MatchSettings& settings);
int         GetDifficultyStars(const MatchSettings& settings);

// The difficulty while the user bats, or bowls: a custom one has a value for each.
const std::string& GetDifficultyInPlay(const MatchSettings& settings, bool isUserBatting);

// The legend's chases adapt to the player. These functions return whether the settings changed; they stay between EASY and
// HARD.

// One step easier after every `revivesPerStep` revives; -1: after each.
bool EaseAfterRevive(MatchSettings& settings, int revivesDone, int revivesPerStep);

// One step harder whenever the chase passes another of the `thresholds`, in percent. `slot` remembers how many it has passed.
bool HardenWithProgress(MatchSettings& settings, int& slot, int runsNeeded, int target, std::span<const int> thresholds);
