/*
 * Drives the panels for settings, the player's profile, skill training, level-up rewards and the
 * leaderboard. They fill their widgets from the profile in GameManager, from Settings or from data
 * tables, some once at the start and others each time they are enabled or shown. Only the camera
 * choices are written back. Several panels depend on position: the index of a page, label or skill
 * panel in its list decides what it shows, so the order set in the scene matters.
 */
#include "frontend/older/OlderPanels.h"

#include "core/defines/ManagerTypes.h"
#include "core/settings/Settings.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "economy/rewards/RewardList.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "frontend/older/MainMenu.h"
#include "online/results/MultiplayerStatsData.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(UISettings)
{
    FIELD(m_Tabs);
    FIELD(m_Pages);
    FIELD(m_BattingCams);
    FIELD(m_BowlingCams);
}

REFLECT(UIPlayerProfile)
{
    FIELD(m_PlayerStats);
    METHOD(OnButtonClick);
}

REFLECT(UIPlayerLevelUpgrade::PlayerProgressionConfig)
{
    FIELD(playerlevel);
    FIELD(ticketsrequired);
}

REFLECT(UIPlayerLevelUpgrade)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Skills);
    METHOD(Increase);
    METHOD(Decrease);
}

REFLECT(UILevelUp)
{
    FIELD(m_LevelUpText);
    FIELD(m_RewardsPanel);
    METHOD(ShowRewards);
    METHOD(HideRewards);
}

REFLECT(UILeaderBoard)
{
    FIELD(m_LeaderBoardUsersPref);
    FIELD(m_LeaderBoardOptionPref);
    METHOD(OnClickLeaderBoardOptionItems);
}

namespace
{
// Sets the number of option buttons as well as of player rows.
constexpr int BoardRows = 10;
}

void UISettings::OnStart()
{
    m_Tabs.Get()->onChosen.Add(this, &UISettings::ShowPage);
    // ShowPage is also called directly, so the first page appears whether or not SetChosen reports
    // the choice to the listener.
    m_Tabs.Get()->SetChosen(0);
    ShowPage(0);
    // The stored camera is selected before the listener is added, so opening the settings doesn't
    // save the profile again.
    m_BattingCams.Get()->SetChosen(static_cast<int>(GameManager::Instance()->GetUserProfile().battingCamSelected));
    m_BattingCams.Get()->onChosen.Add(*this, [](int camera) {
        GameManager& game = *GameManager::Instance();
        // The inner assignment runs first: the profile takes the new camera, and the same value
        // then goes to SetBattingCam. The save has to follow it, or it would write the old choice.
        game.SetBattingCam(game.GetUserProfile().battingCamSelected = static_cast<BattingCam>(camera));
        game.SaveUserProfileData();
    });
    m_BowlingCams.Get()->SetChosen(static_cast<int>(Settings::GetBowlingCam()));
    // Unlike the batting camera, this choice isn't saved with the profile: it goes to Settings,
    // and GameManager gets a copy.
    m_BowlingCams.Get()->onChosen.Add(*this, [](int camera) {
        Settings::SetBowlingCam(static_cast<BowlingCam>(camera));
        GameManager::Instance()->BowlingCamSelected = static_cast<BowlingCam>(camera);
    });
}

void UISettings::ShowPage(int tab)
{
    // Page i belongs to tab i. A tab without a page would hide them all.
    for (std::size_t i = 0; i < m_Pages.size(); ++i)
        SetShown(m_Pages[i], static_cast<int>(i) == tab);
}

void UIPlayerProfile::OnEnable()
{
    // The panel may be enabled before GameManager is ready; the labels then keep their earlier
    // text.
    if (!GameManager::_IsInitialized)
        return;
    const SinglePlayerStats& career  = GameManager::Instance()->GetUserProfile().userStatsManager.GetSinglePlayerStats();
    const StatsData          online  = MultiplayerStatsData::GetData();
    // Runs conceded per wicket: 245 runs for 10 wickets give "24.50". Without a wicket a dash
    // stands in, which also avoids a division by zero. The casts keep the decimals that a division
    // of whole numbers would lose.
    const std::string        average = career.totalWicketsTaken < 1
                                           ? "-"
                                           : fmt::format("{:.2f}", static_cast<float>(career.totalRunsConceded) /
                                                                       static_cast<float>(career.totalWicketsTaken));
    // The game doesn't count how often the player was out, so the batting average stays empty.
    const std::string        lines[]{ fmt::format("TOTAL MATCHES PLAYED: {}", career.totalMatchesPlayed),
                                      fmt::format("TOTAL MATCHES WON: {}", career.totalMatchesWon),
                                      fmt::format("TOTAL RUNS SCORED: {}", career.totalRunsMade),
                                      fmt::format("TOTAL WICKETS TAKEN: {}", career.totalWicketsTaken),
                                      "BATTING AVERAGE: -",
                                      "BOWLING AVERAGE: " + average,
                                      fmt::format("TOTAL HUNDREDS: {}", online.totalHundreds),
                                      fmt::format("TOTAL FIFTIES: {}", online.totalFifties),
                                      fmt::format("LONGEST SIX DISTANCE: {:.0f} m", online.longestSix),
                                      fmt::format("TOTAL SIXES: {}", online.totalSixes),
                                      fmt::format("TOTAL FOURS: {}", online.totalFours),
                                      "FASTEST FIFTY RECORD: -",
                                      "FASTEST HUNDRED: -",
                                      "BEST BOWLING FIGURE: -",
                                      "HIGHEST INDIVIDUAL SCORE: -",
                                      "HIGHEST PARTNERSHIP: -" };
    // Labels and lines are paired by position, and the shorter list sets the limit: with 10 labels
    // the last line shown is TOTAL SIXES. A new line in the middle moves all later ones to other
    // labels.
    for (std::size_t i = 0; i < std::min(m_PlayerStats.size(), std::size(lines)); ++i)
        SetWords(m_PlayerStats[i], lines[i]);
}

void UIPlayerProfile::OnButtonClick(const std::string& button)
{
    // Any name other than TrainYourPlayer and KitBag asks about signing out. Both of the menu's
    // actions need a MainMenu in the scene; without one the click does nothing.
    if (button == "TrainYourPlayer")
        ResuableUIContainer::Show<UIPlayerLevelUpgrade>();
    else if (MainMenu* menu = MainMenu::Instance())
        button == "KitBag" ? menu->OnLoadKitBag() : menu->showSignoutPopup(true);
}

void UIPlayerLevelUpgrade::OnInitialize()
{
    [[maybe_unused]] const bool isLoaded =
        LoadTable("Data/Profile/PlayerLevelProgression", m_PlayerProgressionConfig);  // a failure is logged
}

void UIPlayerLevelUpgrade::OnShow()
{
    // Training starts again from level 1 whenever the panel is shown. A step of 0 changes no level
    // but fills in the texts and buttons.
    m_Levels.fill(1);
    for (int skill = 0; skill < std::ssize(m_Levels); ++skill)
        Step(skill, 0);
}

void UIPlayerLevelUpgrade::Step(int skill, int change)
{
    // Each row of the table stands for one level, so 5 rows allow levels 1 to 5, and a step up
    // from 5 stays at 5. An empty table still counts as one level, because std::clamp needs an
    // upper bound that isn't below the lower one.
    const int highest = std::max(static_cast<int>(m_PlayerProgressionConfig.size()), 1);
    int&      level   = m_Levels[static_cast<std::size_t>(skill)];
    level             = std::clamp(level + change, 1, highest);

    const GameObject& panel = *m_Skills[static_cast<std::size_t>(skill)].Get();
    panel.FindBelow("Level")->Get<Text>()->SetText(std::to_string(level));
    panel.FindBelow("Cost")->Get<Text>()->SetText(change == 0 ? "-" : "0");  // training is free
    // At either end the button that would have no effect disappears; with a single level both do.
    panel.FindBelow("ButtonIncrease")->SetActive(level < highest);
    panel.FindBelow("ButtonDecrease")->SetActive(level > 1);
}

void UILevelUp::OnEnable()
{
    HideRewards();
    if (GameManager::_IsInitialized)
        SetWords(m_LevelUpText, fmt::format("LEVEL {}", GameManager::Instance()->GetUserProfile().playerLevel));
}

void UILevelUp::ShowRewards()
{
    // The rewards are those of the level to come: a player at level 7 sees what level 8 brings. If
    // the reader has none for it, the panel stays hidden.
    const int next = GameManager::Instance()->GetUserProfile().playerLevel + 1;
    if (const std::vector<ItemAttributes>* rewards = GameDataReader::Instance().GetLevelUpReward(next))
    {
        m_RewardsPanel.Get()->GetGameObject().SetActive(true);
        m_RewardsPanel.Get()->Show(*rewards);
    }
}

void UILevelUp::HideRewards()
{
    m_RewardsPanel.Get()->GetGameObject().SetActive(false);
}

void UILeaderBoard::OnStart()
{
    const GameObject& sample = *m_LeaderBoardOptionPref.Get();
    for (int option = 0; option < BoardRows; ++option)
    {
        // Clones go under the sample's own parent and are switched on one by one, so the sample
        // itself can stay inactive.
        GameObject& button = sample.Clone(sample.GetParent());
        button.SetName(std::to_string(option));
        button.GetBelow<Text>(true)->SetText(std::to_string(option));
        button.SetActive(true);
    }
    InitializeLeaderBoardUsersList();
}

void UILeaderBoard::InitializeLeaderBoardUsersList()
{
    constexpr const char* Looks[] = { "CardGold", "CardSteel", "CardRed" };

    const GameObject& sample = *m_LeaderBoardUsersPref.Get();
    for (int place = 0; place < BoardRows; ++place)
    {
        GameObject& row = sample.Clone(sample.GetParent());
        row.SetName("User" + std::to_string(place));
        // Places count from 0: 0, 1 and 2 take the three special looks, and from 3 on each row
        // gets RowEven.
        row.Get<Image>()->SetLook(place < std::ssize(Looks) ? Looks[place] : "RowEven");
        row.GetBelow<Text>(true)->SetText(std::to_string(place));
        row.SetActive(true);
    }
}

// The other leaderboards are empty.
void UILeaderBoard::OnClickLeaderBoardOptionItems()
{
    // The sample sits among the rows and must survive, since InitializeLeaderBoardUsersList clones
    // its rows from it.
    const GameObject& sample = *m_LeaderBoardUsersPref.Get();
    for (GameObject* row : sample.GetParent()->GetChildren())
        if (row != &sample)
            row->Destroy();
}
