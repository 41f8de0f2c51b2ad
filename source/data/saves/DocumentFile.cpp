/*
 * Keeps a document in two copies, so that one damaged or missing copy doesn't lose it. Load offers
 * the file to the parser first and the backup only if the file fails, then derives one outcome
 * from both results. Write renews the file before the backup. Delete and Abandon handle both,
 * because a copy left behind would be found by the next Load.
 */
#include "data/saves/DocumentFile.h"

#include "engine/Log.h"

#include <fmt/format.h>

namespace
{
using ReadStatus = FileContent::Status;

constexpr std::string_view BackupFolder         = "Backup";
// 64 * 1,048,576 = 67,108,864 bytes, the limit given to TryReadFile for each copy.
constexpr std::uint64_t    LargestDocumentBytes = 64u << 20;

std::filesystem::path GetBackup(const std::filesystem::path& file)
{
    return file.parent_path() / BackupFolder / file.filename();
}

bool GetIsOnDisk(const std::filesystem::path& file)
{
    std::error_code ignored;
    return std::filesystem::exists(std::filesystem::symlink_status(file, ignored));
}

// Bytes that `parse` refuses count as damaged.
FileContent ReadCopy(const std::filesystem::path& copy, const DocumentFile::Parser& parse)
{
    FileContent content = TryReadFile(copy, LargestDocumentBytes);
    if (content.status != ReadStatus::Read)
        return content;
    if (const std::optional<std::string> problem = parse(content.bytes))
    {
        Log::Error(fmt::format("The saved {} can't be used: {}. It is set aside.", copy.string(), *problem));
        content.status = ReadStatus::Unfit;
    }
    return content;
}

// Returns true if nothing is left in the copy's place.
bool SetAside(const std::filesystem::path& file, const std::filesystem::path& copy, ReadStatus status)
{
    const char* const ending = status == ReadStatus::Unreadable ? ".unreadable" : ".damaged";
    // An absent copy counts as moved, so callers needn't check first. A damaged "Saves/A.dat" goes
    // to "Saves/Backup/A.dat.damaged".
    return !GetIsOnDisk(copy) || MoveAside(copy, GetBackup(file).string() + ending);
}
}

DocumentFile::Outcome DocumentFile::Load(const std::filesystem::path& file, const Parser& parse, Readers readers)
{
    const ReadStatus first = ReadCopy(file, parse).status;
    if (first == ReadStatus::Read)
        return Outcome::Loaded;

    const FileContent backup = ReadCopy(GetBackup(file), parse);
    if (first == ReadStatus::Missing && backup.status == ReadStatus::Missing)
        return Outcome::Missing;
    if (backup.status == ReadStatus::Read)
    {
        // The bad file must leave before the backup's bytes are written to its path, or it would
        // be overwritten.
        if (!SetAside(file, file, first))
            return Outcome::Unreadable;
        if (!WriteFile(file, BytesView(backup.bytes), readers))
            Log::Warning(fmt::format("Until the next save, only the backup holds {}.", file.string()));
        return Outcome::Restored;
    }
    // Neither copy was usable. An unreadable one may work later, so both stay where they are.
    if (first == ReadStatus::Unreadable || backup.status == ReadStatus::Unreadable)
        return Outcome::Unreadable;
    return SetAside(file, file, first) && SetAside(file, GetBackup(file), backup.status) ? Outcome::Lost : Outcome::Unreadable;
}

bool DocumentFile::Write(const std::filesystem::path& file, BytesView bytes, Readers readers)
{
    // If this fails, the backup isn't touched and still holds the save before.
    if (!WriteFile(file, bytes, readers))
        return false;
    if (!WriteFile(GetBackup(file), bytes, readers))
        Log::Warning(fmt::format("{} is saved, but its backup is still the one before.", file.string()));
    return true;
}

bool DocumentFile::GetExists(const std::filesystem::path& file)
{
    return GetIsOnDisk(file) || GetIsOnDisk(GetBackup(file));
}

bool DocumentFile::Delete(const std::filesystem::path& file)
{
    std::error_code ignored;
    // The backup goes first: if the program ends between the two calls, the file itself is left,
    // not a lone backup.
    const bool      hadBackup = std::filesystem::remove(GetBackup(file), ignored);
    return std::filesystem::remove(file, ignored) || hadBackup;
}

bool DocumentFile::Abandon(const std::filesystem::path& file)
{
    return SetAside(file, file, ReadStatus::Unreadable) && SetAside(file, GetBackup(file), ReadStatus::Unreadable);
}
