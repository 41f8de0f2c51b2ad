#pragma once

#include "ui/popup/PopupBuilder.h"

// Asks whether to resume the saved match of the game manager's entry, and names its teams, with the score below them. The back
// key closes it only if a cancel has nothing to do.
void ShowREsumePopup(Orvel::UI::PopupBuilder::Answer onResume, Orvel::UI::PopupBuilder::Answer onNew,
                     Orvel::UI::PopupBuilder::Answer onCancel = {}, const std::string& score = {});
