#pragma once

#include "ui/framework/State.h"

// Play itself: no screen lies over it, and the HUD below it is seen. Time runs only while this is the current one.
class InGameState : public Orvel::UI::State
{
    REFLECTED(InGameState);

public:
    void OnClickBack() override;  // pauses

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
};
