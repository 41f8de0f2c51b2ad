#include "online/team/MultiplayerEntry.h"

#include "core/events/Toasts.h"
#include "core/settings/Release.h"
#include "core/settings/ServerAddress.h"
#include "engine/device/Machine.h"
#include "online/hub/OnlineDoor.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

namespace
{
void OfferUpdate()
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Update Available!")
        .SetDescription("The game has been updated. Update now to enjoy New Multiplayer Experience.")
        .SetButton("LATER")
        .SetButton("UPDATE NOW",
                   [] {
                       if (const std::string page = Release::Load().storePage; !page.empty())
                           Machine::Get().OpenAddress(page);
                   })
        .Show();
}

// Also without an account on the server: the player's team, cards and shops are on this device.
void EnterMultiplayer(Orvel::UI::StateMachine& menu)
{
    if (!CheckMultiplayerEntry())
        return;
    ++GameManager::Instance()->GetUserProfile().multiplayerSectionVisitCount;
    GameManager::Instance()->SaveUserProfileData();
    // He goes on with this device. Within multiplayer, nothing disconnects the other one unasked.
    if (MLManager::Instance().GetIsElsewhere())
        OnlineDoor::Instance().OpenLine();
    menu.Open("MultiplayerMainMenuView");
}

const ModeEntry s_Multiplayer({
    .card         = "Multiplayer",
    .open         = &EnterMultiplayer,
    .getRibbon    = [] { return std::string(LoadSession() ? "Resume" : ""); },
    .onMenuLoaded = &ReturnFromOnlineMatch,
});
}

bool CheckMultiplayerEntry()
{
    // A new player who is being guided isn't interrupted by the offer to update.
    const bool isGuided =
        GameManager::Instance()->GetUserProfile().multiplayerFTUEState == FTUEState::Multiplayer_WelcomeScreen;
    if (!isGuided && RemoteConfigHandler::Instance().isMpForceUpdate)
    {
        OfferUpdate();
        return false;
    }
    if (ServerAddress::Load().GetNeedsNetwork() && !isInternetConnectionAvailable(false))
    {
        Toasts::Raise("CHECK YOUR INTERNET CONNECTION AND TRY AGAIN");
        return false;
    }
    return true;
}
