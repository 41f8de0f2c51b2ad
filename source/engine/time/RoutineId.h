#pragma once

#include <cstdint>

// Identifies a started routine uniquely; 0: none.
enum class RoutineId : std::uint64_t { None = 0 };
