#pragma once

#include "presentation/screens/MatchScreen.h"

class InningsCards;
class Text;

// The pause menu.
class UIPauseScreen : public MatchScreen
{
    REFLECTED(UIPauseScreen);

public:
    void OnClickBack() override;  // continues play

    // For an online match: a text about the remaining time, and whether this player has paused. Only he can continue.
    void ShowOnlinePause(std::string_view line, bool canResume);

    void OnResume();
    void OnScorecard();
    void OnSettings();
    void ShowStadiumView();   // hides the menu, or shows it again
    void ShowRestartPopup();  // restarts the innings, after an advert
    void ShowDeclarePopup();  // in a Test
    void ShowExitPopup();     // to the menu; the match can be resumed later

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void Fill(MatchInfo& match) override;

private:
    void        ConfigScreen(const MatchInfo& match);
    void        ShowLegendsStory();
    static void Restart();
    static void Declare();
    static void Exit();
    bool        GetCanResume() const;

    Handle<Text>         m_TextStadiumLocation;
    Handle<Text>         requiredTargetText;
    Handle<InningsCards> m_Innings;
    Handle<Text>         m_RatesText;
    Handle<Text>         m_PauseTime;  // online; otherwise the innings and the day of a Test
    Handle<Control>      m_Resume;
    Handle<Text>         m_ExitWord;
    Handle<GameObject>   m_Menu;
    Handle<Control>      m_BackToMenu;  // leaves the stadium view
    Handle<Control>      viewStadium;
    Handle<Control>      Button_Restart;
    Handle<Control>      Button_Declare;
    Handle<Control>      Button_Autoplay;
    Handle<Control>      Button_Statistics;
    Handle<GameObject>   Button_Scorecard;
    Handle<GameObject>   Button_Help;
    Handle<GameObject>   legendMatchInfoPanel;  // the story of the legend's innings, shown in place of the score cards
    Handle<Text>         legendMatchInfoText;
    bool                 m_IsStadiumShown = false;
    bool                 m_WasMultiTouch  = true;  // before the pause
};
