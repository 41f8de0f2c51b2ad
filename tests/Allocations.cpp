#include "tests/Allocations.h"

#include <cstdlib>
#include <new>

namespace
{
thread_local std::size_t s_Count = 0;
}

std::size_t CountAllocations()
{
    return s_Count;
}

void* operator new(std::size_t size)
{
    ++s_Count;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}
