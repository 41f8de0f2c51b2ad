/*
 * Pays the rewards for levels reached since the last payment. Two numbers in the profile carry the
 * state: playerLevel is where the player stands, previousLevel the last level dealt with. Granting
 * moves the second up to the first, so CanShowLevelUpPopup then turns false and another call
 * collects nothing.
 */
#include "economy/gifts/LevelRewards.h"

#include "core/logging/LoggerUtil.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/RewardTables.h"
#include "economy/store/PurchaseManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"

bool CanShowLevelUpPopup()
{
    const UserProfile& profile = GameManager::Instance()->GetUserProfile();
    return profile.previousLevel < profile.playerLevel;
}

std::vector<ItemAttributes> GrantLevelUpRewards()
{
    const ProfileTransaction    transaction;
    UserProfile&                profile = GameManager::Instance()->GetUserProfile();
    std::vector<ItemAttributes> rewards;
    // With previousLevel 3 and playerLevel 5, levels 4 and 5 are collected. If playerLevel is the
    // lower one, nothing is, and previousLevel isn't lowered, so regained levels don't pay twice.
    for (const LevelUpData& level : GameDataReader::Instance().mList_LevelUpData)
        if (level.levelNumber > profile.previousLevel && level.levelNumber <= profile.playerLevel)
            rewards.insert(rewards.end(), level.rewardList.begin(), level.rewardList.end());
    // Also without rewards: otherwise the level road would play this step at each visit.
    profile.previousLevel = std::max(profile.previousLevel, profile.playerLevel);

    if (rewards.empty())
        LoggerUtil::Log("No rewards available for the current level up");
    // The same merged list is given and returned, so callers show what was paid out.
    rewards = MergeRewards(rewards);
    PurchaseManager::Instance().GiveRewards(rewards);
    return rewards;
}
