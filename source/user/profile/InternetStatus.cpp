/*
 * Reduces the network's reachability to a yes or no, can tell the player with a toast when it is
 * no, and counts the times it was yes.
 */
#include "user/profile/InternetStatus.h"

#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/net/Network.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(InternetStatus, Offline, PendingVerification, Error, Mismatch, NetVerified, Slow, Connected)

InternetStatus GetInternetStatus()
{
    // Whatever isn't None counts as NetVerified; the other states aren't returned here.
    return Network::Get().GetReachability() == Reachability::None ? InternetStatus::Offline : InternetStatus::NetVerified;
}

bool isInternetConnectionAvailable(bool isShowPopup)
{
    const bool isAvailable = GetInternetStatus() != InternetStatus::Offline;
    if (!isAvailable && isShowPopup)
        Machine::Get().ShowToast("PLEASE CHECK YOUR INTERNET CONNECTION AND TRY AGAIN.");
    return isAvailable;
}

void CountInternetConnection()
{
    constexpr const char* Key = "INTERNET_CONNECTION_CHECK_COUNT";
    // Passing false keeps the count silent. A missing key reads as 0, so the first connection
    // stores 1.
    if (isInternetConnectionAvailable(false))
        Preferences::Get().SetInt(Key, Preferences::Get().GetInt(Key, 0) + 1);
}
