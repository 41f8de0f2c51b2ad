#pragma once

// Downloads challenges that are newer than this version of the game. If the game's server lists some, they are downloaded and
// opened in the background: first the matches, then the list that names them.
void OpenNewChallenges();
