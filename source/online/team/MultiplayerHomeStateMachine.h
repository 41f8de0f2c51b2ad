#pragma once

#include "ui/framework/StateMachine.h"

// The multiplayer home in a scene of its own. The back button leads to the main menu.
class MultiplayerHomeStateMachine : public Orvel::UI::StateMachine
{
    REFLECTED(MultiplayerHomeStateMachine);

protected:
    void OnStart() override;
    void OnExitStateMachine() override;

private:
    bool m_GuidesNewPlayers = false;  // set by the home screen; scripts and tests start without the guide
};
