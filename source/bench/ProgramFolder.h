#pragma once

#include <filesystem>

// Where the build leaves the game and its resources, too.
inline const std::filesystem::path& GetProgramFolder()
{
    static const std::filesystem::path s_Folder = std::filesystem::canonical("/proc/self/exe").parent_path();
    return s_Folder;
}
