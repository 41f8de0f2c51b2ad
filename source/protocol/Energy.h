#pragma once

#include <cstdint>

namespace Protocol
{
// The challenge energy, stored as the time at which it is full again, so that it refills by itself. Times are in Unix seconds.
struct Energy
{
    static constexpr int          Most        = 5;
    static constexpr std::int64_t SecondsEach = 3600;

    std::int64_t fullAt         = 0;
    std::int64_t unlimitedUntil = 0;

    int  GetCount(std::int64_t now) const;
    bool GetIsUnlimited(std::int64_t now) const { return unlimitedUntil > now; }

    // Spends energy if `amount` is negative, otherwise adds some. Returns false, and changes nothing, if there isn't enough.
    [[nodiscard]] bool Change(int amount, std::int64_t now);
    void               Subscribe(int days, std::int64_t now);
};
}
