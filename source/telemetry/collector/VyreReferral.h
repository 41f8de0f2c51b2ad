#pragma once

#include "telemetry/collector/EventPixel.h"

#include <filesystem>
#include <string_view>

// How the player came to install the game. A shop or an installer can leave the text of the link, such as
// "utm_source=news&utm_campaign=summer", in a file beside the game.
namespace VyreReferral
{
std::filesystem::path GetFile();

// Reports it to the event pixel, once for each text.
void SendReferral(const std::filesystem::path& file = GetFile());

ZeduZodir::AdCampaign ParseCampaign(std::string_view referrer);
}
