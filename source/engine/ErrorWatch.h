#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

// For tests and scripts that must fail on a logged error. Both classes work during their lifetime, for all threads.

// Gets every error, except those that match an ErrorFilter. Only the newest watch is called. It must not write to the log.
class ErrorWatch
{
public:
    explicit ErrorWatch(std::function<void(std::string_view message)> onError);
    ~ErrorWatch();
    ErrorWatch(const ErrorWatch&)            = delete;
    ErrorWatch& operator=(const ErrorWatch&) = delete;

    // Called by Log::Error.
    static void Report(std::string_view message);

private:
    std::function<void(std::string_view)> m_OnError;
};

// Counts the errors that contain these words, and keeps them from every ErrorWatch. They are still written to the log.
class ErrorFilter
{
public:
    explicit ErrorFilter(std::string words);
    ~ErrorFilter();
    ErrorFilter(const ErrorFilter&)            = delete;
    ErrorFilter& operator=(const ErrorFilter&) = delete;

    const std::string& GetWords() const { return m_Words; }
    int                GetCount() const { return m_Count; }

private:
    friend class ErrorWatch;

    std::string      m_Words;
    std::atomic<int> m_Count = 0;
};
