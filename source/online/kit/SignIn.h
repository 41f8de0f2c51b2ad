#pragma once

#include "online/kit/Response.h"

#include <string>

namespace VyreX
{
// Registers this device the first time, and later signs its user in. `dummyUserId` replaces the id of the device. The reply has
// no data: VyreXManager has the user.
void AuthenticateDevice(Callback onAnswer, const std::string& dummyUserId = {});

void RegisterDevice(Callback onAnswer, const std::string& dummyUserId = {});
void AuthenticateUser(Callback onAnswer, const std::string& dummyUserId = {});  // the user whose id is saved

// With a one-time code of the player's account. Without linking, it becomes a separate user.
void ConnectSocialAccount(const std::string& accessToken, bool shouldLinkAccount, Callback onAnswer);

void RegisterPushNotification(const std::string& token, Callback onAnswer);
}
