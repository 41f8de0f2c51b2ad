#pragma once

#include "modes/tournamentmenu/TournamentMainMenu.h"

// The home screen of the Test championship.
class WTCMainMenu : public TournamentMainMenu
{
    REFLECTED(WTCMainMenu);

protected:
    void OnShow() override;
};

// Shows the points for a win and a draw.
class WTCPointSystem : public Orvel::UI::AnimatableState
{
    REFLECTED(WTCPointSystem);
};
