#pragma once

#include "core/defines/ItemAttributes.h"

#include <optional>
#include <vector>

struct DailyRewardProgress;

struct DailyRewardDay
{
    std::vector<ItemAttributes> rewardList;
};

// A reward for each day of a week. After a missed day the week starts again.
namespace DailyRewards
{
inline constexpr int DaysOfAWeek = 7;

std::vector<DailyRewardDay> LoadWeek();

// The day of the week (from 0) whose reward can be claimed on that date. None if it was already claimed, or if the clock was
// set back.
std::optional<int> FindDueDay(const DailyRewardProgress& progress, int today);
bool               GetIsDue();

std::vector<ItemAttributes> Claim(int today);  // empty if nothing can be claimed
}
