/*
 * Runs the tab strip and the footer of a menu whose screens belong to MainMenuStateMachine. A
 * toggle that is switched on opens its screen through the StripButtons table, and the state
 * machine's change notice goes back through the same table to switch on the toggle of the screen
 * now shown. The strip also reads a limited offer once at the start and counts it down each frame
 * until it ends.
 */
#include "frontend/older/MainMenuStrip.h"

#include "core/util/Dates.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "frontend/menu/HomePanelView.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "frontend/older/OlderOverlays.h"
#include "modes/tournamentmenu/UITournamentPanelView.h"
#include "online/accounts/AccountManager.h"
#include "online/session/MLManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"
#include "user/remote/CloudBackup.h"
#include "user/remote/RemoteTable.h"

#include <fmt/format.h>

REFLECT(LimitedOfferRemoteData)
{
    FIELD(isActive);
    FIELD(yy);
    FIELD(MM);
    FIELD(dd);
    FIELD(hh);
    FIELD(mm);
}

REFLECT(Orvel::UI::MainMenuStrip)
{
    FIELD(m_LimitedOffer);
    FIELD(m_TimeLeftText);
    METHOD(OnClickLimitedOffer);
}

REFLECT(Orvel::UI::MainMenuFooterView)
{
    FIELD(m_Button_2XReward);
    FIELD(m_RewardMultiplier);
    METHOD(OnClickMoreGames);
    METHOD(OnClickAchievements);
    METHOD(OnClickLeaderboards);
    METHOD(OnClickSync);
    METHOD(OnClickReward);
    METHOD(OnClickSignOut);
}

// The fields give the end to the minute: 18:30 against a clock at 17:00 on the same day leaves
// 5400 seconds. Month and day must form a real date, which the zeros of a default record don't;
// ShowLimitedOffer calls this only when isActive is set.
std::int64_t LimitedOfferRemoteData::GetTimeRemaining(std::int64_t nowUtcTicks) const
{
    const std::chrono::sys_days day = std::chrono::year(yy) / MM / dd;
    const std::chrono::seconds  end =
        std::chrono::sys_seconds(day).time_since_epoch() + std::chrono::hours(hh) + std::chrono::minutes(mm);
    return end.count() - Utility::ConvertDatetimeToTimestamp(nowUtcTicks);
}

// Parts that are 0 are left out.
std::string DescribeTimeLeft(std::int64_t seconds)
{
    // 93784 seconds are 1 day, 2 hours and 3 minutes, which gives "01D: 02h: 03m"; the last 4
    // seconds are dropped. With a negative count no part reaches 1, so a finished offer has an
    // empty text.
    const std::int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    return (days >= 1 ? fmt::format("{:02}D: ", days) : "") + (hours >= 1 ? fmt::format("{:02}h: ", hours) : "") +
           (minutes >= 1 ? fmt::format("{:02}m", minutes) : "");
}

namespace Orvel::UI
{
namespace
{
struct StripButton
{
    const char* name;
    const char* screen;  // null: leads out of the menu, or does nothing
};
// Read in both directions: by button name in OnClickButton and by screen name in
// StateChangeObserver. The names must match those of the scene objects exactly.
constexpr StripButton StripButtons[] = {
    { "HomeBtn", "HomePanelView" },
    { "ModeBtn", "ModePanelView" },
    { "TournamentsBtn", "UITournamentPanelView" },
    { "ModsBtn", nullptr },
    { "ProfileBtn", "UIPlayerProfileView" },
    { "StoreBtn", "StoreView" },
    { "SettingsBtn", "SettingView" },
    { "NetsBtn", nullptr },
};

// Achievements and leaderboards are for players with an account. Others are told so.
bool GetMayCompare()
{
    if (!isInternetConnectionAvailable(true))
        return false;
    if (Accounts::Instance().GetHasLogin())
        return true;
    // The answer is false even if the player picks YES, so the click that led here isn't carried
    // out after the login.
    PopupBuilder::Reset()
        .SetTitle("SIGN OUT")
        .SetDescription("TO ACCESS THIS FEATURE, YOU NEED TO BE LOGGED IN WITH YOUR ACCOUNT.\nDO YOU WANT SIGN OUT?")
        .SetButton("YES", &AccountManager::SignOutToLogin)
        .SetSafeButton("NO")
        .Show();
    return false;
}
}

void MainMenuStrip::OnStart()
{
    // A change to off is ignored; otherwise leaving a tab would open its screen again.
    for (Toggle* toggle : GetGameObject().GetAllBelow<Toggle>())
        toggle->onChanged.Add(*this, [this, name = toggle->GetGameObject().GetName()](bool isOn) {
            if (isOn)
                OnClickButton(name);
        });
    // If there is no table to read, the default record has isActive false and the offer stays
    // hidden.
    m_LimitedOfferData = ReadRemoteTable<LimitedOfferRemoteData>("limited_offer").value_or(LimitedOfferRemoteData());
    ShowLimitedOffer();
    MainMenuStateMachine::Instance()->stateChangeObservable().Subscribe(this, &MainMenuStrip::StateChangeObserver, true);
}

void MainMenuStrip::StateChangeObserver(const Handle<IUIState>& state)
{
    // The state comes as an interface, so the cast looks for the component behind it. If there is
    // none, or its screen isn't in the table, the toggles stay as they are.
    const Component* screen = dynamic_cast<const Component*>(state.Get());
    for (const StripButton& button : StripButtons)
        if (screen && button.screen && screen->GetGameObject().GetName() == button.screen)
            GetGameObject().FindBelow(button.name)->Get<Toggle>()->SetIsOn(true);
}

void MainMenuStrip::OnClickButton(const std::string& name)
{
    MainMenuStateMachine& menu   = *MainMenuStateMachine::Instance();
    const StripButton*    button = std::ranges::find(StripButtons, name, &StripButton::name);
    // Names without a screen fall through; of these, NetsBtn is passed on to the home screen as a
    // press of its Nets button.
    if (button != std::end(StripButtons) && button->screen)
        menu.Open(button->screen);
    else if (name == "NetsBtn")
        menu.GetStateOfType<HomePanelView>()->OnClickButton("Nets");
}

void MainMenuStrip::OnClickLimitedOffer()
{
    const bool isOnline = MainMenuStateMachine::Instance()->GetCurrentStateName().starts_with("Multiplayer") ||
                          MLManager::Instance().GetClient().GetIsConnected();
    ResuableUIContainer::Show(isOnline ? "OffersMultiplayer" : "OffersSinglelPlayer");
}

void MainMenuStrip::OnFrame()
{
    if (m_LimitedOffer.Get()->GetIsActive())
        ShowLimitedOffer();
}

void MainMenuStrip::ShowLimitedOffer()
{
    const std::int64_t seconds =
        m_LimitedOfferData.isActive ? m_LimitedOfferData.GetTimeRemaining(Clock::Get().GetUtcTicks()) : 0;
    SetShown(m_LimitedOffer, seconds > 0);
    SetWords(m_TimeLeftText, DescribeTimeLeft(seconds));
}

void MainMenuFooterView::OnStart()
{
    SetShown(m_Button_2XReward, m_RewardMultiplier > 1);
    // Rounding to two decimals and {:g} keep the label short: 2 gives "2X", 1.5 gives "1.5X" and
    // 1.256 gives "1.26X".
    m_Button_2XReward.Get()->GetBelow<Text>(true)->SetPlainText(
        fmt::format("{:g}X", std::round(m_RewardMultiplier * 100) / 100));
}

void MainMenuFooterView::OnClickMoreGames()
{
    ResuableUIContainer::Show<MoreGamesView>();
}

void MainMenuFooterView::OnClickAchievements()
{
    if (!GetMayCompare())
        return;
    MainMenuStateMachine& menu = *MainMenuStateMachine::Instance();
    menu.Open("UITournamentPanelView");
    menu.GetStateOfType<UITournamentPanelView>()->OnTournamentTabsClicked(Defines::BottomTextSequence::eTrophyCollection);
}

void MainMenuFooterView::OnClickLeaderboards()
{
    if (GetMayCompare())
        MainMenuStateMachine::Instance()->Open("MultiplayerLeaderboards");
}

void MainMenuFooterView::OnClickSync()
{
    // The flag is static, so it outlives this view, and a menu that is loaded again can't upload a
    // second time in the same run. It takes the upload's result, so a failed try leaves the button
    // working.
    if (sb_HasSyncedOnceInASession || !isInternetConnectionAvailable(true))
        return;
    // A guest may sign in and try again.
    sb_HasSyncedOnceInASession = CloudBackup::UploadUserDataToCloud(true);
    if (!sb_HasSyncedOnceInASession)
        Machine::Get().ShowToast("SIGN IN WITH AN ACCOUNT TO SYNC YOUR GAME FILES.");
}

void MainMenuFooterView::OnClickReward()
{
    PopupBuilder::Reset()
        .SetTitle("REWARD MULTIPLIER")
        .SetDescription("APPLICABLE AT THE END OF EACH MATCH (EXCEPT IN MULTIPLAYER).")
        .SetButton("OK")
        .Show();
}

void MainMenuFooterView::OnClickSignOut()
{
    AccountManager::AskToSignOut(*this);
}
}
