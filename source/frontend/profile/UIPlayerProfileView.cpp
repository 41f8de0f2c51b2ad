/*
 * Fills the profile screen from the account, the saved profile and the data tables, and starts the
 * linking, deletion and leaderboard actions. Each part has its own refresh method: OnShow runs
 * them all, while a change of account, of XP or of the chosen tab reruns only the part concerned.
 * One helper formats the career figures, so the screen and the analytics event show the same
 * values in the same order. Linking and deletion finish in callbacks, after the form or the server
 * has answered.
 */
#include "frontend/profile/UIPlayerProfileView.h"

#include "core/events/Toasts.h"
#include "data/tables/GameDataReader.h"
#include "engine/WhileAlive.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "frontend/login/AccountFormView.h"
#include "online/accounts/AccountManager.h"
#include "online/cloud/CloudSave.h"
#include "online/team/MultiplayerLeaderboards.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/notices/ShowToast.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/StoreEntry.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(UIPlayerProfileView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PlayerNameText);
    FIELD(m_UIDText);
    FIELD(m_LoginText);
    FIELD(m_LinkAccountObject);
    FIELD(m_CurrentLevelText);
    FIELD(m_NextLevelText);
    FIELD(m_XpText);
    FIELD(m_XpSlider);
    FIELD(m_RankImageBg);
    FIELD(m_CurrentLeaderBoardIcon);
    FIELD(m_CurrentRankText);
    FIELD(m_CurrentTrophiesText);
    FIELD(m_MultiplayerLockBg);
    FIELD(m_MultiplayerLockText);
    FIELD(m_StatsTabs);
    FIELD(m_Stats);
    FIELD(m_BottomBar);
    METHOD(OnUIDCopyClick);
    METHOD(OnLeaderboardButtonClick);
    METHOD(OnLinkAccountClick);
    METHOD(OnDeleteAccountClick);
}

namespace
{
// In the order of the screen's rows
std::array<std::string, 6> GetCareerFigures(bool isSinglePlayer)
{
    UserStatsManager& stats = GameManager::Instance()->GetUserProfile().userStatsManager;
    // The win rate is printed as it comes, so it must already be in percent: 57.1 gives "57.10%".
    // A new order here must also be followed by the names in ReportPlayerProfile and by the rows
    // on the screen.
    return { fmt::format("{:.2f}%", stats.GetWinRate(isSinglePlayer)),
             std::to_string(stats.GetTotalMatchesPlayed(isSinglePlayer)),
             std::to_string(stats.GetTotalRunsMade(isSinglePlayer)),
             std::to_string(stats.GetTotalWicketsTaken(isSinglePlayer)),
             fmt::format("{:.2f}", stats.GetAverageStrikeRate(isSinglePlayer)),
             fmt::format("{:.2f}", stats.GetBestStrikeRate(isSinglePlayer)) };
}

void ReportPlayerProfile(bool isSinglePlayer)
{
    // The names are bound by position. A seventh figure would stop this line from compiling, but
    // two swapped figures would go unnoticed and be sent under each other's place.
    const auto [winRate, matches, runs, wickets, strikeRate, bestStrikeRate] = GetCareerFigures(isSinglePlayer);
    AnalyticsEvent::Instance().Send("player_profile",
                                    { isSinglePlayer ? "single_player" : "multi_player", winRate, matches, runs, wickets,
                                      strikeRate, bestStrikeRate,
                                      std::to_string(GameManager::Instance()->GetUserWallet().Get(Wallet::XP)),
                                      std::to_string(GameDataReader::Instance().GetNextLevelXPRequired()) },
                                    AnalyticsEvent::Tail::Account);
}
}

void UIPlayerProfileView::OnInitialize()
{
    // The account can change while the screen is open, so its part is redrawn on the event and not
    // only in OnShow.
    Accounts::OnChanged.Add(*this, [this] { ShowAccount(); });
    UserWallet::OnWalletChanged.Add(*this, [this](Wallet currency, int) {
        // Waits a frame, until the level is updated too.
        if (currency == Wallet::XP)
            Scheduler::Get().AfterReal(0, WhileAlive(*this, [this] { ShowLevel(); }));
    });
    // Tab 0 holds the single-player figures; another tab shows those of multiplayer.
    m_StatsTabs.Get()->onChosen.Add(*this, [this](int tab) { ShowStats(tab == 0); });
    m_BottomBar.Get()->onTabChosen.Add(*this, [this](Defines::BottomTextSequence tab) {
        if (tab == Defines::BottomTextSequence::eLevelUpRewards)
            OpenScreen(*this, "LevelUpRewardsView");
    });
}

void UIPlayerProfileView::OnShow()
{
    ShowAccount();
    ShowLevel();
    ShowLeague();
    m_StatsTabs.Get()->SetChosen(0);
    // Called directly, so that the figures don't depend on SetChosen raising onChosen.
    ShowStats(true);
    m_BottomBar.Get()->OnBottomClick(Defines::BottomTextSequence::eInfo);
    // Both modes are reported at each opening, whichever tab the player then looks at.
    ReportPlayerProfile(true);
    ReportPlayerProfile(false);
}

void UIPlayerProfileView::ShowAccount()
{
    const Account* user = Accounts::Instance().GetUser();
    // A player's own name is shown as it is; only the word for a guest is translated.
    m_PlayerNameText.Get()->SetPlainText(user ? user->name : Language::Get().TranslateWords("Guest"));
    m_UIDText.Get()->SetPlainText("UID : " + (user ? user->id : Machine::Get().GetInfo().id));
    SetShown(m_LinkAccountObject, !Accounts::Instance().GetHasLogin());
    m_LoginText.Get()->SetPlainText(AccountManager::AddLogin({}));
}

void UIPlayerProfileView::OnLinkAccountClick()
{
    // It captures nothing from the screen, so the result can still be shown after the player has
    // left it.
    const auto onUploaded = [](CloudSave::Outcome outcome) {
        using enum CloudSave::Outcome;
        // Only Failed gets the alert. Contested is congratulated as well, because the account is
        // linked by then and just the choice of progress is left. A failure is explained either by
        // a full cloud save or by a server out of reach.
        PopupBuilder::Reset()
            .SetTitle(outcome == Failed ? "ALERT!" : "Congratulations!")
            .SetDescription(
                outcome == Done        ? "Account syncing successful!"
                : outcome == Contested ? "Your account is linked. At the next start you choose which progress it keeps."
                : CloudSave::Instance().GetIsFull() ? CloudSave::FullWords
                                                    : "The server can't be reached. Your progress is kept on this device.")
            .SetButton("OK")
            .Show();
    };
    // Also if the server keeps guests' progress: it may not have the last matches yet.
    AccountFormView::Open(LoginProcessType::LinkAccount,
                          [onUploaded] { CloudSave::Instance().UpdloadDataToServerWhilepLayingGame(true, onUploaded); });
}

void UIPlayerProfileView::OnDeleteAccountClick()
{
    // Runs only after "Yes". A player with a login goes on to the account form, while a guest has
    // no login to confirm and is deleted from here.
    const auto ask = [] {
        if (Accounts::Instance().GetHasLogin())
            return AccountFormView::OpenForDeletion();
        // On a slow line, what he plays until the answer comes would be deleted too.
        ResuableUIContainer::Show<Orvel::UI::FullScreenRaycastBlocker>()->UpdateView("PLEASE WAIT...", 0.5f);
        AccountManager::Instance().DeleteUser({}, [](const std::string& problem) {
            // The blocker goes first, whatever the answer, or a failed deletion would leave the
            // menu covered. An empty problem means success and raises no toast.
            ResuableUIContainer::Hide<Orvel::UI::FullScreenRaycastBlocker>();
            if (!problem.empty())
                Toasts::Raise(problem);
        });
    };
    PopupBuilder::Reset()
        .SetTitle("DELETE ACCOUNT")
        .SetDescription(
            "You are about to delete your account! \n You will lose all your data and purchases associated with your "
            "account!")
        .SetButton("Yes", ask)
        .SetSafeButton("No")
        .Show();
}

void UIPlayerProfileView::ShowLevel()
{
    const GameDataReader& tables  = GameDataReader::Instance();
    const UserProfile&    profile = GameManager::Instance()->GetUserProfile();
    // Levels have at least two digits: 7 reads "LEVEL : 07" and 12 reads "LEVEL : 12". At the
    // highest level the text for the next one is emptied, as there is none to name.
    SetWords(m_CurrentLevelText, fmt::format("LEVEL : {:02}", profile.playerLevel));
    SetWords(m_NextLevelText, tables.isUserReachMaxLevel() ? "" : fmt::format("LEVEL : {:02}", profile.playerLevel + 1));
    SetWords(m_XpText, fmt::format("{}/{}", profile.userWallet.Get(Wallet::XP), tables.GetNextLevelXPRequired()));
    // The level road fills the player's current bar with this same value, so the two screens
    // agree.
    m_XpSlider.Get()->SetFillAmount(tables.GetPlayerLevelProgressValue());
}

void UIPlayerProfileView::ShowLeague()
{
    const UserProfile& profile = GameManager::Instance()->GetUserProfile();
    // As on the home screen's card, whose guide may not have begun yet: after a new level the player can come here first.
    const bool         isOpen = !FindModeLock("Multiplayer", profile);
    // Exactly one of the two backgrounds is shown. The league's texts are filled in either case,
    // so they don't depend on the lock.
    SetShown(m_RankImageBg, isOpen);
    SetShown(m_MultiplayerLockBg, !isOpen);
    SetWords(m_MultiplayerLockText, fmt::format("Multiplayer unlocks at level {}.", MultiplayerUnlockLevel));
    // The icon and the name both come from mPHighestPlayerRank, so they can't show different
    // leagues.
    m_CurrentLeaderBoardIcon.Get()->SetSprite(GameDataReader::GetLeagueIcon(profile.mPHighestPlayerRank));
    SetWords(m_CurrentRankText, GameDataReader::GetLeagueName(profile.mPHighestPlayerRank));
    SetWords(m_CurrentTrophiesText, FormatAmount(profile.userWallet.Get(Wallet::Trophies)));
}

void UIPlayerProfileView::OnLeaderboardButtonClick()
{
    // The flag is set before the switch, so that the leaderboards can already read it while they
    // open.
    GetStateMachine()->GetStateOfType<MultiplayerLeaderboards>()->isComingFromPlayerProfileView = true;
    GetStateMachine()->SwitchState<MultiplayerLeaderboards>();
}

void UIPlayerProfileView::ShowStats(bool isSinglePlayer)
{
    const auto values = GetCareerFigures(isSinglePlayer);
    // The figures go to the rows by index, so m_Stats needs at least six entries, each with a
    // "StatsValue" object below it that has a Text.
    for (std::size_t i = 0; i < values.size(); ++i)
        m_Stats[i].Get()->FindBelow("StatsValue")->Get<Text>()->SetPlainText(values[i]);
}

void UIPlayerProfileView::OnUIDCopyClick()
{
    // Copies the label as it stands, so the clipboard gets "UID : " together with the id on the
    // screen, be it the account's or the device's.
    ShowToast::ToAndroidClipBoard(m_UIDText.Get()->GetText());
}
