#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <unordered_map>

// Counts by key, within time windows of a fixed length. Each new window starts from 0, which limits the memory. Thread-safe.
class RateLimit
{
public:
    explicit RateLimit(std::int64_t windowSeconds)
        : m_WindowSeconds(windowSeconds)
    {}

    // Returns false if the key has already had `most` in this window; otherwise counts one more.
    [[nodiscard]] bool Take(const std::string& key, std::int64_t most, std::int64_t now);
    void               GiveBack(const std::string& key);
    void               Add(const std::string& key, std::int64_t amount);  // for what is only known after Take

private:
    std::int64_t                                  m_WindowSeconds;
    std::int64_t                                  m_Window = 0;
    std::unordered_map<std::string, std::int64_t> m_Counts;
    std::mutex                                    m_Mutex;
};
