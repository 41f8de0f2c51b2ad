#pragma once

#include "engine/scenes/Component.h"

// A match without players on a field: scores are invented, so that all screens of a match can be seen within seconds.
class MatchScreensPage : public Component
{
    REFLECTED(MatchScreensPage);

public:
    void Begin(int overs, bool isTest, bool isUserBatting);

    void BeginTest() { Begin(90, true, true); }

    void BeginTwenty20() { Begin(20, false, true); }

    void PlayBall();
    void GoToField();
    void HitFour();
    void PlayOver();
    void PlayFiveOvers();
    void PlayInnings();
    void PlayToTheEnd();  // a limited-overs chase ends in the player's favour
    void ShowNews();
    void ShowSpeed();
    void DismissStriker();
    void ShowNextCaption();  // each kind in turn
    void ShowPanels();       // those of a ball in play
    void ShowCountDown();
    void ShowTimeOut();
    void AddGems();                                          // for revives and auto-play
    void ExpectRain() { m_WeatherCondition = CertainRain; }  // in all matches that start later

protected:
    void OnStart() override;

private:
    static constexpr int CertainRain = 4;

    int  m_Overs            = 2;
    bool m_IsTest           = false;
    bool m_IsUserBatting    = true;
    int  m_WeatherCondition = 0;
    int  m_Caption          = 0;  // a CutScenePanel
};
