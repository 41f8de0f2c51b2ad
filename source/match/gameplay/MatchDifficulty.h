#pragma once

#include <span>
#include <string>

struct MatchSettings;

// What the screens call the difficulty: one step above its name in the settings, or "CUSTOM".
std::string GetDifficultyLabel(const MatchSettings& settings);
int         GetDifficultyStars(const MatchSettings& settings);  // 1 to 5; 0 for an unknown difficulty

// A legend's chase adapts to the player. Each returns whether the settings changed, which they can't beyond EASY and HARD.

// One step easier after every `revivesPerStep` revives; -1: after each.
bool EaseAfterRevive(MatchSettings& settings, int revivesDone, int revivesPerStep);

// One step harder whenever the chase passes another of the `thresholds`, in percent. `slot` remembers how many it has passed.
bool HardenWithProgress(MatchSettings& settings, int& slot, int runsNeeded, int target, std::span<const int> thresholds);
