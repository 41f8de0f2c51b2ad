#include "user/manager/GameManager.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/UserProfile.h"

void GameManager::OnAdAvalabilityStatus(bool status, const std::string& placementName)
{
    if (status)
        return;
    AnalyticsEvent::Instance().OnNoAdsAvailable(placementName);
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Rewards")
        .SetDescription("No videos available. Try again later", true)
        .SetButton("Continue")
        .Show();
}

void GameManager::OnNoAdsCoolDownTimerOver()
{
    m_UserProfile->isTimeBaseNoAdsIAPPurchase                = false;
    m_UserProfile->NoAdsPopupSaveData.showPopupOnTimerExpire = true;
    SaveUserProfileData();
}
