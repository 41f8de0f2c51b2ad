#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;

// The screen on which the user chooses a club of the league.
class AuctionTeamView : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionTeamView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void AskForTeam(int team);

    std::vector<Handle<GameObject>> m_Tiles;
};
