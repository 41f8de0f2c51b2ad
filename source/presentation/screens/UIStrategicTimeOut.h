#pragma once

#include "engine/time/Routine.h"
#include "presentation/screens/MatchScreen.h"

class Text;

// The time-out of a league, shown in place of the score card: a title, an advert if there is one, and a countdown.
class UIStrategicTimeOut : public MatchScreen
{
    REFLECTED(UIStrategicTimeOut);

protected:
    void Fill(MatchInfo& match) override;

private:
    Routine Run();

    Handle<Text>       m_Standing;
    Handle<GameObject> m_Dial;  // behind the countdown
    Handle<Text>       m_Count;
    bool               isAdClosed = false;
};
