#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <unordered_map>

// Counts by key within windows of a fixed length. Each new window forgets all keys, which bounds its memory. Thread-safe.
class RateLimit
{
public:
    explicit RateLimit(std::int64_t windowSeconds)
        : m_WindowSeconds(windowSeconds)
    {}

    // Counts one, unless the key has had `most` in this window.
    [[nodiscard]] bool Take(const std::string& key, std::int64_t most, std::int64_t now);
    void               GiveBack(const std::string& key);

private:
    std::int64_t                                  m_WindowSeconds;
    std::int64_t                                  m_Window = 0;
    std::unordered_map<std::string, std::int64_t> m_Counts;
    std::mutex                                    m_Mutex;
};
