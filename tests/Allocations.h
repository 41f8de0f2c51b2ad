#pragma once

#include <cstddef>

// How often this thread has asked for memory so far.
std::size_t CountAllocations();
