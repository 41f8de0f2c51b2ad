#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <functional>

// Good enough to notice a change; these hashes never leave the machine.
inline std::uint64_t HashOf(BytesView bytes)
{
    return std::hash<std::string_view>()(AsText(bytes));
}
