#pragma once

#include "ui/framework/AnimatableState.h"
#include "ui/widgets/FTUEInstructionPanel.h"

class TextRevealUI;
class UICircularListPositionCtrl;

// Wheels, pages, tabs, toggles, hints and whatever moves.
class WidgetsView : public Orvel::UI::AnimatableState
{
    REFLECTED(WidgetsView);

protected:
    void OnShow() override;

private:
    void OnTeam(int team);
    void OnRival(int team);
    void Earn();
    void Write();
    void Hint();
    void Celebrate();

    Handle<Text>                       m_TeamName;
    Handle<UICircularListPositionCtrl> m_RivalWheel;
    Handle<Text>                       m_Target;  // the rival's score, on the plates of a scoreboard
    Handle<UiRect>                     m_EarnButton;
    Handle<TextRevealUI>               m_Story;
    Handle<FTUEInstructionPanel>       m_HintPanel;
    int                                m_Hints        = 0;
    int                                m_Celebrations = 0;
};
