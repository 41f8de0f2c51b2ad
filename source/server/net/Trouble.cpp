#include "server/net/Trouble.h"

#include "engine/Log.h"

void Trouble::Count(const std::string& problem, std::int64_t seconds)
{
    const std::lock_guard lock(m_Mutex);
    m_LastSeconds = seconds;
    ++m_Count;
    if (m_Problems.size() < MostLines && m_Problems.insert(problem).second)
        Log::Error(problem);
}

void Trouble::Watch(std::int64_t seconds)
{
    const std::lock_guard lock(m_Mutex);
    // The clock may be set back.
    if (m_Count == 0 || std::abs(seconds - m_LastSeconds) < QuietSeconds)
        return;
    Log::Info(m_Ending + " It had happened " + std::to_string(m_Count) + " times.");
    m_Count = 0;
    m_Problems.clear();
}
