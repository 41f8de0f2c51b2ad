#include "frontend/menu/CheatPanel.h"

#include "core/defines/ItemAttributes.h"
#include "core/settings/DeveloperMode.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "modes/legend/LegendProgress.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(CheatPanel)
{
    FIELD(m_Cheats);
    METHOD(OnCheatParentButtonClick);
    METHOD(Give);
    METHOD(UnlockAllMatchesForTesting);
}

void CheatPanel::OnStart()
{
    if (!DeveloperMode::isOn)
        GetGameObject().Destroy();
}

void CheatPanel::OnCheatParentButtonClick()
{
    constexpr int TapsToToggle = 5;
    if (++m_Taps % TapsToToggle == 0)
        SetShown(m_Cheats, !m_Cheats.Get()->GetIsActive());
}

void CheatPanel::Give(const std::string& currency)
{
    constexpr int Amount = 1000;
    PurchaseManager::Instance().AddItemToInventory({ .type = ItemType::Wallet, .subType = currency, .value = Amount });
    GameManager::Instance()->SaveUserProfileData();
}

// Unlocks all eras of the legend's campaign. Earlier wins there are lost.
void CheatPanel::UnlockAllMatchesForTesting()
{
    LegendaryUserProgressionData progress = LoadLegendProgress();
    for (const LegendaryCampaignData& era : GameDataReader::Instance().mList_LegendaryCampaignData)
    {
        LegendaryCampaignProgressionData& own = progress.legendaryCampaignProgressionData[era.campaignId];
        own.isUnlocked                        = true;
        for (const int match : era.matchIDsList)
            own.legendaryMatchProgressions[match] = { .matchId = match, .isUnlocked = true };
    }
    SaveLegendProgress(progress);
}
