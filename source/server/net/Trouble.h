#pragma once

#include <cstdint>
#include <mutex>
#include <set>
#include <string>

// Logs a problem that occurs again and again, such as refusals under load: a message when it starts, one for each further
// cause, and one with the count when it hasn't occurred for a while. Thread-safe.
class Trouble
{
public:
    static constexpr std::int64_t QuietSeconds = 60;  // games that were refused try again in between
    static constexpr std::size_t  MostLines    = 10;  // because a cause may contain a name or a number

    explicit Trouble(std::string ending)
        : m_Ending(std::move(ending))
    {}

    void Count(const std::string& problem, std::int64_t seconds);
    void Watch(std::int64_t seconds);  // call it regularly

private:
    std::string           m_Ending;
    std::set<std::string> m_Problems;  // logged since it began
    std::int64_t          m_Count = 0, m_LastSeconds = 0;
    std::mutex            m_Mutex;
};
