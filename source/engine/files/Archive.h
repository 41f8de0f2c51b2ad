#pragma once

#include "engine/files/Files.h"

#include <cstdint>

// Many files in one: the common zip format.
struct ArchivedFile
{
    std::string path;  // with '/', below the archive's folder
    Bytes       content;
};

// Stores no dates, so that the same files always give the same bytes.
[[nodiscard]] std::optional<Bytes> PackArchive(std::span<const ArchivedFile> files);
[[nodiscard]] std::optional<Bytes> PackFolder(const std::filesystem::path& folder, Subfolders subfolders = Subfolders::Skip);

// Necessary because a small archive can contain more data than a disk can store.
struct ArchiveLimits
{
    std::uint64_t files = 10'000;
    std::uint64_t bytes = 1u << 30;
};

// Returns all files, or none: an archive that is damaged, too large, or contains a path outside its folder is refused, with a
// message in the log, before anything is written. If `problem` is given, it gets the message instead: players could fill a server's
// log.
[[nodiscard]] std::optional<std::vector<ArchivedFile>> ReadArchive(BytesView archive, ArchiveLimits limits = {},
                                                                   std::string* problem = nullptr);
// How much that would be, without unpacking anything. 0 if it can't be read.
[[nodiscard]] std::uint64_t                            GetUnpackedBytes(BytesView archive);
[[nodiscard]] bool UnpackArchive(BytesView archive, const std::filesystem::path& folder, ArchiveLimits limits = {});
