#pragma once

#include "modes/tournamentmenu/TournamentMainMenu.h"

// The home screen of the Test championship, in which matches can also be drawn.
class WTCMainMenu : public TournamentMainMenu
{
    REFLECTED(WTCMainMenu);

protected:
    void OnShow() override;

private:
    Handle<Text> m_Drawn;
};

// Shows the points for a win and a draw.
class WTCPointSystem : public Orvel::UI::AnimatableState
{
    REFLECTED(WTCPointSystem);
};
