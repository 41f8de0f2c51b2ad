#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <functional>

// For detecting changes only. These hashes are never sent to other machines.
inline std::uint64_t HashOf(BytesView bytes)
{
    return std::hash<std::string_view>()(AsText(bytes));
}
