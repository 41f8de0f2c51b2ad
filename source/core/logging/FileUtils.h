#pragma once

#include <filesystem>

// The one folder for what this installation keeps: saves, downloads, caches.
class FileUtils
{
public:
    // Chosen at the first call of the first run and remembered in the preferences, so that all of it stays together.
    static std::filesystem::path GetPersistentPath();
};
