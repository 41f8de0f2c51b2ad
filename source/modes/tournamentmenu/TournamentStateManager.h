#pragma once

#include "ui/framework/StateMachine.h"

struct TournamentEntry;

// The screens of the running tournament. A player who comes from a match, or has a prize to claim, sees its home; one who returns
// later is asked whether to go on; anybody else enters a team.
class TournamentStateManager : public Orvel::UI::StateMachine
{
    REFLECTED(TournamentStateManager);

public:
    static TournamentStateManager* Instance() { return s_Instance.Get(); }

    void OpenEntry();                          // a new run: team, settings and tickets
    void OpenSettings(TournamentEntry entry);  // asks for the tickets of the run besides
    void OpenHome();
    void AskToLeave();

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;
    void OnExitStateMachine() override { AskToLeave(); }
    void OnDestroyStateMachine() override;

private:
    void SwitchScreen();

    static inline Handle<TournamentStateManager> s_Instance;
};
