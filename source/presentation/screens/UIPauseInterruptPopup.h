#pragma once

#include "presentation/screens/MatchScreen.h"

// Pauses the game if the window loses the focus while there is no pause button: during a ball, a replay or a cut scene.
class UIPauseInterruptPopup : public MatchScreen
{
    REFLECTED(UIPauseInterruptPopup);

public:
    static bool GetIsOpen();  // then no key belongs to what it covers

    void OnResumeButtonClicked() { m_FramesLeft = 2; }

protected:
    void Fill(MatchInfo&) override { m_FramesLeft = 0; }
    void OnFrame() override;

private:
    int m_FramesLeft = 0;  // the key that resumes would otherwise also skip the replay, or decline the review
};
