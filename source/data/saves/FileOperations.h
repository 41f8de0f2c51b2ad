#pragma once

#include "engine/reflection/TypeBuilder.h"

#include <optional>
#include <string_view>

// Small records in files of their own, in the one folder that the game keeps. A key is the bare name of its file. What the
// player earned belongs in a document of GamePrefsManager.
//
// False or none, with a message in the log, for whatever the disk refuses or has damaged. A file that isn't there is only none.
namespace Utils::FileOperations
{
[[nodiscard]] bool SaveObjectToBinary(std::string_view key, const Type& type, const void* object);
[[nodiscard]] bool ReadObjectFromBinary(std::string_view key, const Type& type, void* object);

// Of any reflected type.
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

// Of a folder inside the game's own one, such as "CMS/Textures".
bool DeleteFolder(std::string_view folder);
}
