#pragma once

#include <string>

// content/Settings/Downloads.json
struct DownloadSettings
{
    std::string address;            // of the content server
    float       stallSeconds = 15;  // a silent server keeps the player from his game no longer than this
};
