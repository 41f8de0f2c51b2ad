#pragma once

#include <filesystem>
#include <functional>

// The whole save folder in one file, on its way to the cloud and back. Works on any thread.
namespace CompressionUtil
{
// Files in folders below it stay out. The answer, whether the archive is written, comes on the main thread in a later frame;
// an empty folder gives none.
void CompressDirectory(const std::filesystem::path& folder, const std::filesystem::path& archive,
                       std::function<void(bool isPacked)> onEnd);

// All of it or nothing: half of a player's save would be worse than his old one. False, with a message in the log, for a
// damaged archive and for one that wants to write elsewhere.
[[nodiscard]] bool UnZipFile(const std::filesystem::path& archive, const std::filesystem::path& folder);
}
