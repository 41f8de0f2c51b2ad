#pragma once

#include <filesystem>

// Tables and scenes are read when they are first needed, which may be in the middle of a match. A list of their checksums lets
// the game find a damaged installation at its start instead.
namespace InstalledFiles
{
// For the baker.
[[nodiscard]] bool WriteList(const std::filesystem::path& resources);

// False, with a message in the log for each, if files of the running game's list are missing or changed.
[[nodiscard]] bool GetAreWhole();
}
