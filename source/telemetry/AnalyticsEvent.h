#pragma once

#include "core/singletons/MonoSingleton.h"
#include "economy/items/ItemAttributes.h"
#include "engine/time/RoutineId.h"
#include "online/accounts/InternetStatus.h"
#include "telemetry/AnalyticsFile.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Reports what happens in the game, through one method for each kind of event. Where the player allows it, events are
// noted in a file on his device; until he was asked they wait in memory.
class AnalyticsEvent : public MonoSingleton<AnalyticsEvent>
{
    REFLECTED(AnalyticsEvent);

public:
    // A record has 21 texts: the event's name, 15 of its own, two of rewards, then the player's level and network, his
    // account, and the environment. Empty ones are absent.
    static constexpr std::size_t FirstRewards    = 16;
    static constexpr std::size_t SecondRewards   = 17;
    static constexpr std::size_t LevelSlot       = 18;
    static constexpr std::size_t AccountSlot     = 19;
    static constexpr std::size_t EnvironmentSlot = 20;
    using Record                                 = std::array<std::string, 21>;

    void SendEvent(const Record& record);

    // The player has answered. Not allowed: what has waited is forgotten, and what comes is too.
    void StartSession(bool isAllowed);

    // Launch and consent (AnalyticsEvent.App.cpp)
    void GameLaunchEvent(bool mGameLaunch);
    void GameFirstOpen();
    void DeviceDetails();
    void SplashLoadingInIt(const std::string& loading_time);  // seconds
    void SplashLoadingComplete(const std::string& loading_time);
    void OnPrivacyPolicyPopupShow();
    void OnPrivacyPolicyAction(const std::string& action);  // "Agree", "Privacy" or "Quit"

    // Account and application
    void UserLogin(bool status);
    void userSignOut(const std::string& login_type, const std::string& username);
    void AppKill();
    void AppStatus(bool isPause);
    void OnNetworkInterrupt(InternetStatus status, bool isDisconnected);

    // Home screen and navigation
    void LandedOnHomeScreen(bool is_returning, float timeInSec);
    void ScreenVisit(const std::string& screen_name);
    void PopupAction(const std::string& popupName, const std::string& screenName, const std::string& actionName);
    void ShowScreenEvent(const std::string& screenName) { _currentScreenName = screenName; }
    void ShowReusableUIEvent(const std::string& popupName) { _currentPopupName = popupName; }

    // First steps, control and rating
    void FTUEEvents(const std::string& indexString, const std::string& ftueType, bool appMinimize, const std::string& param3,
                    const std::string& param4);
    void OnControlChange(bool isSwipe, bool isAfterFtue);
    void OnRateUsPopupInvoke();
    void OnRateUsPopupAction(int stars, bool isRemindMeLater);

    // Economy
    void OnStoreClick();
    void RenewContractClick(const std::string& status, const std::string& noOfPlayers, const std::string& noOfContracts,
                            const std::string& msg, const std::string& gemsStatus, int gemsSink);
    void LevelUpRewards(const std::vector<ItemAttributes>& rewardsList);

    // Texts that many events share
    std::string GetParamForLevelAndTourName() const;  // "12|wifi|Good|Online"
    std::string GetFirstRewardsString(const std::vector<ItemAttributes>& rewardsList) const;
    std::string GetSecondRewardsString(const std::vector<ItemAttributes>& rewardsList) const;
    std::string GetNetworkStatus() const;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // How much of the common end an event has.
    enum class Tail { Environment, Account, Full };
    void Send(std::string_view name, std::initializer_list<std::string> own, Tail tail, const Record& rest = {});

    Routine OnDisconnectTimerInterval();

    std::string                  _currentScreenName;
    std::string                  _currentPopupName;
    std::vector<std::string>     m_PendingEvents;  // as lines of the file, until the player has answered
    std::optional<AnalyticsFile> m_File;
    bool                         m_IsSessionInit                = false;
    RoutineId                    disconnectionIntervalCoroutine = RoutineId::None;
    float                        disconnectionIntervalTime      = 0;  // seconds since the connection was lost
};
