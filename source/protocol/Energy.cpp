#include "protocol/Energy.h"

#include <algorithm>

namespace Protocol
{
int Energy::GetCount(std::int64_t now) const
{
    const std::int64_t missing = (std::max<std::int64_t>(fullAt - now, 0) + SecondsEach - 1) / SecondsEach;
    return static_cast<int>(std::max<std::int64_t>(Most - missing, 0));
}

bool Energy::Change(int amount, std::int64_t now)
{
    if (amount < 0 && GetIsUnlimited(now))
        return true;
    if (GetCount(now) + amount < 0)
        return false;
    fullAt = std::max(std::max(fullAt, now) - amount * SecondsEach, now);
    return true;
}

void Energy::Subscribe(int days, std::int64_t now)
{
    constexpr std::int64_t SecondsPerDay = 24 * 3600;
    unlimitedUntil                       = std::max(unlimitedUntil, now) + days * SecondsPerDay;
}
}
