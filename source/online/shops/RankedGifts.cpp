#include "online/shops/RankedGifts.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"

#include <numeric>

namespace
{
constexpr std::int64_t SecondsOfADay = 24 * 3600;
}

RankedCards GiveGift(const RankedGift& gift)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    team.Change([&gift](RankedUserModel& model) {
        model.mc += gift.mc;
        model.mp += gift.mp;
    });
    if (gift.card == RankedCardType::None)
        return {};
    RankedPlayerPicker picker(team.GetPlayerList(), team.GetInventory(), Random::Other());
    picker.allowDuplicates  = false;
    const RankedCards cards = picker.GetPlayers(std::map<RankedCardType, int>{ { gift.card, 1 } });
    team.AddPlayers(cards);
    return cards;
}

RankedGift RankedCalendar::GetGift(int day)
{
    using enum RankedCardType;
    constexpr RankedCardType Weeks[]{ Silver, Gold, Gold, Platinum };
    constexpr int            Week = 7;
    if (day == Days - 1)
        return { .card = Hero };
    if (day % Week == Week - 1)
        return { .card = Weeks[day / Week] };
    return day % 2 == 0 ? RankedGift{ .mc = 200 + 50 * day } : RankedGift{ .mp = 10 + day };
}

std::optional<int> RankedCalendar::GetDay(const RankedUserModel& model, std::int64_t now)
{
    if (model.MPDailyRewardStartDate == 0)
        return 0;
    const std::int64_t passed = (now - model.MPDailyRewardStartDate) / SecondsOfADay;
    if (passed < 1)
        return {};
    return passed >= 2 || model.MPDailyRewardAchivedInDay >= Days ? 0 : model.MPDailyRewardAchivedInDay;
}

RankedCards RankedCalendar::Collect(std::int64_t now)
{
    RankedDataUpdater&       team = RankedDataUpdater::Instance();
    const std::optional<int> day  = team.GetModel() ? GetDay(*team.GetModel(), now) : std::nullopt;
    if (!day)
        return {};
    team.Change([&](RankedUserModel& model) {
        model.MPDailyRewardAchivedInDay = *day + 1;
        model.MPDailyRewardStartDate    = now;
    });
    return GiveGift(GetGift(*day));
}

bool RankedWheel::GetIsFree(const RankedUserModel& model, std::int64_t now)
{
    return now >= model.next_spin_dt;
}

std::optional<RankedWheel::Result> RankedWheel::Spin(std::int64_t now, Random& random)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    if (!team.GetModel())
        return {};
    if (GetIsFree(*team.GetModel(), now))
        team.Change([now](RankedUserModel& model) { model.next_spin_dt = now + SecondsOfADay; });
    else if (!team.UpdateCurrency(0, -PriceMP))
        return {};

    const float all   = std::accumulate(Wedges.begin(), Wedges.end(), 0.0f,
                                        [](float sum, const Wedge& wedge) { return sum + wedge.probability; });
    float       at    = random.Float(0, all);
    std::size_t drawn = 0;
    while (drawn + 1 < Wedges.size() && at >= Wedges[drawn].probability)
        at -= Wedges[drawn++].probability;
    return Result{ drawn, GiveGift(Wedges[drawn].gift) };
}
