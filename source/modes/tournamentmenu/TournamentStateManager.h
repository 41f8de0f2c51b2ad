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

    // A new run: team, settings and tickets. One that is under way ends when they are paid, not before. -1: no team is chosen yet.
    void OpenEntry(int team = -1);
    void LeaveEntry();
    void OpenSettings(TournamentEntry entry);  // asks for the tickets of the run besides
    void GoOn();                               // to its home, or to the story before it if that hasn't been told to its end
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
