#pragma once

#include "core/defines/NetworkDefines.h"

InternetStatus GetInternetStatus();

// With `isShowPopup`, a popup asks the player to check a missing connection.
bool isInternetConnectionAvailable(bool isShowPopup);
