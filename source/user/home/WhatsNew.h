#pragma once

#include <string_view>

// The tournaments and jersey categories that content/Settings/WhatsNew.json lists as new. Until the player has seen all of
// them, the card of their mode has a ribbon.
namespace WhatsNew
{
bool GetHasUnseen(std::string_view card);
bool GetIsUnseen(std::string_view entry);  // a single entry
void MarkAsSeen(std::string_view entry);   // the name of a TournamentType or jersey category, once the player has visited it
}
