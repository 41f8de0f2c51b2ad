#include "frontend/menu/HomePanelView.h"

#include "core/defines/SceneDefines.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "frontend/settings/SettingView.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/AdPlacement.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/loading/Tips.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

using Defines::GameMode;
using Defines::MatchType;
using Defines::SceneID;

REFLECT_ENUM(Orvel::UI::ButtonName, LEGEND, QuickMatch, TOURNAMENT, CAMPAIGN, ElvaneCorner, TESTMATCH, Multiplayer, Progression,
             FBPOLL, SUPEROVER, Nets, SuperDiscount)

REFLECT(Orvel::UI::HomePanelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HomeBtns);
    FIELD(m_PlayerName);
    FIELD(m_PlayerLevel);
    FIELD(m_PlayerXP);
    FIELD(m_LevelFill);
    FIELD(m_FreeRewardText);
    FIELD(m_WatchAd);
    FIELD(m_TipText);
    METHOD(OnClickFreeReward);
    METHOD(OnClickWatchAd);
    METHOD(OnClickAccount);
    METHOD(OnClickSettings);
    METHOD(OnClickComingSoon);
}

namespace Orvel::UI
{
namespace
{
constexpr const char* FreePrizeTimerID = "Free_Prize";
constexpr float       HoursToNextPrize = 4;
constexpr float       HoursForWatching = 1;  // by which it comes sooner
constexpr float       SecondsPerHour   = 3600;
constexpr int         CoinsOfFreePrize = 250;
constexpr const char* ComingSoon       = "Coming soon";

// Where a button leads, and which match is set up on the way.
struct Way
{
    ButtonName button;
    GameMode   mode;
    MatchType  type;
    SceneID    scene;
};
constexpr Way Ways[] = {
    { ButtonName::QuickMatch, GameMode::QUICK_MATCH, MatchType::NORMAL, SceneID::GAMEPLAY },
    { ButtonName::TESTMATCH, GameMode::QUICK_MATCH, MatchType::TEST_MATCH, SceneID::UI_TEAMSELECTION },
    { ButtonName::SUPEROVER, GameMode::SUPER_OVER, MatchType::NORMAL, SceneID::GAMEPLAY },
    { ButtonName::Nets, GameMode::NETS, MatchType::NORMAL, SceneID::NETS },
    { ButtonName::TOURNAMENT, GameMode::TOURNAMENT, MatchType::NORMAL, SceneID::UI_TOURNAMENT_MENU },
    { ButtonName::ElvaneCorner, GameMode::QUICK_MATCH, MatchType::NORMAL, SceneID::MUSEUM },
};

}

void HomePanelView::OnInitialize()
{
    for (const Handle<Button>& handle : m_HomeBtns)
        if (Button* button = handle.Get())
            if (const std::optional<ButtonName> name = FromText<ButtonName>(button->GetGameObject().GetName()))
                button->onClick.Add(*this, [this, name = *name] { OnClickButton(name); });

    SoundManager& sound   = SoundManager::Instance();
    sound.isSoundButtonOn = Preferences::Get().GetInt("PlaySound") == 0;
    sound.isMusicButtonOn = Preferences::Get().GetInt("PlayMusic") == 0;
    sound.PlayMainMenuSound();
    if (UIGenericButton* watch = m_WatchAd.Get())
        watch->SetAdButton("", "Sooner", ButtonType::LIGHTBLUE);
}

void HomePanelView::OnShow()
{
    HardwareBackButtonController::AddListener(*this);
    ShowPlayer();
    ShowFreeReward();
    SetWords(m_TipText, GetTip(false));
    GameManager* game = GameManager::Instance();
    if (!game)
        return;
    const bool isLaunch = std::exchange(game->isLandedOnHomeScreen, false);
    AnalyticsEvent::Instance().LandedOnHomeScreen(isLaunch, static_cast<float>(Clock::Get().GetRealSeconds()));
}

// Keys and gamepads begin on the largest button.
void HomePanelView::OnRevealAnimationFinish()
{
    if (!m_HomeBtns.empty() && !PopupBuilder::IsPopupShown())
        Ui::Get().focus.Set(m_HomeBtns.front().Get());
}

void HomePanelView::OnUpdate()
{
    ShowFreeReward();
}

void HomePanelView::ShowPlayer()
{
    GameManager*        game = GameManager::Instance();
    const GuestAccount* user = Accounts::Instance().GetUser();
    if (Text* name = m_PlayerName.Get())
        name->SetPlainText(user ? user->name : "Guest");
    if (!game)
        return;
    const GameDataReader& tables = GameDataReader::Instance();
    SetWords(m_PlayerLevel, fmt::format("LV {}", game->GetUserProfile().playerLevel));
    SetWords(m_PlayerXP, fmt::format("{} / {} XP", FormatAmount(game->GetUserWallet().Get(Wallet::XP)),
                                     FormatAmount(tables.GetNextLevelXPRequired())));
    if (Image* fill = m_LevelFill.Get())
        fill->SetFillAmount(tables.GetPlayerLevelProgressValue());
}

void HomePanelView::ShowFreeReward()
{
    GameManager* game = GameManager::Instance();
    if (!game)
        return;
    const TimerManager& timers    = game->GetTimerManager();
    const bool          isWaiting = timers.IsTimerRunning(FreePrizeTimerID);
    SetWords(m_FreeRewardText, isWaiting ? timers.GetFormatedTime(FreePrizeTimerID) : "Ready");
    if (UIGenericButton* watch = m_WatchAd.Get())
        watch->GetGameObject().SetActive(isWaiting);
}

void HomePanelView::OnClickFreeReward()
{
    GameManager* game = GameManager::Instance();
    if (!game)
        return;
    TimerManager& timers = game->GetTimerManager();
    if (timers.IsTimerRunning(FreePrizeTimerID))
        return Machine::Get().ShowToast("The next reward is on its way");

    game->GetUserWallet().Add(Wallet::Coins, CoinsOfFreePrize);
    timers.RegisterTimeEvent(FreePrizeTimerID, {}, TimerManager::eUnitType::HOURS, HoursToNextPrize, true);
    SoundManager::Instance().PlayEventSound(SoundEventID::SFX_Star);
    PopupBuilder::ShowRewardsPopup(
        "Free reward", { { .type = ItemType::Wallet, .subType = "Coins", .value = CoinsOfFreePrize } }, "Collect", false, true);
}

void HomePanelView::OnClickWatchAd()
{
    const auto comeSooner = [](const RewardedVideoPlacement&) {
        TimerManager& timers  = GameManager::Instance()->GetTimerManager();
        const float   seconds = timers.GetTimeRemainingInSeconds(FreePrizeTimerID) - HoursForWatching * SecondsPerHour;
        if (seconds > 0)
            timers.RegisterTimeEvent(FreePrizeTimerID, {}, TimerManager::eUnitType::SECONDS, seconds, true);
        else
            timers.RemoveTimerForKey(FreePrizeTimerID, true);
        SoundManager::Instance().PlayEventSound(SoundEventID::SFX_Star);
    };
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Store_FreePrize), comeSooner,
                                                      &GameManager::OnAdAvalabilityStatus);
}

void HomePanelView::OnClickButton(ButtonName button)
{
    const auto   way  = std::ranges::find(Ways, button, &Way::button);
    GameManager* game = GameManager::Instance();
    if (way == std::end(Ways) || !game)
        return OnClickComingSoon();
    game->SetGameMode(way->mode);
    game->SetMatchType(way->type);
    game->Initialize(false, {}, false);
    game->LoadLevelAsync(way->scene);
}

void HomePanelView::OnClickComingSoon()
{
    Machine::Get().ShowToast(ComingSoon);
}

void HomePanelView::OnClickSettings()
{
    GetStateMachine()->SwitchState<SettingView>();
}

void HomePanelView::OnClickAccount()
{
    PopupBuilder::Reset()
        .SetTitle("Guest account")
        .SetDescription("Your progress is kept on this device, also after you sign out.")
        .SetButton("Sign out", [home = Handle<HomePanelView>(this)] { home.Get()->SignOut(); })
        .SetButton("Stay")
        .Show();
}

void HomePanelView::SignOut()
{
    if (const GuestAccount* user = Accounts::Instance().GetUser())
        AnalyticsEvent::Instance().userSignOut("Guest", user->id);
    Accounts::Instance().SignOut();
    SoundManager::Instance().StopMainMenuSound();
    if (GameManager* game = GameManager::Instance())
        game->LoadLevelAsync(SceneID::LOGIN_SCREEN);
}
}
