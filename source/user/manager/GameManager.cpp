/*
 * Runs the life of the one manager and looks after the player's profile and the tables of teams
 * and stadiums. OnCreate claims the instance, detects the device's tiers and starts listening to
 * the application and the network. OnStart then loads the profile and the tables and prepares a
 * match, and from there on OnFrame drives the timers. The lookups below read what was loaded and
 * report an unknown id with null, false or an empty name.
 */
#include "user/manager/GameManager.h"

#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Application.h"
#include "engine/files/Preferences.h"
#include "engine/net/Network.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/loading/UILoadingScreen.h"
#include "user/manager/StadiumScenes.h"
#include "user/profile/Accounts.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"

REFLECT(GameManager)
{
    HookOrder(-3);  // components that start with it find the teams and the player's progress
}

// Both are defined here because the header only declares UserProfile and TimerManager, and a
// unique_ptr needs the whole type to delete its object.
GameManager::GameManager()  = default;
GameManager::~GameManager() = default;

void GameManager::OnCreate()
{
    // A later scene may bring another one along: it stays idle.
    if (s_Instance)
        return;

    s_Instance      = this;
    // Has to come before OnApplyDeviceConfiguration, which copies these tiers into the selection.
    // The player's own choice replaces them later, when Initialize applies the quality level.
    m_DetectedTiers = DetectTiersOfThisDevice();
    OnApplyDeviceConfiguration();
    ActivateSelectedTiers();
    GetGameObject().SetName("(singleton) GameManager");
    GetGameObject().KeepAcrossScenes();
    Application::Get().onFocusChanged.Add(this, &GameManager::OnFocused);
    Application::Get().onPauseChanged.Add(this, &GameManager::OnPaused);
    Network::Get().OnChanged.Add(this, &GameManager::OnInternetStatusChanged);
}

void GameManager::OnStart()
{
    // A manager that stayed idle in OnCreate stops here as well, so it never gets a profile.
    if (_IsInitialized || s_Instance.Get() != this)
        return;

    LoggerUtil::logEnabled = false;
    // Comes before Initialize, which reads the batting camera from the profile.
    LoadUserProfileData();
    LoadTables();
    Initialize(false, {}, false);
    // Set last, so whoever sees it true can use the profile.
    _IsInitialized = true;
}

void GameManager::OnFrame()
{
    // There are no timers until OnStart has loaded the profile.
    if (m_TimerManager)
        m_TimerManager->Update(Clock::Get().GetPassedSeconds());
}

void GameManager::OnDestroy()
{
    // The next one begins anew. Those that stayed idle have no profile.
    if (m_UserProfile)
    {
        LoggerUtil::Log("App_Killed...");
        // It is shared by all managers: if it stayed true, the next one would skip its OnStart.
        _IsInitialized = false;
    }
    if (isNoInternetPopupActive)
        GameSpeed::Get().SetIsHeld(false);  // nobody else would let time go on
    if (UILoadingScreen* screen = m_UILoadingScreen.Get())
        screen->GetGameObject().Destroy();
}

void GameManager::DestroyInstance()
{
    // Cleared at once, so Instance() gives null from here on and a new manager can claim the place
    // in its OnCreate.
    s_Instance = nullptr;
    GetGameObject().Destroy();
}

void GameManager::OnFocused(bool isFocused)
{
    EventManager::TriggerEvent(GameEvents::ON_APPLICATION_FOCUSED, isFocused);
}

void GameManager::OnPaused(bool isPaused)
{
    EventManager::TriggerEvent(GameEvents::ON_APPLICATION_PAUSED, isPaused);
}

void GameManager::showToastOnUiThread(std::string_view text, bool isInGame) const
{
    CommonUIHandler::Instance().HideEarlierMessage();
    Toasts::Raise(text, isInGame);
}

void GameManager::LoadUserProfileData()
{
    // The old timers were made with the timerList of the old profile, so they go before that
    // profile is replaced.
    m_TimerManager.reset();
    std::optional<UserProfile> saved = GamePrefsManager::Instance().Load<UserProfile>();
    m_UserProfile                    = std::make_unique<UserProfile>(saved ? std::move(*saved) : UserProfile());
    m_UserProfile->InitData();
    m_TimerManager =
        std::make_unique<TimerManager>(Clock::Get().GetUtcTicks(), m_UserProfile->timerList, [this] { SaveUserProfileData(); });
    if (m_UserProfile->isTimeBaseNoAdsIAPPurchase)
        m_TimerManager->RegisterTimeEvent(Defines::NoAdsTimerKey, [this] { OnNoAdsCoolDownTimerOver(); });
    // Without a signed-in account, the login type stays as it was saved.
    if (const Account* user = Accounts::Instance().GetUser())
        m_UserProfile->loginType = user->GetIsGuest() ? userLoginType::Guest : userLoginType::Email;
    m_UserProfile->isAdWatchedOnce = false;
    SaveUserProfileData();
}

// While a ProfileTransaction is open, this returns true without writing, so true doesn't mean that
// the profile is on disk yet. Without a profile it returns false.
bool GameManager::SaveUserProfileData()
{
    return m_UserProfile && (ProfileTransaction::GetIsOpen() || GamePrefsManager::Instance().Save(*m_UserProfile));
}

UserWallet& GameManager::GetUserWallet()
{
    return m_UserProfile->userWallet;
}

// The first call continues from the number in the preferences: 7 there gives 8, and no number
// gives -1 + 1 = 0. Later calls count on from the profile, which is saved each time so that a
// number isn't given out twice after a restart.
int GameManager::TempGachaID()
{
    constexpr int NeverSeeded = -2;
    int&          last        = m_UserProfile->GachaIdCreater;
    last                      = (last == NeverSeeded ? Preferences::Get().GetInt("TempGatchID", -1) : last) + 1;
    SaveUserProfileData();
    return last;
}

void GameManager::LoadTables()
{
    // Each is reported if it is missing; the game then has no teams to choose from, or no stadium for online matches.
    [[maybe_unused]] const bool hasTeams    = LoadTable("Data/TeamsInfo", m_TeamInfo);
    [[maybe_unused]] const bool hasStadiums = LoadTable("Data/StadiumAvailablility", m_StadiumAvailData);
}

// The game's own teams are searched first, so they win if an online team has the same id. The
// result points into one of the two lists: don't keep it beyond SetOnlineTeams or another load of
// the tables.
const TeamInfo* GameManager::GetTeamInfo(int teamId) const
{
    for (const std::vector<TeamInfo>* teams : { &m_TeamInfo, &m_OnlineTeams })
        if (const auto found = std::ranges::find(*teams, teamId, &TeamInfo::m_TeamID); found != teams->end())
            return &*found;
    return nullptr;
}

// Null for a stadium without a row. The callers then treat it as neither downloadable nor
// available, and its name as empty.
const StadiumAvailability* GameManager::FindStadium(StadiumTags stadium) const
{
    const auto found = std::ranges::find(m_StadiumAvailData, static_cast<int>(stadium), &StadiumAvailability::id);
    return found != m_StadiumAvailData.end() ? &*found : nullptr;
}

bool GameManager::isStadiumDlcBased(StadiumTags stadium) const
{
    const StadiumAvailability* row = FindStadium(stadium);
    return row && row->isDlc == 1;
}

bool GameManager::isStadiumAvailML(StadiumTags stadium) const
{
    const StadiumAvailability* row = FindStadium(stadium);
    return row && row->isAvailable == 1;
}

std::string GameManager::getStadiumName(StadiumTags stadium) const
{
    const StadiumAvailability* row = FindStadium(stadium);
    return row ? row->stadiumName : std::string();
}

std::string GameManager::GetStadiumSceneName() const
{
    // Without settings the defaults name the stadium, so there is a scene name in that case too.
    const MatchSettings match = m_MatchTerms.entry.matchSettings.value_or(MatchSettings());
    // The leading colons call the free function; without them the member of the same name would
    // hide it. It gets the active memory tier, so a new selection doesn't change the scene before
    // it is activated.
    return ::GetStadiumSceneName(static_cast<StadiumTags>(match.stadium), ActiveMemoryTier,
                                 static_cast<StadiumMode>(match.stadiumMode));
}

const StadiumData* GameManager::GetStadimData(StadiumTags stadium) const
{
    const auto& rows = GameDataReader::Instance().m_StadiumInfoDataDict;
    const auto  row  = rows.find(stadium);
    return row != rows.end() ? row->second : nullptr;
}
