#pragma once

#include <cstdint>

// Names one started routine for ever; 0 is none.
enum class RoutineId : std::uint64_t { None = 0 };
