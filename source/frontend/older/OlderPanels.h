#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"

#include <array>
#include <string>
#include <vector>

class ChoiceRow;
class RewardList;
class Text;

// All settings in one panel. Every batting camera can be chosen, without unlocking. No match is being played in its menu, so
// every change is allowed and takes effect at once.
class UISettings : public Component
{
    REFLECTED(UISettings);

protected:
    void OnStart() override;

private:
    void ShowPage(int tab);

    Handle<ChoiceRow>               m_Tabs;
    std::vector<Handle<GameObject>> m_Pages;
    Handle<ChoiceRow>               m_BattingCams;
    Handle<ChoiceRow>               m_BowlingCams;
};

// The older profile, with buttons for the kit bag and training.
class UIPlayerProfile : public Component
{
    REFLECTED(UIPlayerProfile);

protected:
    void OnEnable() override;

private:
    void OnButtonClick(const std::string& button);

    std::vector<Handle<Text>> m_PlayerStats;
};

// Training: a level for batting, bowling and fielding. It is free, and nothing is saved.
class UIPlayerLevelUpgrade : public AbstractAnimatableResuableUI
{
    REFLECTED(UIPlayerLevelUpgrade);

public:
    struct PlayerProgressionConfig
    {
        int playerlevel     = 0;
        int ticketsrequired = 0;
    };

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void Increase(int skill) { Step(skill, 1); }
    void Decrease(int skill) { Step(skill, -1); }
    void Step(int skill, int change);

    std::vector<Handle<GameObject>>      m_Skills;  // each with a Level, a Cost, an Increase and a Decrease
    std::array<int, 3>                   m_Levels{};
    std::vector<PlayerProgressionConfig> m_PlayerProgressionConfig;
};

// Shows the player's level, and after a tap the rewards of the next one.
class UILevelUp : public Component
{
    REFLECTED(UILevelUp);

protected:
    void OnEnable() override;

private:
    void ShowRewards();
    void HideRewards();

    Handle<Text>       m_LevelUpText;
    Handle<RewardList> m_RewardsPanel;
};

// A leaderboard with placeholders and ten tabs, the first three rows in gold, silver and bronze.
class UILeaderBoard : public Component
{
    REFLECTED(UILeaderBoard);

protected:
    void OnStart() override;

private:
    void InitializeLeaderBoardUsersList();
    void OnClickLeaderBoardOptionItems();

    Handle<GameObject> m_LeaderBoardUsersPref;
    Handle<GameObject> m_LeaderBoardOptionPref;
};
