#pragma once

#include <string_view>

// The game's own diagnostic lines, silent unless somebody switches them on. What a player or a server did wrong goes to
// engine/Log.h instead, which always speaks.
class LoggerUtil
{
public:
    static inline bool logEnabled = false;

    static void Log(std::string_view message);
    static void LogError(std::string_view message);
};
