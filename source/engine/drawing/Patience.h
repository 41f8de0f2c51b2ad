#pragma once

#include <cstddef>

// The progress of a picture that may take several frames. Drivers compile a shader when it is first used, and only one should
// be compiled per frame.
struct Patience
{
    std::size_t drawnCount = 0;     // pieces that are drawn in any case
    bool        hasAll     = true;  // whether the last attempt drew everything
};
