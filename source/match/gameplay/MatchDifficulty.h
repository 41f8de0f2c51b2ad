#pragma once

#include <span>
#include <string>

struct MatchSettings;

// As the player chose it: its name, or "CUSTOM", and one star for EASY to three for HARD.
std::string GetDifficultyLabel(const MatchSettings& settings);
int         GetDifficultyStars(const MatchSettings& settings);

// The name that holds while the user bats, or bowls: a custom difficulty has one for each.
const std::string& GetDifficultyInPlay(const MatchSettings& settings, bool isUserBatting);

// A legend's chase adapts to the player. Each returns whether the settings changed, which they can't beyond EASY and HARD.

// One step easier after every `revivesPerStep` revives; -1: after each.
bool EaseAfterRevive(MatchSettings& settings, int revivesDone, int revivesPerStep);

// One step harder whenever the chase passes another of the `thresholds`, in percent. `slot` remembers how many it has passed.
bool HardenWithProgress(MatchSettings& settings, int& slot, int runsNeeded, int target, std::span<const int> thresholds);
