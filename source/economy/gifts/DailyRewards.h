#pragma once

#include "core/defines/ItemAttributes.h"

#include <optional>
#include <vector>

struct DailyRewardProgress;

struct DailyRewardDay
{
    std::vector<ItemAttributes> rewardList;
};

// A gift for each day of a week. A missed day starts the week again.
namespace DailyRewards
{
inline constexpr int DaysOfAWeek = 7;

std::vector<DailyRewardDay> LoadWeek();

// The day of the week (from 0) that can be claimed on that date. None if it has been, or the clock was set back.
std::optional<int> FindDueDay(const DailyRewardProgress& progress, int today);
bool               GetIsDue();

std::vector<ItemAttributes> Claim(int today);  // nothing if no day is due
}
