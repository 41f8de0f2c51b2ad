#pragma once

// For every way into multiplayer from outside: the home screen's card, or a friend's link. False, and the player has been told why,
// if he can't enter now.
[[nodiscard]] bool CheckMultiplayerEntry();
