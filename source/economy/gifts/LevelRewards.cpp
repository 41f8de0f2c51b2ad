#include "economy/gifts/LevelRewards.h"

#include "data/tables/GameDataReader.h"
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
    while (profile.previousLevel < profile.playerLevel)
        if (const std::vector<ItemAttributes>* ofLevel = GameDataReader::Instance().GetLevelUpReward(++profile.previousLevel))
            rewards.insert(rewards.end(), ofLevel->begin(), ofLevel->end());

    rewards = MergeRewards(rewards);
    PurchaseManager::Instance().GiveRewards(rewards);
    return rewards;
}
