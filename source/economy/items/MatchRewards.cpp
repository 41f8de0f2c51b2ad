#include "economy/items/MatchRewards.h"

#include "data/tables/RewardTables.h"

namespace
{
template <class Rows, class Key>
float FindFactor(const Rows& rows, Key key)
{
    for (const auto& row : rows)
        if (row.type == key)
            return row.value;
    return 1;
}
}

std::vector<ItemAttributes> GetRewardsForSingleMatch(const SingleMatchRewardData& table, MatchResult result, int overs,
                                                     GameDifficulty difficulty, MatchResult tournament)
{
    const auto scale = [&](ItemAttributes item, const RewardMultipliers& factors) {
        const float factor = FindFactor(factors.matchResultData, result) * GetLengthFactor(factors, overs) *
                             FindFactor(factors.gameDifficultyData, difficulty) *
                             FindFactor(factors.tournamentResultData, tournament);
        item.value = static_cast<int>(std::lround(static_cast<float>(item.value) * factor));
        return item;
    };
    std::vector<ItemAttributes> rewards;
    for (const ItemAttributes& item : table.rewardsBaseValue)
        rewards.push_back(scale(item, table));
    if (table.singleMatchXPData.xpBaseValue.type != ItemType::None)
        rewards.push_back(scale(table.singleMatchXPData.xpBaseValue, table.singleMatchXPData));
    return rewards;
}

float GetLengthFactor(const RewardMultipliers& table, int overs)
{
    return FindFactor(table.oversData, overs);
}

void AddReward(std::vector<ItemAttributes>& rewards, const ItemAttributes& item)
{
    const auto same = std::ranges::find_if(rewards, [&](const ItemAttributes& other) {
        return other.type == item.type && other.subType == item.subType && other.subType_1 == item.subType_1;
    });
    if (same != rewards.end())
        same->value += item.value;
    else if (item.value > 0)
        rewards.push_back(item);
}
