#pragma once

#include "data/ranked/RankedProgression.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class LongList;
class Text;

// The ladder of ranked play: every level, what it gives, and how far the player has come.
class RankedProgressionView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedProgressionView);

public:
    static void Open(IUIStateMachine& menu, std::string back = "MultiplayerMainMenuView");

    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    static inline std::string s_Back = "MultiplayerMainMenuView";

    Handle<LongList> m_List;
    Handle<Text>     m_Experience;
};
