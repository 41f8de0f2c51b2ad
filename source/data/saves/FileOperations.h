#pragma once

#include "engine/reflection/TypeBuilder.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Small records in files of their own, in the game's folder. A key is the file's name. The player's progress belongs in
// GamePrefsManager instead.
//
// Functions return false or nothing if a file can't be used, with a message in the log: only a debug message if it is missing,
// because a new player has none.
namespace Utils::FileOperations
{
[[nodiscard]] bool SaveObjectToBinary(std::string_view key, const Type& type, const void* object);
[[nodiscard]] bool ReadObjectFromBinary(std::string_view key, const Type& type, void* object);

// T is any reflected type.
template <class T>
[[nodiscard]] bool SaveObjectToBinary(std::string_view key, const T& object)
{
    return SaveObjectToBinary(key, DescribedType<T>(), &object);
}
template <class T>
[[nodiscard]] std::optional<T> ReadObjectFromBinary(std::string_view key)
{
    std::optional<T> object(std::in_place);
    if (!ReadObjectFromBinary(key, DescribedType<T>(), &*object))
        object.reset();
    return object;
}

// Writes only the numbers: four bytes each, the lowest byte first.
[[nodiscard]] bool SaveDataInBinary(std::string_view key, const std::vector<std::int32_t>& numbers);
[[nodiscard]] std::optional<std::vector<std::int32_t>> ReadDataFromBinary(std::string_view key);

bool DeleteDataFromBinary(std::string_view key);

struct FileInfo
{
    std::string    fileName;
    std::uintmax_t fileSizeInBytes = 0;
};

// For a folder inside the game's folder, such as "CMS/Textures".
std::vector<FileInfo> GetFiles(std::string_view folder);
bool                  DeleteFolder(std::string_view folder);
bool                  DeleteFiles(std::string_view folder, const std::vector<std::string>& keptNames);
}
