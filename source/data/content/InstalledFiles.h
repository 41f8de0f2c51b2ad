#pragma once

#include <filesystem>

// Tables and scenes are read when first needed, perhaps in the middle of a match. With a list of their checksums, the game
// finds a damaged installation at the start.
namespace InstalledFiles
{
// Called by the baker.
[[nodiscard]] bool WriteList(const std::filesystem::path& resources);

// False if files of the list are missing or changed; the log names each.
[[nodiscard]] bool GetAreWhole();
}
