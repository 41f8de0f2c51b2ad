#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

#include <optional>
#include <string>
#include <vector>

class ChoiceRow;
class GameObject;
class Text;

// The difficulty that fits the player's run rate in his last matches: one step easier or harder.
enum class DifficultyAdvice { None, Easier, Harder };
DifficultyAdvice SuggestDifficulty(float runRate, int difficultyIndex, int timesDeclined);

// An older main menu: it shows and hides its panels itself, and only today's screens need the state machine around it.
class MainMenu : public Component, public Orvel::IBackListener
{
    REFLECTED(MainMenu);

public:
    static MainMenu* Instance() { return s_Instance.Get(); }  // none outside that scene

    void OnMainMenuHeadersButtonClick(int tab);
    void OnLoadKitBag();
    void OnUnLoadKitBag();
    void showSignoutPopup(bool isSignOut);  // otherwise the player is told that he needs an account
    void ShowExitPopup();

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 0; }
    void OnBackEvent() override;

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;
    void OnDestroy() override;

private:
    void ShowUiScreen(const std::string& panel);
    void OnHomePanelClick(const std::string& button);
    void OnClickHomeButtons();
    void ShowUserDifficultyPanel();
    void ShowHelpLevelUpPopup(int topic);
    void ShowInsufficientTickets();
    void ShowAchievements();
    void ShowLeaderboards();
    void EndTutorial();

    static inline Handle<MainMenu> s_Instance;

    std::vector<Handle<GameObject>> m_UIPanels;
    Handle<ChoiceRow>               m_ButtonsHeader;
    Handle<GameObject>              m_PanelFooter;
    Handle<GameObject>              m_KitBagRoot;
    Handle<GameObject>              m_ResumeButton;
    Handle<Text>                    m_PlayerName;
    Handle<GameObject>              m_SignOutButton;
    Handle<GameObject>              m_TutorialPanel;
    std::string                     m_HomeButton;             // pressed last
    bool                            m_IsPressButton = false;  // a match is loading
    float                           m_UserRunRate   = 0;      // per over; 0 once a difficulty was suggested
};
