#pragma once

#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// For whole files. Failures are logged with the file and the system's reason. Reading a missing file is no failure, but returns
// none. Files above 1 GB aren't read.
[[nodiscard]] std::optional<Bytes>       ReadFile(const std::filesystem::path& file);
[[nodiscard]] std::optional<std::string> ReadTextFile(const std::filesystem::path& file);

// For callers that would otherwise overwrite a file that can't be read.
struct FileContent
{
    enum class Status {
        Read,
        Missing,
        Unreadable,  // the system can't read it, perhaps only now: the file may be intact
        Unfit,       // too large, or not a regular file
    };

    Status status = Status::Missing;
    Bytes  bytes;
};
[[nodiscard]] FileContent TryReadFile(const std::filesystem::path& file, std::uint64_t largestBytes);

enum class Readers { Everybody, Owner };  // who may read the file

// Writes a new file, flushes it, and then replaces the old one, which stays intact after a full disk, a crash or a power cut.
// Creates missing folders.
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, BytesView bytes, Readers readers = Readers::Everybody);
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, std::string_view text, Readers readers = Readers::Everybody);

// Removes unfinished files of WriteFile from killed processes, also in subfolders. Nothing may be writing there at the same
// time.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

// Renames a file to an unused name: `wanted`, with a number at the end if necessary. None if the system refuses.
[[nodiscard]] std::optional<std::filesystem::path> MoveAside(const std::filesystem::path& file,
                                                             const std::filesystem::path& wanted);

enum class Subfolders { Skip, Include };

// Paths relative to the folder, with '/', sorted by bytes. Empty if the folder doesn't exist.
std::vector<std::string> ListFiles(const std::filesystem::path& folder, Subfolders subfolders = Subfolders::Skip);

// For names from outside (a server, another player, an archive): they must be plain file names, not paths.
bool GetIsBareName(std::string_view name);

// Combines the folder and a path from outside. None if the path leads out of the folder.
[[nodiscard]] std::optional<std::filesystem::path> JoinInside(const std::filesystem::path& folder, std::string_view path);
