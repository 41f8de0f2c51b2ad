#pragma once

#include "engine/reflection/TypeBuilder.h"

#include <optional>
#include <string>
#include <string_view>

// The text of a packed table, by its path without ending: "Data/StadiumData". Tables keep to ASCII; any other byte reads
// as "?". None, with a message in the log that names the table, if it is missing or damaged.
[[nodiscard]] std::optional<std::string> GetEncryptedData(std::string_view path);

bool LoadTable(std::string_view path, const Type& type, void* table);

// Reads a record or a list of records. False, with a message that names the table, if it can't be used; `table` then stays as
// it was.
template <class T>
[[nodiscard]] bool LoadTable(std::string_view path, T& table)
{
    T fresh;
    if (!LoadTable(path, DescribedType<T>(), &fresh))
        return false;
    table = std::move(fresh);
    return true;
}
