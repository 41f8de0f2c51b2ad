#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

enum class GameDifficulty;
enum class MatchResult;
struct RewardMultipliers;
struct SingleMatchRewardData;

// What a match against the computer has earned. Days count for nothing: a Test match has no overs (0).
std::vector<ItemAttributes> GetRewardsForSingleMatch(const SingleMatchRewardData& table, MatchResult result, int overs,
                                                     GameDifficulty difficulty, MatchResult tournament);

// By how much more a match of so many overs earns. 0: a Test.
float GetLengthFactor(const RewardMultipliers& table, int overs);

// A player who earns the same currency twice sees it once.
void AddReward(std::vector<ItemAttributes>& rewards, const ItemAttributes& item);
