#pragma once

#include "presentation/screens/MatchScreen.h"

// Holds play when the window loses focus at a moment without a pause button: during a ball, a replay or a cut scene.
class UIPauseInterruptPopup : public MatchScreen
{
    REFLECTED(UIPauseInterruptPopup);

public:
    void OnResumeButtonClicked();

protected:
    void Fill(MatchInfo&) override {}
};
