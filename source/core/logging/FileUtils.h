#pragma once

#include <filesystem>

// The folder for all files of this installation: saves, downloads, caches.
class FileUtils
{
public:
    // Always inside the data folder, so that the player can move, copy and restore everything together.
    static std::filesystem::path GetPersistentPath();
};
