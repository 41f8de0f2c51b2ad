#pragma once

#include "presentation/screens/MatchScreen.h"

class InningsCards;
class Text;

// The pause menu: play stands still behind it.
class UIPauseScreen : public MatchScreen
{
    REFLECTED(UIPauseScreen);

public:
    void OnClickBack() override;  // goes on

    void OnResume();
    void OnScorecard();
    void OnSettings();
    void ShowRestartPopup();  // the innings begins anew, for an advert
    void ShowDeclarePopup();  // in a Test
    void ShowExitPopup();     // to the menu; the match can be gone on with later

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void Fill(MatchInfo& match) override;

private:
    static void Restart();
    static void Declare();
    static void Exit();

    Handle<Text>         m_TextStadiumLocation;
    Handle<Text>         requiredTargetText;
    Handle<InningsCards> m_Innings;
    Handle<GameObject>   Button_Restart;
    Handle<GameObject>   Button_Declare;
};
