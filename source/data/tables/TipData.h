#pragma once

#include <string>

// A short text: a tip, a quick message, a reason for reporting a player.
struct TipData
{
    int         UID = 0;
    std::string Description;
};
