#pragma once

#include "online/session/MatchSearch.h"

class IUIStateMachine;
struct OnlineSummary;

// Opens screens of higher folders, which this folder can't include. OnlineScreens.cpp stands above all of them.
namespace OnlineScreens
{
void OpenHub(IUIStateMachine& menu);
// False if the current screen has changes that aren't saved, like an eleven.
bool GetMayLeave(const IUIStateMachine& menu);
// Whether the player may enter the multiplayer home. If not, he is told why.
bool CheckHubDoor(const IUIStateMachine& menu);
// Opens the search for players on these terms. Matches with partners have their own screen.
void OpenMatchUp(IUIStateMachine& menu, const SearchTerms& terms);
// Null if the server hasn't answered yet, so the rewards aren't known.
void ShowResultWithPartners(const OnlineSummary* summary);
}
