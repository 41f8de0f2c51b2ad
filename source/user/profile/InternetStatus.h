#pragma once

#include "core/defines/NetworkDefines.h"

InternetStatus GetInternetStatus();

// With `isShowPopup`, a popup asks the player to check a missing connection.
bool isInternetConnectionAvailable(bool isShowPopup);

// Counts how often there was a connection, in the preferences of this device. Support can see there whether a player who misses
// something online has played offline.
void CountInternetConnection();
