#pragma once

#include "presentation/screens/MatchScreen.h"

// Pauses the game if the window loses the focus while there is no pause button: during a ball, a replay or a cut scene.
class UIPauseInterruptPopup : public MatchScreen
{
    REFLECTED(UIPauseInterruptPopup);

public:
    void OnResumeButtonClicked();

protected:
    void Fill(MatchInfo&) override {}
};
