#include "online/OnlineServices.h"

#include "core/events/EventManager.h"
#include "core/timers/GlobalTimer.h"
#include "engine/Handle.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "online/accounts/AccountManager.h"
#include "online/backend/AppService.h"
#include "online/cloud/CloudSave.h"
#include "online/cloud/EnergySync.h"
#include "online/cloud/InboxSync.h"
#include "online/friends/FriendsManager.h"
#include "online/leagues/Leagues.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

REFLECT(OnlineServices)
{}

void OnlineServices::OnCreate()
{
    EventManager::StartListening(GameEvents::ON_APPLICATION_FOCUSED, this, &OnlineServices::OnFocused);
    Scenes::Get().onLoaded.Add(*this, [](const std::string&) {
        if (!GameManager::_IsInitialized)
            return;
        // The server may have come back since the start, or gone.
        if (const Account* user = Accounts::Instance().GetUser(); user && user->token.empty())
            AccountManager::Instance().Connect();
        else if (user)
            EnergySync::Instance().Synchronise();
        CloudSave::Instance().UpdloadDataToServerWhilepLayingGame();
    });
}

// Waits for the profile, which the answers change, and for the first contact, which a guest's requests need.
void OnlineServices::OnFrame()
{
    const Account* user    = Accounts::Instance().GetUser();
    const bool     isReady = GameManager::_IsInitialized && user && !user->token.empty();
    if (isReady && !m_IsPlayerReady)
        OnPlayerReady();
    m_IsPlayerReady = isReady;
}

void OnlineServices::OnFocused(const std::any& isFocused)
{
    if (m_IsPlayerReady && std::any_cast<bool>(isFocused))
        EnergySync::Instance().Synchronise();
}

void OnlineServices::OnPlayerReady()
{
    FriendsManager::Instance();  // may have a link to follow
    InboxSync::Instance().GetAllPersonalMessages();
    EnergySync::Instance().Synchronise();
    Leagues::Instance().FetchMPLeagueResult();
    Leagues::Instance().GetMultiplayerLeaderBoardData({});
    TimeWork::GlobalTimer::Instance().SetTimeSource([](TimeWork::GlobalTimer& timer) {
        AppService::GetServerDateTime([asked = Handle<TimeWork::GlobalTimer>(&timer)](std::int64_t utcTicks) {
            if (asked)
                asked.Get()->OnGetTimeSuccess(utcTicks);
        });
    });
}
