#pragma once

#include "ui/popup/PopupBuilder.h"

// Asks whether to resume the saved match of the game manager's entry, and names its teams.
void ShowREsumePopup(Orvel::UI::PopupBuilder::Answer onResume, Orvel::UI::PopupBuilder::Answer onNew,
                     Orvel::UI::PopupBuilder::Answer onCancel = {});
