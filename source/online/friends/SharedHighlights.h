#pragma once

#include <string>

// Highlights that players send each other as a link. The server keeps the latest ones of each player.
namespace SharedHighlights
{
// Copies the link for the player. `number` is that of the saved highlights.
void Share(int number);

// Fetches those of a friend into the list of saved ones, and shows them. The main menu must be there.
void Follow(const std::string& code);
}
