/*
 * Writes each message to standard error and then to the listener, under one mutex, so that lines
 * from several threads don't mix. Errors go on to ErrorWatch after that, so filtered ones are
 * written too.
 */
#include "engine/Log.h"

#include "engine/ErrorWatch.h"

#include <cstdio>
#include <ctime>
#include <mutex>

namespace
{
std::mutex    s_Mutex;
Log::Listener s_Listener;
bool          s_HasTimes = false;

void Write(Log::Level level, const char* prefix, std::string_view message)
{
    const std::lock_guard lock(s_Mutex);
    char                  time[32] = "";
    if (const std::time_t now = std::time(nullptr); s_HasTimes)
        std::strftime(time, sizeof(time), "%F %TZ ", std::gmtime(&now));
    // The length is passed along because a string_view needn't end with a zero.
    std::fprintf(stderr, "%s%s%.*s\n", time, prefix, static_cast<int>(message.size()), message.data());
    if (s_Listener)
        s_Listener(level, message);
}
}

void Log::Info(std::string_view message)
{
    Write(Level::Info, "", message);
}

void Log::Warning(std::string_view message)
{
    Write(Level::Warning, "Warning: ", message);
}

void Log::Error(std::string_view message)
{
    Write(Level::Error, "Error: ", message);
    ErrorWatch::Report(message);
}

void Log::ShowTimes()
{
    const std::lock_guard lock(s_Mutex);
    s_HasTimes = true;
}

void Log::SetListener(Listener listener)
{
    const std::lock_guard lock(s_Mutex);
    s_Listener = std::move(listener);
}
