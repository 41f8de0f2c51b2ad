/*
 * Keeps small records and lists of numbers in files under the game's folder, and lists or deletes
 * files there. The public functions turn a key or folder name into a path through Find, which
 * refuses places outside, and leave most of the disk work to the helpers Read, Write and Delete.
 * Nothing is remembered between calls.
 */
#include "data/saves/FileOperations.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"

#include <bit>

// The number 1 must lie in the file as 01 00 00 00, since the two functions for numbers copy raw
// memory.
static_assert(std::endian::native == std::endian::little, "numbers are written as they lie in memory");

namespace
{
// None if the path leads out of the game's folder, or is the folder itself.
std::optional<std::filesystem::path> Find(std::string_view path)
{
    const std::optional<std::filesystem::path> found = JoinInside(FileUtils::GetPersistentPath(), path);
    if (!found)
        Log::Error("\"" + std::string(path) + "\" names nothing in the game's folder. It is left alone.");
    return found;
}

std::optional<std::filesystem::path> FindFile(std::string_view key)
{
    return Find(std::string(key) + ".bin");
}

bool Delete(const std::filesystem::path& path)
{
    std::error_code error;
    // Works for a file and for a folder with all its content. A path that doesn't exist sets no
    // error, so deleting nothing counts as success.
    std::filesystem::remove_all(path, error);
    if (error)
        Log::Error("Can't delete " + path.string() + ": " + error.message() + ". It stays.");
    return !error;
}

bool Write(std::string_view key, BytesView bytes)
{
    const auto file = FindFile(key);
    return file && WriteFile(*file, bytes);
}

std::optional<Bytes> Read(std::string_view key)
{
    const auto           file  = FindFile(key);
    std::optional<Bytes> bytes = file ? ReadFile(*file) : std::nullopt;
    if (!bytes)
        LoggerUtil::Log(std::string(key) + "\n Cannot open file.");
    return bytes;
}
}

namespace Utils
{
bool FileOperations::SaveObjectToBinary(std::string_view key, const Type& type, const void* object)
{
    // The record is converted before the file is touched, so a failure here leaves the old file.
    const std::optional<Bytes> bytes = WriteGraph(type, object);
    return bytes && Write(key, *bytes);
}

bool FileOperations::ReadObjectFromBinary(std::string_view key, const Type& type, void* object)
{
    const std::optional<Bytes> bytes = Read(key);
    if (!bytes)
        return false;
    // Writes straight into the object, which may be half filled after a problem. Callers must then
    // discard it, as the template in the header does.
    const std::optional<std::string> problem = ReadGraph(*bytes, type, object);
    if (problem)
        Log::Error("The file of " + std::string(key) + " can't be used: " + *problem + ". The game goes on without it.");
    return !problem;
}

bool FileOperations::SaveDataInBinary(std::string_view key, const std::vector<std::int32_t>& numbers)
{
    return Write(key, std::as_bytes(std::span(numbers)));
}

std::optional<std::vector<std::int32_t>> FileOperations::ReadDataFromBinary(std::string_view key)
{
    const std::optional<Bytes> bytes = Read(key);
    if (!bytes)
        return std::nullopt;
    // No count is stored; it follows from the size: 12 bytes give 3 numbers. The division rounds
    // down, so the copy below stays inside both buffers.
    std::vector<std::int32_t> numbers(bytes->size() / sizeof(std::int32_t));
    std::ranges::copy_n(bytes->begin(), static_cast<std::ptrdiff_t>(numbers.size() * sizeof(std::int32_t)),
                        std::as_writable_bytes(std::span(numbers)).begin());
    return numbers;
}

bool FileOperations::DeleteDataFromBinary(std::string_view key)
{
    const auto file = FindFile(key);
    return file && Delete(*file);
}

std::vector<FileOperations::FileInfo> FileOperations::GetFiles(std::string_view folder)
{
    std::vector<FileInfo> files;
    if (const auto path = Find(folder))
        for (const std::string& name : ListFiles(*path))
        {
            // The file may vanish after it was listed. With an error code this call doesn't throw,
            // and the file is left out.
            std::error_code      error;
            const std::uintmax_t size = std::filesystem::file_size(*path / name, error);
            if (!error)
                files.push_back({ name, size });
        }
    return files;
}

bool FileOperations::DeleteFolder(std::string_view folder)
{
    const auto path = Find(folder);
    return path && Delete(*path);
}

bool FileOperations::DeleteFiles(std::string_view folder, const std::vector<std::string>& keptNames)
{
    const auto path = Find(folder);
    if (!path)
        return false;
    // One failure doesn't stop the loop: the other files are still deleted, and the result is
    // false.
    bool isDone = true;
    for (const std::string& name : ListFiles(*path))
        if (std::ranges::find(keptNames, name) == keptNames.end())
            isDone &= Delete(*path / name);
    return isDone;
}
}
