#pragma once

#include "ui/framework/StateMachine.h"

struct TournamentEntry;

// The screens of the current tournament. After a match, or with a prize to claim, the player sees its home screen. A player who
// returns later is asked whether to continue; anybody else first chooses a team.
class TournamentStateManager : public Orvel::UI::StateMachine
{
    REFLECTED(TournamentStateManager);

public:
    static TournamentStateManager* Instance() { return s_Instance.Get(); }

    // Opens the entry to a new run: team, settings and tickets. A run in progress ends only when the new one is paid. -1: no
    // team is chosen yet.
    void OpenEntry(int team = -1);
    void LeaveEntry();
    void OpenSettings(TournamentEntry entry);  // also shows the price in tickets
    void GoOn();                               // to the home screen, or first to the story if the player hasn't seen its end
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
