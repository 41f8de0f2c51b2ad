#pragma once

#include <filesystem>

// The one folder for what this installation keeps: saves, downloads, caches.
class FileUtils
{
public:
    // Always within the data folder, so that the player can move, copy and restore that as a whole.
    static std::filesystem::path GetPersistentPath();
};
