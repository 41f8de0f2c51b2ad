#pragma once

// content/Settings/Downloads.json
struct DownloadSettings
{
    float stallSeconds = 15;  // a download stops after so many seconds without data, and the player can go on
};
