#pragma once

#include "core/defines/NetworkDefines.h"

InternetStatus GetInternetStatus();

// With `isShowPopup`, a popup asks the player to check the connection.
bool isInternetConnectionAvailable(bool isShowPopup);
