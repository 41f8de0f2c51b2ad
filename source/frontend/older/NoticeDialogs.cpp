/*
 * Opens popups by name through UiScreenManager and handles what the player does in them. Most are
 * shown and then left to themselves. The login popup leads on: a guest is signed in at once, Sign
 * in opens the account form, and both paths end in the same delayed step to the main menu. The
 * notices about the connection and the adverts share one helper that fades them out and then hides
 * them.
 */
#include "frontend/older/NoticeDialogs.h"

#include "engine/WhileAlive.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Language.h"
#include "engine/ui/OpacityGroup.h"
#include "frontend/login/AccountFormView.h"
#include "online/accounts/AccountManager.h"
#include "ui/kv/NotCurrencyPopup.h"
#include "ui/kv/UiScreenManager.h"
#include "ui/notices/ShowToast.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
void RefuseBackKey(int button)
{
    if (button == kv::UiDialog::BTN_BACK)
        ShowToast::ShowToastOnUiThread("Back key functionality is not available here");
}

void OpenMenuAfterLogin()
{
    constexpr float SecondsToMenu = 1;
    Scheduler::Get().AfterReal(SecondsToMenu, [] {
        GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
        kv::UiScreenManager::Instance().PopScreen();
    });
}

void OnLoginChosen(int button)
{
    if (button == kv::UiDialog::BTN_OK)
    {
        // Returns before the PopScreen below, because the delayed step pops a screen itself; until
        // then the popup stays up.
        Accounts::Instance().SignInAsGuest();
        return OpenMenuAfterLogin();
    }
    kv::UiScreenManager::Instance().PopScreen();  // it would cover the login form
    if (button == kv::UiDialog::BTN_CANCEL)
        AccountFormView::Open(LoginProcessType::NewAccount, &OpenMenuAfterLogin);
}

void ShowFadingDialog(const std::string& name)
{
    constexpr float FadeSeconds = 2, SecondsToHide = 2;

    kv::UiDialog* dialog = kv::UiScreenManager::Instance().ShowPopup(name, &RefuseBackKey, false);
    if (!dialog)
        return;
    // Once it can't be seen any more, the screen below can be used again.
    OpacityGroup& group = dialog->GetGameObject().GetOrAdd<OpacityGroup>();
    // The fade and the wait run one after the other, so the dialog is hidden about 4 seconds after
    // it opened. WhileAlive guards the call, since the dialog may be gone by then.
    const auto    end   = [dialog, &group] {
        group.SetBlocksInput(false);
        Scheduler::Get().After(SecondsToHide, WhileAlive(*dialog, [dialog] { dialog->Hide(); }));
    };
    // InExpo starts slowly: after 1 of the 2 seconds only about 3% of the fade is done, so the
    // text stays readable for a while and then goes quickly.
    Tweens::Get().Start(
        { group, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, 0, FadeSeconds, { .ease = Ease::InExpo, .onEnd = end } });
}
}

void NoticeDialogs::OnSettingHelp()
{
    kv::UiScreenManager::Instance().ShowPopup("PfHelpPopup", {}, true);
}

void NoticeDialogs::ShowCongratulations()
{
    kv::UiScreenManager::Instance().ShowPopup("CongratulationPopup", {}, true);
}

void NoticeDialogs::BuyEnergyWithGems()
{
    if (const kv::UiDialog* dialog = kv::UiScreenManager::Instance().ShowPopup("PfNotCurrencyPopup", {}, true))
        dialog->GetComponent<NotCurrencyPopup>()->SetIcon(
            { .title = "KEY_NOGEMS_POPUP_TITLE", .text = "KEY_NOGEMS_POPUP_INFO", .firstButton = "KEY_OK", .icon = "gem" });
}

void NoticeDialogs::ShowNoEnergy()
{
    kv::UiScreenManager::Instance().ShowPopup("NoEnergyPopup", {}, true);
}

void NoticeDialogs::ShowLogin()
{
    kv::UiDialog* dialog = kv::UiScreenManager::Instance().ShowPopup("LoginPopup", &OnLoginChosen, false);
    dialog->SetButtonText(kv::UiDialog::BTN_OK, "Play as guest");
    dialog->SetButtonText(kv::UiDialog::BTN_CANCEL, "Sign in");
}

void NoticeDialogs::ShowPlayerProfile()
{
    const UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    const SinglePlayerStats& career  = profile.userStatsManager.GetSinglePlayerStats();
    std::string              body;
    for (const std::string& line :
         { fmt::format("LEVEL {}", profile.playerLevel), fmt::format("TOTAL MATCHES PLAYED: {}", career.totalMatchesPlayed),
           fmt::format("TOTAL MATCHES WON: {}", career.totalMatchesWon) })
        body += Language::Get().TranslateWords(line) + '\n';
    // Each line was added with a line break, and the last one would leave an empty line at the
    // end. The list has three fixed lines, so the text can't be empty here.
    body.pop_back();
    kv::UiScreenManager::Instance().ShowPopup("PlayerProfilePopup", {}, true)->SetBodyText(body);
}

void NoticeDialogs::ShowNoInternetPopup()
{
    ShowFadingDialog("PfNotInternetPopup");
}

void NoticeDialogs::ShowNoAdsPopupiOS()
{
    ShowFadingDialog("PfNotAdsPopupiOS");
}
