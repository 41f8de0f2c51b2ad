#pragma once

#include <string_view>

// Debug messages, off by default. Errors of players and servers go to engine/Log.h, which always logs.
class LoggerUtil
{
public:
    static inline bool logEnabled = false;

    static void Log(std::string_view message);
    static void LogError(std::string_view message);
};
