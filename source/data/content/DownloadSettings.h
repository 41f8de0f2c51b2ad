#pragma once

// content/Settings/Downloads.json
struct DownloadSettings
{
    float stallSeconds = 15;  // a silent server keeps the player from his game no longer than this
};
