/*
 * Shows a popup that offers no way back into the game: its one button quits, and the back button
 * is switched off.
 */
#include "app/startup/DamagedGame.h"

#include "engine/app/Engine.h"
#include "ui/popup/PopupBuilder.h"

void ShowDamagedGame()
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Damaged")
        .SetDescription("Some files of the game are missing or damaged. Please install it again: your progress stays.")
        .SetButton("Quit", [] { Engine::Get().Quit(); })
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
