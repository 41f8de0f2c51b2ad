#pragma once

#include "engine/scenes/Component.h"

// A match without a field: what nobody plays is made up, so that every screen of a match can be looked at within seconds.
class MatchScreensPage : public Component
{
    REFLECTED(MatchScreensPage);

public:
    void Begin(int overs, bool isTest, bool isUserBatting);

    void BeginTest() { Begin(90, true, true); }

    void PlayBall();
    void PlayOver();
    void PlayFiveOvers();
    void PlayInnings();
    void ShowNews();
    void ShowSpeed();

protected:
    void OnStart() override;

private:
    int  m_Overs         = 2;
    bool m_IsTest        = false;
    bool m_IsUserBatting = true;
};
