#pragma once

#include "engine/files/Bytes.h"
#include "engine/files/Files.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

// A saved document on the disk. It is kept twice: the file itself, and a copy of the last good save in the folder "Backup"
// beside it. A file that can't be used is never written over: it is moved into that folder, as NAME.damaged or
// NAME.unreadable.
namespace DocumentFile
{
enum class Outcome {
    Missing,
    Loaded,
    Restored,    // from the backup
    Lost,        // both copies are damaged, and set aside
    Unreadable,  // the system refuses, perhaps only for now. Nothing was touched, and nothing may be written
};

// Takes a document's bytes, or says what is wrong with them.
using Parser = std::function<std::optional<std::string>(BytesView bytes)>;

[[nodiscard]] Outcome Load(const std::filesystem::path& file, const Parser& parse, Readers readers = Readers::Everybody);
[[nodiscard]] bool    Write(const std::filesystem::path& file, BytesView bytes, Readers readers = Readers::Everybody);
[[nodiscard]] bool    GetExists(const std::filesystem::path& file);

// Both copies, or the backup would bring the document back. False if there was none.
bool Delete(const std::filesystem::path& file);

// Gives up on an unreadable document: sets both copies aside. Afterwards it is missing and may be written.
[[nodiscard]] bool Abandon(const std::filesystem::path& file);
}
