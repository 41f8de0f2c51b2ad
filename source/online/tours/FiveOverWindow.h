#pragma once

#include <cstdint>
#include <string>

struct LimitedTimeData;

// Whether matches of five overs are played now, and for how long.
struct FiveOverWindow
{
    bool         isOpen  = false;
    std::int64_t seconds = 0;  // until that changes; 0: it won't

    std::string GetWords() const;  // "ENDS IN 01:59:30"
};

FiveOverWindow GetWindow(const LimitedTimeData& times, std::int64_t now);
