#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

void GameManager::OnNoAdsCoolDownTimerOver()
{
    m_UserProfile->isTimeBaseNoAdsIAPPurchase                = false;
    m_UserProfile->NoAdsPopupSaveData.showPopupOnTimerExpire = true;
    SaveUserProfileData();
}
