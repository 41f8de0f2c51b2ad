/*
 * Passes messages to the engine's log while logEnabled is set and drops them otherwise, although
 * callers have already built the text by then.
 */
#include "core/logging/LoggerUtil.h"

#include "engine/Log.h"

void LoggerUtil::Log(std::string_view message)
{
    if (logEnabled)
        ::Log::Info(message);
}

void LoggerUtil::LogError(std::string_view message)
{
    if (logEnabled)
        ::Log::Error(message);
}
