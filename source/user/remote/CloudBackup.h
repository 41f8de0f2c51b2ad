#pragma once

#include "engine/Listeners.h"

// A backup of the whole save folder on the server, in addition to the documents of CloudSave. Modes request it after important
// events, like winning a cup or an auction.
namespace CloudBackup
{
// False, and nothing is uploaded, for a guest or without a network. The message comes once the server has answered.
bool UploadUserDataToCloud(bool showMessage);

// The menus upload a backup when they open, if matches have ended since the last one.
void CountMatch();
void UploadAfterMatches();
void ForgetMatches();  // they are in the cloud

inline Listeners<bool> onWanted;  // with `showMessage`; handled by online/cloud
}
