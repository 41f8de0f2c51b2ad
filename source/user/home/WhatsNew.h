#pragma once

#include <string_view>

// The tournaments and jersey categories that content/Settings/WhatsNew.json lists as new. The card of their mode has a ribbon until the
// player has opened the mode. Inside, each entry is marked until he has visited it: some are locked, and others don't interest him.
namespace WhatsNew
{
bool GetHasRibbon(std::string_view card);
void FollowRibbon(std::string_view card);  // the player opens the mode
bool GetHasUnseen(std::string_view card);  // any entry of the mode
bool GetIsUnseen(std::string_view entry);  // a single entry
void MarkAsSeen(std::string_view entry);   // the name of a TournamentType or jersey category, once the player has visited it
}
