#pragma once

#include <string>

// A line of words: a tip, a quick message, a reason to report somebody.
struct TipData
{
    int         UID = 0;
    std::string Description;
};
