#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "setup/prematch/OpeningScreen.h"

#include <vector>

class Control;
class GameObject;
class Text;
class TourSelectTeamItem;

// Both elevens side by side, with the outcome of the toss.
class SquadLoadingPanel : public OpeningScreen
{
    REFLECTED(SquadLoadingPanel);

public:
    bool GetIsShownWhole() const;  // the Next button is visible
    void Next() { Finish(); }

protected:
    Stage GetStage() const override { return Stage::Elevens; }
    bool  GetIsDue() const override;
    void  OnShow() override;

private:
    Routine AnimateRows(std::vector<TourSelectTeamItem*> user, std::vector<TourSelectTeamItem*> opponent);
    void    ActivateNextButton();
    void    ShowFullViewOfStadium();

    Handle<GameObject> m_UserSample;
    Handle<GameObject> m_OpponentSample;
    Handle<Text>       m_TossInfo;
    Handle<Text>       m_OverText;
    Handle<GameObject> m_Lineups;  // hidden to show the whole ground
    Handle<GameObject> m_NextButton;
    Handle<Control>    m_FullViewBtn;
};
