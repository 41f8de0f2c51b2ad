#pragma once

// Call it wherever players enter multiplayer: from the home screen's card, or with a friend's link. False, with a message to
// the player, if he can't enter now.
[[nodiscard]] bool CheckMultiplayerEntry();
