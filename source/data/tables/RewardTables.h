#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"

#include <string>
#include <vector>

struct LevelUpData
{
    int                         levelNumber = 0;
    int                         xpRequired  = 0;  // the experience needed for this level
    std::vector<ItemAttributes> rewardList;
};

// Multiplies the rewards of harder, longer or won matches.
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

// The price of a match.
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

// The rewards of a match: the base values, multiplied by the matching multipliers.
struct SingleMatchRewardData : RewardMultipliers
{
    std::string                 gameType;
    std::vector<ItemAttributes> rewardsBaseValue;
    SingleMatchXPData           singleMatchXPData;

    // For the champion of a league that has no row in TournamentData, and so no prize of its own
    std::vector<ItemAttributes> oneTimeRewardList, replayRewardList;
};
