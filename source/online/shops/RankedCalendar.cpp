#include "online/shops/RankedCalendar.h"

#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/time/Clock.h"
#include "online/shops/RankedGoods.h"

namespace
{
constexpr std::int64_t SecondsOfADay = 24 * 3600;
}

std::int64_t RankedCalendar::GetNow()
{
    return Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks());
}

RankedGift RankedCalendar::GetGift(int day)
{
    using enum RankedCardType;
    constexpr RankedCardType Weeks[]{ Silver, Gold, Gold, Platinum };
    constexpr int            Week = 7, SpinDay = 3, MC = 4000, MP = 150;
    if (day == Days - 1)
        return { .card = Hero };
    if (day % Week == Week - 1)
        return { .card = Weeks[day / Week] };
    if (day % Week == SpinDay)
        return { .spins = 1 + day / Week };
    return day % 2 == 0 ? RankedGift{ .mc = MC } : RankedGift{ .mp = MP };
}

std::optional<int> RankedCalendar::GetDay(const RankedUserModel& model, std::int64_t now)
{
    const bool         isFirst = model.MPDailyRewardStartDate == 0;
    const std::int64_t passed  = (now - model.MPDailyRewardStartDate) / SecondsOfADay;
    if (!isFirst && Utility::GetCountsForToday(passed))
        return {};
    return (passed != 1 && !isFirst) || model.MPDailyRewardAchivedInDay >= Days ? 0 : model.MPDailyRewardAchivedInDay;
}

RankedCalendar::Collection RankedCalendar::Collect(std::int64_t now)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    if (!team.GetModel())
        return {};
    const std::optional<int> day = GetDay(*team.GetModel(), now);
    if (!day)
        return { Status::AlreadyTaken, {} };

    const RankedGift  gift  = GetGift(*day);
    const RankedCards cards = gift.card == RankedCardType::None ? RankedCards() : DrawCards({ { gift.card, 1 } });
    team.Change([&](RankedUserModel& model) {
        model.MPDailyRewardAchivedInDay = *day + 1;
        // From midnight on, because nobody comes back at the same minute every day.
        model.MPDailyRewardStartDate = now - now % SecondsOfADay;
        model.mc += gift.mc;
        model.mp += gift.mp;
        model.spin_avl += gift.spins;
        GiveCards(model, cards);
    });
    return { Status::OK, cards };
}
