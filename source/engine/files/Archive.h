#pragma once

#include "engine/files/Files.h"

#include <cstdint>

// Many files in one: the common zip format.
struct ArchivedFile
{
    std::string path;  // with '/', below the archive's folder
    Bytes       content;
};

// The same files always give the same bytes: no dates are kept.
[[nodiscard]] std::optional<Bytes> PackArchive(std::span<const ArchivedFile> files);
[[nodiscard]] std::optional<Bytes> PackFolder(const std::filesystem::path& folder, Subfolders subfolders = Subfolders::Skip);

// A small archive can unpack to more than any disk holds.
struct ArchiveLimits
{
    std::uint64_t files = 10'000;
    std::uint64_t bytes = 1u << 30;
};

// All of its files, or none: a damaged archive, one beyond the limits, or one with a path that leaves the folder is
// refused as a whole, with a message in the log, before anything is written.
[[nodiscard]] std::optional<std::vector<ArchivedFile>> ReadArchive(BytesView archive, ArchiveLimits limits = {});
[[nodiscard]] bool UnpackArchive(BytesView archive, const std::filesystem::path& folder, ArchiveLimits limits = {});
