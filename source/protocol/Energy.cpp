#include "protocol/Energy.h"

#include <algorithm>

namespace Protocol
{
int Energy::GetCount(std::int64_t now) const
{
    // An energy that refills in this very second still counts as missing, as in the game's countdown.
    const std::int64_t missing = fullAt > now ? (fullAt - now) / SecondsEach + 1 : 0;
    return static_cast<int>(std::max<std::int64_t>(Most - missing, 0));
}

bool Energy::Change(int amount, std::int64_t now)
{
    if (amount < 0 && GetIsUnlimited(now))
        return true;
    const std::int64_t fullAfterwards = std::max(fullAt, now) - amount * SecondsEach;
    if (fullAfterwards > now + Most * SecondsEach)
        return false;
    fullAt = std::max(fullAfterwards, now);
    return true;
}

void Energy::Subscribe(int days, std::int64_t now)
{
    constexpr std::int64_t SecondsPerDay = 24 * 3600;
    unlimitedUntil                       = std::max(unlimitedUntil, now) + days * SecondsPerDay;
}
}
