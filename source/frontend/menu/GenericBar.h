#pragma once

#include "core/defines/ScreenDefines.h"
#include "engine/scenes/Component.h"

// Stands on a bottom bar with the set Generic, on a screen of the main menu: its tabs open the home screen, the legend's
// campaign, the nets and support. The part GenericBar of UI/Menu/GenericBar.
class GenericBar : public Component
{
    REFLECTED(GenericBar);

protected:
    void OnCreate() override;
    void OnStart() override { ShowOwnTab(); }

private:
    void OnTabChosen(Defines::BottomTextSequence tab);
    void ShowOwnTab();

    Defines::BottomTextSequence m_OwnTab = Defines::BottomTextSequence::eNONE;  // the tab of the screen that contains the bar
};
