#include "online/session/OnlineScreens.h"

#include "online/four/ResultWithPartners.h"
#include "online/four/TeamMatchUpView.h"
#include "online/team/MultiplayerEntry.h"
#include "online/team/MultiplayerHomeStateMachine.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/PlayerManagementView.h"
#include "online/team/RankedMatchUpView.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using Defines::MatchType;

void OnlineScreens::OpenHub(IUIStateMachine& menu)
{
    menu.SwitchState<MultiplayerMainMenuView>();
}

bool OnlineScreens::GetMayLeave(const IUIStateMachine& menu)
{
    return !dynamic_cast<const PlayerManagementView*>(menu.CurrentState());
}

bool OnlineScreens::CheckHubDoor(const IUIStateMachine& menu)
{
    // In the multiplayer home the player's level was already checked.
    if (dynamic_cast<const MultiplayerHomeStateMachine*>(&menu))
        return true;
    if (const std::optional<ModeLock> lock = FindModeLock("Multiplayer", GameManager::Instance()->GetUserProfile()))
    {
        Orvel::UI::PopupBuilder::Reset().SetTitle("Alert").SetDescription(lock->refusal, true).SetButton("OK").Show();
        return false;
    }
    return CheckMultiplayerEntry();
}

void OnlineScreens::OpenMatchUp(IUIStateMachine& menu, const SearchTerms& terms)
{
    if (terms.type == MatchType::COOP || terms.type == MatchType::_2PVS2P)
        TeamMatchUpView::Open(menu, terms);
    else
        RankedMatchUpView::Open(menu, terms);
}

void OnlineScreens::ShowResultWithPartners(const OnlineSummary* summary)
{
    ::ShowResultWithPartners(summary);
}
