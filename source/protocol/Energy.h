#pragma once

#include <cstdint>

namespace Protocol
{
// Challenge energy is kept as the moment at which it is full again, so it refills without anybody counting. Times are Unix seconds.
struct Energy
{
    static constexpr int          Most        = 5;
    static constexpr std::int64_t SecondsEach = 3600;

    std::int64_t fullAt         = 0;
    std::int64_t unlimitedUntil = 0;

    int  GetCount(std::int64_t now) const;
    bool GetIsUnlimited(std::int64_t now) const { return unlimitedUntil > now; }

    // Spends (below 0) or refills. False, and unchanged, if there isn't enough to spend.
    [[nodiscard]] bool Change(int amount, std::int64_t now);
    void               Subscribe(int days, std::int64_t now);
};
}
