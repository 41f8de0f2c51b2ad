#pragma once

#include "engine/Listeners.h"

// The whole save folder as one archive on the server, besides the documents that CloudSave keeps there. Modes ask for it after
// something great: a cup, an auction.
namespace CloudBackup
{
// False, and nothing happens, for a guest and without a network.
bool UploadUserDataToCloud(bool showMessage);

// The menus upload once they are reached, if matches have ended since the last time.
void CountMatch();
void UploadAfterMatches();

inline Listeners<> onWanted;  // for online/cloud
}
