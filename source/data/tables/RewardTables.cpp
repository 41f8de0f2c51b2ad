/*
 * Describes the tables of levels, match rewards and their multipliers to the reflection system.
 */
#include "data/tables/RewardTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(LevelUpData)
{
    FIELD(levelNumber);
    FIELD(xpRequired);
    FIELD(rewardList);
}

REFLECT(DifficultyMultiplierData)
{
    FIELD(type);
    FIELD(value);
}

REFLECT(MatchResultMultiplierData)
{
    FIELD(type);
    FIELD(value);
}

REFLECT(GameOversMultiplierData)
{
    FIELD(type);
    FIELD(value);
}

REFLECT(GameEntryConditionData)
{
    FIELD(gameDifficulty);
    FIELD(overData);
    FIELD(itemAttribute);
}

REFLECT(RewardMultipliers)
{
    FIELD(gameDifficultyData);
    FIELD(matchResultData);
    FIELD(oversData);
    FIELD(tournamentResultData);
    FIELD(gameEntryConditionData);
}

REFLECT(SingleMatchXPData)
{
    // Takes in the five lists of the base, which aren't named among the fields below.
    Base<RewardMultipliers>();
    FIELD(gameType);
    FIELD(xpBaseValue);
}

REFLECT(SingleMatchRewardData)
{
    Base<RewardMultipliers>();
    FIELD(gameType);
    FIELD(rewardsBaseValue);
    // The experience brings its own set of multiplier lists, so it can grow by other factors than
    // the rewards do.
    FIELD(singleMatchXPData);
    FIELD(oneTimeRewardList);
    FIELD(replayRewardList);
}
