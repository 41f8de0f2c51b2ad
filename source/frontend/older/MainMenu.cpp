#include "frontend/older/MainMenu.h"

#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/app/Engine.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiRect.h"
#include "frontend/older/UIStore.h"
#include "modes/tournamentmenu/TrophyCollection.h"
#include "online/accounts/AccountManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/bars/StoreEntry.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"
#include "user/profile/UserProfile.h"
#include "user/remote/CloudBackup.h"

REFLECT(MainMenu)
{
    FIELD(m_UIPanels);
    FIELD(m_ButtonsHeader);
    FIELD(m_PanelFooter);
    FIELD(m_KitBagRoot);
    FIELD(m_ResumeButton);
    FIELD(m_PlayerName);
    FIELD(m_SignOutButton);
    FIELD(m_TutorialPanel);
    METHOD(OnMainMenuHeadersButtonClick);
    METHOD(OnHomePanelClick);
    METHOD(ShowUiScreen);
    METHOD(ShowExitPopup);
    METHOD(showSignoutPopup);
    METHOD(ShowUserDifficultyPanel);
    METHOD(ShowHelpLevelUpPopup);
    METHOD(ShowInsufficientTickets);
    METHOD(ShowAchievements);
    METHOD(ShowLeaderboards);
    METHOD(EndTutorial);
    METHOD(OnLoadKitBag);
    METHOD(OnUnLoadKitBag);
}

namespace
{
using Orvel::UI::PopupBuilder;

constexpr const char* TabPanels[] = { "HomePanel",           "ModePanel",  "TournamentPanel", nullptr,
                                      "Panel_PlayerProfile", "StorePanel", "SettingPanel" };
constexpr int         StoreTab    = 5;

constexpr const char* DeclinedKey       = "UserMatchDifficultyModification";
constexpr const char* TutorialSeenKey   = "Tutorial_MM";
constexpr const char* DifficultyNames[] = { "VERY EASY", "EASY", "MEDIUM", "HARD", "EXPERT" };
constexpr int         HardestSuggestion = 4;
constexpr float       OpeningSeconds = 0.5f, ClosingSeconds = 0.55f;
constexpr float       OpensFrom = 1300, ClosesTo = -500;

struct HelpTopic
{
    const char* title;
    const char* text;
};
constexpr HelpTopic HelpTopics[] = {
    { "New features", "What is new waits for you on the home screen." },
    { "Subscription", "Go ad-free for some days, or for good." },
    { "Rewards", "Win matches for coins, tokens and XP." },
    { "Tickets", "Every tournament asks for tickets at its gate." },
    { "Coming up", "More cups, more grounds and more rivals." },
};

void Slide(GameObject& panel, float from, float to, float seconds, std::function<void()> onEnd = {})
{
    UiRect&      rect = UiRect::Of(panel);
    TweenOptions options{ .target = &rect, .group = &rect, .onEnd = std::move(onEnd) };
    Tweens::Get().StopGroup(&rect);
    Tweens::Get().Start([from] { return from; }, to, seconds,
                        [&rect](float x) { rect.SetPosition({ x, rect.GetPosition().y }); }, std::move(options));
}
}

DifficultyAdvice SuggestDifficulty(float runRate, int difficultyIndex, int timesDeclined)
{
    constexpr float LeastToJudge = 1, Struggles = 8, Dominates = 13;
    constexpr int   MostRefusals = 3;

    if (runRate <= LeastToJudge || timesDeclined > MostRefusals)
        return DifficultyAdvice::None;
    if (difficultyIndex > 0 && runRate < Struggles)
        return DifficultyAdvice::Easier;
    return difficultyIndex < HardestSuggestion && runRate > Dominates ? DifficultyAdvice::Harder : DifficultyAdvice::None;
}

// Gives a new player a career, because otherwise there would be no difficulty to suggest.
void PlayAFewInnings(UserStatsManager& career)
{
    constexpr int Balls = 60, Runs = 150;
    if (career.GetTotalMatchesPlayed(true) > 0)
        return;
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalBallsFaced, Balls);
    career.UpdateStats(UserStatType::TotalRunsScored, Runs);
}

void MainMenu::OnStart()
{
    constexpr float BallsInAnOver = 6, BallsOfAStrikeRate = 100;

    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    Orvel::HardwareBackButtonController::AddListener(*this);
    m_ButtonsHeader.Get()->onChosen.Add(this, &MainMenu::OnMainMenuHeadersButtonClick);
    GameManager::Instance()->SetMatchType(Defines::MatchType::NORMAL);
    UserStatsManager& career = GameManager::Instance()->GetUserProfile().userStatsManager;
    PlayAFewInnings(career);
    m_UserRunRate = career.GetAverageStrikeRate(true) * BallsInAnOver / BallsOfAStrikeRate;
    GameManager::Instance()->Initialize(false, {}, false);
    SoundManager::Instance().PlayMainMenuSound();
    const Account* user = Accounts::Instance().GetUser();
    m_PlayerName.Get()->SetPlainText(user ? user->name : "");
    SetShown(m_SignOutButton, user != nullptr);
    CloudBackup::UploadAfterMatches();
    SetShown(m_ResumeButton, GameManager::Instance()->GetMatchEntry().isMatchActive);
    SetShown(m_TutorialPanel, Preferences::Get().GetInt(TutorialSeenKey) == 0);
    OnMainMenuHeadersButtonClick(0);
    PopupBuilder::Reset()
        .SetTitle("Welcome")
        .SetDescription("The pavilion as it used to be.")
        .SetButton("Start", [] { CloudBackup::UploadUserDataToCloud(true); })
        .Show();
}

void MainMenu::OnDestroy()
{
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}

void MainMenu::OnMainMenuHeadersButtonClick(int tab)
{
    m_ButtonsHeader.Get()->SetChosen(tab);
    SetShown(m_PanelFooter, true);
    if (const char* panel = TabPanels[tab])
        ShowUiScreen(panel);
}

void MainMenu::ShowUiScreen(const std::string& name)
{
    for (const Handle<GameObject>& handle : m_UIPanels)
    {
        GameObject& panel  = *handle.Get();
        const bool  opens  = panel.GetName() == name;
        const bool  closes = !opens && panel.GetIsActive();
        if (opens)
        {
            panel.SetActive(true);
            Slide(panel, OpensFrom, 0, OpeningSeconds);
        }
        else if (closes)
            Slide(panel, 0, ClosesTo, ClosingSeconds, [&panel] { panel.SetActive(false); });
    }
    const bool isDeep = std::ranges::none_of(TabPanels, [&](const char* panel) { return panel && name == panel; });
    SetShown(m_PanelFooter, !isDeep);
    if (isDeep)
        m_ButtonsHeader.Get()->GetComponent<ToggleGroup>()->SetAllOff();  // the header's tab leads back to the menu
}

void MainMenu::OnHomePanelClick(const std::string& button)
{
    constexpr float SecondsOfThePress = 0.2f;  // the card is seen going down first
    if (m_IsPressButton)
        return;
    m_HomeButton = button;
    CancelCalls(&MainMenu::OnClickHomeButtons);
    CallLater(&MainMenu::OnClickHomeButtons, SecondsOfThePress);
}

void MainMenu::OnClickHomeButtons()
{
    if (m_HomeButton == "Button_Progress")
        return ShowUiScreen("ProgressionPanel");
    GameManager& game = *GameManager::Instance();
    if (const auto lock = FindModeLock("Multiplayer", game.GetUserProfile()); lock && m_HomeButton == "Button_MultiPlayer")
        return PopupBuilder::Reset().SetTitle("Alert").SetDescription(lock->refusal, true).SetButton("OK").Show();
    m_IsPressButton = true;
    if (m_HomeButton == "Button_MultiPlayer")
        return game.LoadLevelAsync(Defines::SceneID::UI_MULTIPLAYER_HOME);
    game.SetMatchKind({ .gameMode = Defines::GameMode::QUICK_MATCH });
    game.Initialize(false, {}, false);
    game.LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION);
}

void MainMenu::ShowUserDifficultyPanel()
{
    Preferences&           preferences = Preferences::Get();
    const std::string      key(Defines::kDifficultyPrefsKey);
    const int              index    = preferences.GetInt(key);
    const int              declined = preferences.GetInt(DeclinedKey);
    const DifficultyAdvice advice   = SuggestDifficulty(m_UserRunRate, index, declined);
    if (advice == DifficultyAdvice::None)
        return;
    m_UserRunRate = 0;

    const int next = index + (advice == DifficultyAdvice::Harder ? 1 : -1);
    PopupBuilder::Reset()
        .SetTitle(DifficultyNames[next])
        .SetDescription(advice == DifficultyAdvice::Harder
                            ? "YOU ARE A CHAMP! WOULD YOU LIKE TO INCREASE DIFFICULTY TO:"
                            : "FINDING IT DIFFICULT TO PLAY? WOULD YOU LIKE TO REDUCE DIFFICULTY TO:")
        .SetButton("Yes", [key, next] { Preferences::Get().SetInt(key, next); })
        .SetButton("No", [declined] { Preferences::Get().SetInt(DeclinedKey, declined + 1); })
        .Show();
}

void MainMenu::ShowHelpLevelUpPopup(int topic)
{
    const HelpTopic& help = HelpTopics[topic];
    PopupBuilder::Reset().SetTitle(help.title).SetDescription(help.text).SetButton("OK").Show();
}

void MainMenu::ShowInsufficientTickets()
{
    Machine::Get().ShowToast("NOT ENOUGH TICKETS.");
    PopupBuilder::Reset()
        .SetTitle("Insufficient tickets")
        .SetDescription("Tickets open the gates of every tournament.")
        .SetButton("Get tickets",
                   [this] {
                       OnMainMenuHeadersButtonClick(StoreTab);
                       GetGameObject().GetBelow<UIStore>(true)->OpenStorePanel(StoreTransactionHandler::ProductID::Tickets_50);
                   })
        .SetButton("Close")
        .Show();
}

void MainMenu::ShowAchievements()
{
    if (!isInternetConnectionAvailable(true) || !Accounts::Instance().GetHasLogin())
        return;
    ShowUiScreen("AchievementsPanel");
    GetGameObject().GetBelow<TrophyCollection>(true)->UpdateTrophyCollectionPanel();
}

void MainMenu::ShowLeaderboards()
{
    if (!Accounts::Instance().GetHasLogin())
        return showSignoutPopup(false);
    if (isInternetConnectionAvailable(true))
        OpenScreen(*this, "MultiplayerLeaderboards");
}

void MainMenu::EndTutorial()
{
    Preferences::Get().SetInt(TutorialSeenKey, 1);
    SetShown(m_TutorialPanel, false);
}

void MainMenu::OnLoadKitBag()
{
    GameObject& root = *m_KitBagRoot.Get();
    root.SetActive(true);
    if (const auto kitBag = Resources::Get().Load<Template>("Prefabs/Kitbag/Kitbag"); kitBag && !root.FindPath("Kitbag"))
        kitBag->Instantiate(&root);
}

void MainMenu::OnUnLoadKitBag()
{
    GameObject& root = *m_KitBagRoot.Get();
    if (GameObject* kitBag = root.FindPath("Kitbag"))
        kitBag->Destroy();
    root.SetActive(false);
}

void MainMenu::showSignoutPopup(bool isSignOut)
{
    if (!isInternetConnectionAvailable(true))
        return;
    PopupBuilder::Reset()
        .SetTitle("Sign out")
        .SetDescription(isSignOut ? "ARE YOU SURE YOU WANT TO SIGNOUT?"
                                  : "YOU NEED TO LOG-IN TO YOUR ACCOUNT TO USE THIS FEATURE.")
        .SetButton("OK", &AccountManager::SignOutToLogin)
        .SetButton("Cancel")
        .Show();
}

void MainMenu::ShowExitPopup()
{
    PopupBuilder::ShowQuitAppPOpup([] { Engine::Get().Quit(); });
}

void MainMenu::OnBackEvent()
{
    if (m_TutorialPanel.Get()->GetIsActive())
        return Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
    if (m_KitBagRoot.Get()->GetIsActive())
        return OnUnLoadKitBag();
    ShowExitPopup();
}
