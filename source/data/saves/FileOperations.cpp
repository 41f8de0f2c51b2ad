#include "data/saves/FileOperations.h"

#include "core/logging/FileUtils.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"

namespace
{
// None for a name that leads elsewhere, or to the whole folder.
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
}

namespace Utils
{
bool FileOperations::SaveObjectToBinary(std::string_view key, const Type& type, const void* object)
{
    const auto                 file  = FindFile(key);
    const std::optional<Bytes> bytes = WriteGraph(type, object);
    return file && bytes && WriteFile(*file, *bytes);
}

bool FileOperations::ReadObjectFromBinary(std::string_view key, const Type& type, void* object)
{
    const auto                 file  = FindFile(key);
    const std::optional<Bytes> bytes = file ? ReadFile(*file) : std::nullopt;
    if (!bytes)
        return false;
    const std::optional<std::string> problem = ReadGraph(*bytes, type, object);
    if (problem)
        Log::Error("The file of " + std::string(key) + " can't be used: " + *problem + ". The game goes on without it.");
    return !problem;
}

bool FileOperations::DeleteFolder(std::string_view folder)
{
    const auto path = Find(folder);
    if (!path)
        return false;
    std::error_code error;
    std::filesystem::remove_all(*path, error);
    if (error)
        Log::Error("Can't delete " + path->string() + ": " + error.message() + ". It stays.");
    return !error;
}
}
