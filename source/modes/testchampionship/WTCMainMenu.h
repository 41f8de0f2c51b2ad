#pragma once

#include "modes/tournamentmenu/TournamentMainMenu.h"

// The home of the Test championship, where a match can also be drawn.
class WTCMainMenu : public TournamentMainMenu
{
    REFLECTED(WTCMainMenu);

protected:
    void OnShow() override;

private:
    Handle<Text> m_Drawn;
};

// What a win and a draw are worth.
class WTCPointSystem : public Orvel::UI::AnimatableState
{
    REFLECTED(WTCPointSystem);
};
