#pragma once

#include "presentation/screens/MatchScreen.h"

#include <vector>

class Toggle;

// A short panel of switches for use during a match. Back leads to the pause screen.
class UIGameSetting : public MatchScreen
{
    REFLECTED(UIGameSetting);

public:
    void OnClick(int index);
    void OnClickBack() override;

protected:
    void Fill(MatchInfo&) override;

private:
    std::vector<Handle<Toggle>> m_Switches;  // sound, ball trail, timing meter, pitch cursor, commentary, auto replay
};
