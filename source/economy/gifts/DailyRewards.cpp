/*
 * Decides which reward of the week is due and pays it. FindDueDay works purely on the stored
 * progress and a date. Claim asks it again before paying, so a second claim for the same date
 * gives nothing.
 */
#include "economy/gifts/DailyRewards.h"

#include "core/util/Dates.h"
#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"

REFLECT(DailyRewardDay)
{
    FIELD(rewardList);
}

std::vector<DailyRewardDay> DailyRewards::LoadWeek()
{
    std::vector<DailyRewardDay> week;
    [[maybe_unused]] const bool isLoaded = LoadTable("Data/Economy/DailyRewardData", week);  // a failure is logged
    // Makes every index from 0 to 6 valid: a short or unreadable table gets days without rewards,
    // a longer one is cut.
    week.resize(DaysOfAWeek);
    return week;
}

std::optional<int> DailyRewards::FindDueDay(const DailyRewardProgress& progress, int today)
{
    const int passed = today - progress.lastClaimDate;
    if (Utility::GetCountsForToday(passed))
        return std::nullopt;
    // Claimed yesterday with claimedDays at 3: day 3, the fourth, is due. At 7 the remainder is 0
    // and a new week begins, as it does after a gap. A negative count is raised to 0, since its
    // remainder would be a negative index.
    return passed == 1 ? std::max(progress.claimedDays, 0) % DaysOfAWeek : 0;
}

bool DailyRewards::GetIsDue()
{
    return FindDueDay(GameManager::Instance()->GetUserProfile().dailyReward, Utility::GetToday()).has_value();
}

std::vector<ItemAttributes> DailyRewards::Claim(int today)
{
    DailyRewardProgress&     progress = GameManager::Instance()->GetUserProfile().dailyReward;
    const std::optional<int> day      = FindDueDay(progress, today);
    if (!day)
        return {};

    const ProfileTransaction          transaction;
    const std::vector<ItemAttributes> rewards = LoadWeek()[static_cast<std::size_t>(*day)].rewardList;
    // If giving fails, the progress stays as it was and the day remains due.
    if (!PurchaseManager::Instance().GiveRewards(rewards))
        return {};
    progress = { .lastClaimDate = today, .claimedDays = *day + 1 };
    return rewards;
}
