#pragma once

#include <filesystem>

// What the build has made of content/, beside these tests.
inline std::filesystem::path GetBakedResources()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "resources";
}
