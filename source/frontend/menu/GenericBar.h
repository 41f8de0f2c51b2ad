#pragma once

#include "core/defines/ScreenDefines.h"
#include "engine/scenes/Component.h"

// Beside a bottom bar with the Generic set, on a screen of the main menu: its tabs lead to the home screen, the legend's road, the
// nets and support. The part GenericBar of UI/Menu/GenericBar.
class GenericBar : public Component
{
    REFLECTED(GenericBar);

protected:
    void OnCreate() override;
    void OnStart() override { ShowOwnTab(); }

private:
    void OnTabChosen(Defines::BottomTextSequence tab);
    void ShowOwnTab();

    Defines::BottomTextSequence m_OwnTab = Defines::BottomTextSequence::eNONE;  // of the screen that has the bar
};
