#pragma once

#include "core/defines/RankedTypes.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <array>
#include <cstdint>
#include <optional>

struct RankedUserModel;

// What the team is given for nothing, or for a spin of the wheel: money, or a player of some kind.
struct RankedGift
{
    int            mc = 0, mp = 0;
    RankedCardType card = RankedCardType::None;
};

RankedCards GiveGift(const RankedGift& gift);  // the player, if it is one

// A calendar of gifts for consecutive days. Whoever misses one begins anew.
namespace RankedCalendar
{
constexpr int Days = 31;

RankedGift         GetGift(int day);                                        // from 0
std::optional<int> GetDay(const RankedUserModel& model, std::int64_t now);  // none if today's was taken. Unix seconds
RankedCards        Collect(std::int64_t now);
}

// Eight wedges. A spin costs money of the team, but for one free spin a day.
namespace RankedWheel
{
struct Wedge
{
    RankedGift gift;
    float      probability;
};
constexpr std::array<Wedge, 8> Wedges{ { { { .mc = 300 }, 24 },
                                         { { .card = RankedCardType::Bronze }, 20 },
                                         { { .mp = 20 }, 16 },
                                         { { .card = RankedCardType::Silver }, 12 },
                                         { { .mc = 1500 }, 10 },
                                         { { .card = RankedCardType::Gold }, 6 },
                                         { { .mp = 80 }, 5 },
                                         { { .card = RankedCardType::Platinum }, 2 } } };
constexpr int                  PriceMP = 30;

bool GetIsFree(const RankedUserModel& model, std::int64_t now);
// Pays, draws and gives at once, so that closing the game loses nothing. None if the team can't pay.
struct Result
{
    std::size_t wedge = 0;
    RankedCards cards;
};
std::optional<Result> Spin(std::int64_t now, Random& random);
}
