#include "engine/Log.h"

#include "engine/ErrorWatch.h"

#include <cstdio>
#include <mutex>

namespace
{
std::mutex    s_Mutex;
Log::Listener s_Listener;

void Write(Log::Level level, const char* prefix, std::string_view message)
{
    const std::lock_guard lock(s_Mutex);
    std::fprintf(stderr, "%s%.*s\n", prefix, static_cast<int>(message.size()), message.data());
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

void Log::SetListener(Listener listener)
{
    const std::lock_guard lock(s_Mutex);
    s_Listener = std::move(listener);
}
