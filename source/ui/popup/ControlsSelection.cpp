/*
 * Saves the chosen controls, hides the popup and tells the listeners whether swipes were chosen.
 */
#include "ui/popup/ControlsSelection.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(ControlsSelection)
{
    METHOD(Choose);
}

namespace
{
constexpr int Swipe = 3;  // 0 is the joystick
}

void ControlsSelection::Choose(int controls)
{
    // Saved first, so that a listener can already read the new value.
    Preferences::Get().SetInt("GameControlls", controls);
    Orvel::UI::PopupBuilder::Hide();
    Orvel::UI::PopupBuilder::onControlsChosen.Call(controls == Swipe);
}
