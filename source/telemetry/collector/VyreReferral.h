#pragma once

#include "telemetry/collector/EventPixel.h"

#include <filesystem>
#include <string_view>

// How the game came onto this device. A shop or an installer may leave the text of the link that led to it, such as
// "utm_source=news&utm_campaign=summer", in a file beside the game.
namespace VyreReferral
{
std::filesystem::path GetFile();

// Tells the event pixel, once for each text.
void SendReferral(const std::filesystem::path& file = GetFile());

ZeduZodir::AdCampaign ParseCampaign(std::string_view referrer);
}
