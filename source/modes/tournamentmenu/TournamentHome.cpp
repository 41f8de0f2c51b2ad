/*
 * Leads the play button to the next match or, after the last one, to the result, and the back
 * button to the manager's AskToLeave.
 */
#include "modes/tournamentmenu/TournamentHome.h"

#include "engine/reflection/Reflect.h"
#include "modes/tournamentmenu/NextFixture.h"
#include "modes/tournamentmenu/TournamentResult.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Tournaments.h"

REFLECT(TournamentHome)
{
    Base<Orvel::UI::AnimatableState>();
    METHOD(OnPlay);
}

void TournamentHome::OnPlay()
{
    // Checked at each press, so the same button serves both cases.
    if (TournamentFactory::GetIsFinished(GetShownRun()))
        GetStateMachine()->SwitchState<TournamentResult>();
    else
        PlayNextFixture(*TournamentStateManager::Instance());
}

void TournamentHome::OnClickBack()
{
    TournamentStateManager::Instance()->AskToLeave();
}
