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

// The address sanitizer has one of its own, which would not fit our delete.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept
{
    ++s_Count;
    return std::malloc(size);
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}
