#pragma once

#include "core/defines/NetworkDefines.h"

InternetStatus GetInternetStatus();

// Tells the player to look at his connection, if he is meant to know.
bool isInternetConnectionAvailable(bool isShowPopup);
