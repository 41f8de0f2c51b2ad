#pragma once

#include "engine/scenes/Component.h"

// A button beside the team's money, which opens the shop for it.
class TeamMoneyButton : public Component
{
    REFLECTED(TeamMoneyButton);

private:
    void OpenShop();
};
