#pragma once

#include <cstdint>
#include <mutex>
#include <string>

// Something that goes wrong again and again, such as refusals under load. The log has a line when it begins, and one with the count when it
// hasn't happened for a while. Thread-safe.
class Trouble
{
public:
    static constexpr std::int64_t QuietSeconds = 10;

    explicit Trouble(std::string ending)
        : m_Ending(std::move(ending))
    {}

    // Seconds are those of a clock that nobody sets back.
    void Count(const std::string& problem, std::int64_t seconds);
    void Watch(std::int64_t seconds);  // now and then

private:
    std::string  m_Ending;
    std::int64_t m_Count = 0, m_LastSeconds = 0;
    std::mutex   m_Mutex;
};
