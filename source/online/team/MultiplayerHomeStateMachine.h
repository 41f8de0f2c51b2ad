#pragma once

#include "ui/framework/StateMachine.h"

// The ranked team in a scene of its own. The way out leads to the main menu.
class MultiplayerHomeStateMachine : public Orvel::UI::StateMachine
{
    REFLECTED(MultiplayerHomeStateMachine);

protected:
    void OnStart() override;
    void OnExitStateMachine() override;

private:
    bool m_GuidesNewPlayers = false;  // as the home screen does: scripts and tests come here without it
};
