#pragma once

#include "engine/reflection/Type.h"

#include <string_view>

// The type of a table's rows, by its path in content/Data without extension: "Squad_new/Comets". Null if it is unknown: add a
// line to TableRecords.cpp for a new table.
const Type* FindTableRecord(std::string_view path);
