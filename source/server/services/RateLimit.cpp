#include "server/services/RateLimit.h"

bool RateLimit::Take(const std::string& key, std::int64_t most, std::int64_t now)
{
    const std::lock_guard lock(m_Mutex);
    // "!=" and not ">", because the clock may be set back.
    if (now / m_WindowSeconds != m_Window)
    {
        m_Window = now / m_WindowSeconds;
        m_Counts.clear();
    }
    std::int64_t& count = m_Counts[key];
    if (count >= most)
        return false;
    ++count;
    return true;
}

void RateLimit::GiveBack(const std::string& key)
{
    const std::lock_guard lock(m_Mutex);
    if (const auto found = m_Counts.find(key); found != m_Counts.end() && found->second > 0)
        --found->second;
}

void RateLimit::Add(const std::string& key, std::int64_t amount)
{
    const std::lock_guard lock(m_Mutex);
    m_Counts[key] += amount;
}
