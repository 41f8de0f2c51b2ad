#pragma once

// A popup that asks the player to install the game again. Its only button quits.
void ShowDamagedGame();
