/*
 * Hands backup requests to the listeners of onWanted and counts the matches played in the
 * preferences. Asking for an upload leaves that count alone; ForgetMatches sets it back to 0.
 */
#include "user/remote/CloudBackup.h"

#include "engine/files/Preferences.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"

namespace
{
constexpr const char* MatchesKey = "MATCHES_PLAYED_COUNT_FOR_SYNC";
}

bool CloudBackup::UploadUserDataToCloud(bool showMessage)
{
    const Account* user = Accounts::Instance().GetUser();
    // Without a listener nothing would be uploaded, so that gives false too. True only means that
    // the request was passed on.
    if (!user || user->GetIsGuest() || !isInternetConnectionAvailable(false) || onWanted.GetIsEmpty())
        return false;
    onWanted.Call(showMessage);
    return true;
}

void CloudBackup::CountMatch()
{
    Preferences::Get().SetInt(MatchesKey, Preferences::Get().GetInt(MatchesKey) + 1);
}

void CloudBackup::UploadAfterMatches()
{
    if (Preferences::Get().GetInt(MatchesKey) > 0)
        UploadUserDataToCloud(true);
}

void CloudBackup::ForgetMatches()
{
    Preferences::Get().SetInt(MatchesKey, 0);
}
