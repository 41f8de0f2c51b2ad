#pragma once

#include "core/defines/ScreenDefines.h"
#include "engine/scenes/Component.h"

// Stands on a bottom bar with the set multiplayer: it leads from the menus of online matches to other screens of the multiplayer
// home. The part TeamBar of UI/Ranked/Hub.
class TeamBar : public Component
{
    REFLECTED(TeamBar);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void OnTabChosen(Defines::BottomTextSequence tab);
};
