#pragma once

#include "ui/framework/State.h"

// The state for play itself: no screen is open, and the HUD is visible. Game time only runs in this state.
class InGameState : public Orvel::UI::State
{
    REFLECTED(InGameState);

public:
    void OnClickBack() override;  // pauses

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnDispose() override;
};
