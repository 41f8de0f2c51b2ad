#pragma once

#include "online/kit/Response.h"

#include <string>

namespace VyreX
{
// Registers this device the first time, and signs its user in afterwards. With a dummy user, that text stands for the device.
// The reply has no data: VyreXManager holds the user.
void AuthenticateDevice(Callback onAnswer, const std::string& dummyUserId = {});

void RegisterDevice(Callback onAnswer, const std::string& dummyUserId = {});
void AuthenticateUser(Callback onAnswer, const std::string& dummyUserId = {});  // whose id is stored

// With a one-time code of the player's account. Unlinked, it is a user of its own.
void ConnectSocialAccount(const std::string& accessToken, bool shouldLinkAccount, Callback onAnswer);

void RegisterPushNotification(const std::string& token, Callback onAnswer);
}
