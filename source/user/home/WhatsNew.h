#pragma once

#include <string_view>

// The tournaments and jersey categories that content/Settings/WhatsNew.json lists as new. While one of them is unseen, its
// mode's card on the home screen has a ribbon.
namespace WhatsNew
{
bool GetHasUnseen(std::string_view card);
bool GetIsUnseen(std::string_view entry);  // one of them
void MarkAsSeen(std::string_view entry);   // the name of a TournamentType or jersey category, once the player has visited it
}
