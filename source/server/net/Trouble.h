#pragma once

#include <cstdint>
#include <mutex>
#include <string>

// Logs a problem that occurs again and again, such as refusals under load: a message when it starts, and another one with the
// count when it hasn't occurred for a while. Thread-safe.
class Trouble
{
public:
    static constexpr std::int64_t QuietSeconds = 10;

    explicit Trouble(std::string ending)
        : m_Ending(std::move(ending))
    {}

    void Count(const std::string& problem, std::int64_t seconds);
    void Watch(std::int64_t seconds);  // call it regularly

private:
    std::string  m_Ending;
    std::int64_t m_Count = 0, m_LastSeconds = 0;
    std::mutex   m_Mutex;
};
