#pragma once

#include "engine/Handle.h"
#include "modes/auction/AuctionFloor.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;

// The squads of all teams, one tab each, sorted by category. At the end of the auction it leads to the league.
class AuctionSquads : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionSquads);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void ShowButtons();
    void ShowTabs(const AuctionBook& book);
    void showTeamSquad(int team);

    void OnSkipToTournament();
    void OnAutoBuy();
    void OnNext();

    std::vector<Handle<GameObject>> m_TeamTabs;
    std::vector<Handle<GameObject>> m_Samples;  // a row of each category
    Handle<GameObject>              m_SkipToTourButton;
    Handle<GameObject>              m_AutoBuy;
    Handle<GameObject>              m_Next;

    AuctionFloor::Stage m_ShownStage = AuctionFloor::Stage::Waiting;
    int                 m_ShownTeam  = -1;
    int                 m_ShownCount = 0;  // of its players
};
