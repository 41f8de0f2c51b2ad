#pragma once

// Opens challenges that are newer than this version of the game. If the server lists some that aren't on the device yet, they
// are downloaded in the background, and opened when all have come.
void OpenNewChallenges();
