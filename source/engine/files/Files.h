#pragma once

#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whole files. Every failure is logged with the file and the system's reason; a file that isn't there is no failure to
// read and only answers none. No file above 1 GB is read.
[[nodiscard]] std::optional<Bytes>       ReadFile(const std::filesystem::path& file);
[[nodiscard]] std::optional<std::string> ReadTextFile(const std::filesystem::path& file);

// For a caller that must know why there is no content, because it would otherwise write over the file.
struct FileContent
{
    enum class Status {
        Read,
        Missing,
        Unreadable,  // the system refuses, perhaps only for now: the file may be sound
        Unfit,       // too large, or no plain file
    };

    Status status = Status::Missing;
    Bytes  bytes;
};
[[nodiscard]] FileContent TryReadFile(const std::filesystem::path& file, std::uint64_t largestBytes);

enum class Readers { Everybody, Owner };  // of this machine

// Written beside the old file, flushed, then put in its place: after a full disk, a crash or a power cut the old file is
// still whole. Makes missing folders.
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, BytesView bytes, Readers readers = Readers::Everybody);
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, std::string_view text, Readers readers = Readers::Everybody);

// Removes what WriteFile left behind in a process that was killed, in the folder and below. Nobody may be writing there.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

// Renames a file to a name that is still free: `wanted`, or that with a number behind it. None if the system refuses.
[[nodiscard]] std::optional<std::filesystem::path> MoveAside(const std::filesystem::path& file,
                                                             const std::filesystem::path& wanted);

enum class Subfolders { Skip, Include };

// Paths relative to the folder, with '/', in the order of their bytes. Empty for a folder that isn't there.
std::vector<std::string> ListFiles(const std::filesystem::path& folder, Subfolders subfolders = Subfolders::Skip);

// Names from outside (a server, a peer, an archive) may only name a file, never a way to one.
bool GetIsBareName(std::string_view name);

// The file that a path from outside means, below the folder. None if it would leave the folder.
[[nodiscard]] std::optional<std::filesystem::path> JoinInside(const std::filesystem::path& folder, std::string_view path);
