#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

enum class GameDifficulty;
enum class MatchResult;
struct RewardMultipliers;
struct SingleMatchRewardData;

// The rewards of a match against the computer. A Test match has 0 overs, and the number of its days doesn't matter.
std::vector<ItemAttributes> GetRewardsForSingleMatch(const SingleMatchRewardData& table, MatchResult result, int overs,
                                                     GameDifficulty difficulty, MatchResult tournament);

// The factor on the rewards for a match of this length. 0: a Test.
float GetLengthFactor(const RewardMultipliers& table, int overs);

// Adds to an existing reward of the same currency, so that it is shown only once.
void AddReward(std::vector<ItemAttributes>& rewards, const ItemAttributes& item);
