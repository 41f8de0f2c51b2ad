#include "user/remote/CloudBackup.h"

#include "core/events/Toasts.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"

bool CloudBackup::UploadUserDataToCloud(bool showMessage)
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user || user->GetIsGuest() || !isInternetConnectionAvailable(false) || onWanted.GetIsEmpty())
        return false;
    if (showMessage)
        Toasts::Raise("SYNCING GAME FILES TO CLOUD SERVER...");
    onWanted.Call();
    return true;
}
