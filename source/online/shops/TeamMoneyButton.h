#pragma once

#include "engine/scenes/Component.h"

// Beside the team's money: leads to where it is sold.
class TeamMoneyButton : public Component
{
    REFLECTED(TeamMoneyButton);

private:
    void OpenShop();
};
