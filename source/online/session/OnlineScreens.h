#pragma once

#include "online/session/MatchSearch.h"

class IUIStateMachine;
struct OnlineSummary;

// The ways to screens that stand in higher folders. OnlineScreens.cpp, above them all, knows where they lead.
namespace OnlineScreens
{
void OpenHub(IUIStateMachine& menu);
// False among changes that aren't kept yet, such as those of an eleven.
bool GetMayLeave(const IUIStateMachine& menu);
// The player may enter the hub from here, or reads why he can't.
bool CheckHubDoor(const IUIStateMachine& menu);
// Looks for players on these terms. Matches with partners have a screen of their own.
void OpenMatchUp(IUIStateMachine& menu, const SearchTerms& terms);
// None: the server hasn't answered, so nobody knows yet what the match has brought.
void ShowResultWithPartners(const OnlineSummary* summary);
}
