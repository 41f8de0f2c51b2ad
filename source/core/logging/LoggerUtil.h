#pragma once

#include <string_view>

// Debug messages. GameManager switches them off at the start: to read them, set logEnabled there. Errors of players and servers go
// to engine/Log.h, which always logs.
class LoggerUtil
{
public:
    static inline bool logEnabled = false;

    static void Log(std::string_view message);
    static void LogError(std::string_view message);
};
