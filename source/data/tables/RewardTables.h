#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"

#include <string>
#include <vector>

struct LevelUpData
{
    int                         levelNumber = 0;
    int                         xpRequired  = 0;  // at which the level is reached
    std::vector<ItemAttributes> rewardList;
};

// By how much more a harder, longer or better match earns.
struct DifficultyMultiplierData
{
    GameDifficulty type  = GameDifficulty::EASY;
    float          value = 1;
};

struct MatchResultMultiplierData
{
    MatchResult type  = MatchResult::None;
    float       value = 1;
};

struct GameOversMultiplierData
{
    int   type  = 0;  // overs
    float value = 1;
};

// What a match costs.
struct GameEntryConditionData
{
    GameDifficulty gameDifficulty = GameDifficulty::EASY;
    int            overData       = 0;
    ItemAttributes itemAttribute;
};

struct RewardMultipliers
{
    std::vector<DifficultyMultiplierData>  gameDifficultyData;
    std::vector<MatchResultMultiplierData> matchResultData;
    std::vector<GameOversMultiplierData>   oversData;
    std::vector<MatchResultMultiplierData> tournamentResultData;
    std::vector<GameEntryConditionData>    gameEntryConditionData;
};

struct SingleMatchXPData : RewardMultipliers
{
    std::string    gameType;
    ItemAttributes xpBaseValue;
};

// What one match earns: the base values times the multipliers that fit it.
struct SingleMatchRewardData : RewardMultipliers
{
    std::string                 gameType;
    std::vector<ItemAttributes> rewardsBaseValue;
    SingleMatchXPData           singleMatchXPData;
};
