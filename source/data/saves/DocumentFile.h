#pragma once

#include "engine/files/Bytes.h"
#include "engine/files/Files.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

// A saved document on the disk: the file itself, and a copy of the last good save in the folder "Backup" beside it. A file that
// can't be used is never overwritten: it moves into that folder, as NAME.damaged or NAME.unreadable.
namespace DocumentFile
{
enum class Outcome {
    Missing,
    Loaded,
    Restored,    // from the backup
    Lost,        // both copies were damaged, and moved away
    Unreadable,  // the system can't read it, perhaps only now. Nothing was changed, and nothing may be written
};

// Reads a document's bytes, or returns what is wrong with them.
using Parser = std::function<std::optional<std::string>(BytesView bytes)>;

[[nodiscard]] Outcome Load(const std::filesystem::path& file, const Parser& parse, Readers readers = Readers::Everybody);
[[nodiscard]] bool    Write(const std::filesystem::path& file, BytesView bytes, Readers readers = Readers::Everybody);
[[nodiscard]] bool    GetExists(const std::filesystem::path& file);

// Deletes both copies, because the backup would restore the document. False if there was none.
bool Delete(const std::filesystem::path& file);

// Moves both copies of an unreadable document away. After that it is missing, and can be written again.
[[nodiscard]] bool Abandon(const std::filesystem::path& file);
}
