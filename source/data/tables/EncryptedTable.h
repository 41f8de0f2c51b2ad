#pragma once

#include "engine/reflection/TypeBuilder.h"

#include <optional>
#include <string>
#include <string_view>

// Reads a packed table by its path without extension: "Data/StadiumData". Tables are ASCII; other bytes become "?". None, with
// the table's name in the log, if it is missing or damaged.
[[nodiscard]] std::optional<std::string> GetEncryptedData(std::string_view path);

bool LoadTable(std::string_view path, const Type& type, void* table);

// Reads a record or a list of records. If that fails, it returns false, logs the table's name and doesn't change `table`.
template <class T>
[[nodiscard]] bool LoadTable(std::string_view path, T& table)
{
    T fresh;
    if (!LoadTable(path, DescribedType<T>(), &fresh))
        return false;
    table = std::move(fresh);
    return true;
}
