#pragma once

// Challenges that came after this version of the game. Where the game's server names some, they are fetched and opened in the
// background, the matches before the list that names them.
void OpenNewChallenges();
