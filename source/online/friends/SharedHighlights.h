#pragma once

#include <string>

// Highlights that players share by a link. The server keeps the latest ones of each player.
namespace SharedHighlights
{
// Uploads highlights and copies the link. `number` is their number in the saved ones.
void Share(int number);

// Downloads a friend's highlights into the list of saved ones, and shows them. The main menu must be open.
void Follow(const std::string& code);
}
