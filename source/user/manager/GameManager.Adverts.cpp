/*
 * Ends the paid time without adverts in the player's profile and cancels its reminder.
 */
#include "user/manager/GameManager.h"

#include "core/defines/Constants.h"
#include "core/logging/LoggerUtil.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/UserProfile.h"

void GameManager::OnNoAdsCoolDownTimerOver()
{
    LoggerUtil::Log("OnNoAdsCoolDownTimer over ");
    // LoadUserProfileData registers the timer only while this is set, so it isn't registered again
    // after the next load.
    m_UserProfile->isTimeBaseNoAdsIAPPurchase                = false;
    m_UserProfile->NoAdsPopupSaveData.showPopupOnTimerExpire = true;
    SaveUserProfileData();
    // The home screen tells the player, and offers the next one.
    MobileNotificationManager::Instance().CancelNotification(Defines::NoAdsReminder);
}
