#pragma once

#include <filesystem>
#include <functional>

// Packs the save folder into one file for the cloud, and unpacks it. Can be called from any thread.
namespace CompressionUtil
{
// Leaves out subfolders. Calls `onEnd` on the main thread in a later frame, with false if the folder is empty or the archive
// can't be written.
void CompressDirectory(const std::filesystem::path& folder, const std::filesystem::path& archive,
                       std::function<void(bool isPacked)> onEnd);

// Unpacks all files or none, because a part of a save would be worse than the old one. False, with a message in the log, if the
// archive is damaged or contains paths outside the folder.
[[nodiscard]] bool UnZipFile(const std::filesystem::path& archive, const std::filesystem::path& folder);
}
