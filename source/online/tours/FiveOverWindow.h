#pragma once

#include <cstdint>
#include <string>

struct LimitedTimeData;

// Whether matches of five overs are available now, and for how long.
struct FiveOverWindow
{
    bool         isOpen  = false;
    std::int64_t seconds = 0;  // until it changes; 0: it never does

    std::string GetWords() const;  // "ENDS IN 01:59:30"
};

FiveOverWindow GetWindow(const LimitedTimeData& times, std::int64_t now);
