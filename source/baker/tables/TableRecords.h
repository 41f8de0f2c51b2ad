#pragma once

#include "engine/reflection/Type.h"

#include <string_view>

// What a file of content/Data holds, by its path there without ending: "Squad_new/Comets". None if nobody has said: a new
// table needs a line in TableRecords.cpp.
const Type* FindTableRecord(std::string_view path);
