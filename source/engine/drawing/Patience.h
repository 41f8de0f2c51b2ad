#pragma once

#include <cstddef>

// How far a picture has come that may take several frames. Drivers translate a shader when something is first drawn with it,
// and one translation is enough for a frame.
struct Patience
{
    std::size_t drawnCount = 0;     // of its pieces: at least so many are drawn, whatever it takes
    bool        hasAll     = true;  // the last try got to the end
};
