#pragma once

#include "core/defines/RankedTypes.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <cstdint>
#include <optional>

struct RankedUserModel;

// The gift for one day: money, spins of the wheel, or a player of some kind.
struct RankedGift
{
    int            mc = 0, mp = 0, spins = 0;
    RankedCardType card = RankedCardType::None;
};

// The daily gifts. Missing a day starts the calendar again. Times are seconds since 1970 in the player's time zone, where his day
// begins at midnight.
namespace RankedCalendar
{
constexpr int Days = 31;

enum class Status { OK = 200, AlreadyTaken = 302, NotFound = 404 };  // no team
struct Collection
{
    Status      status = Status::NotFound;
    RankedCards cards;
};

std::int64_t       GetNow();
RankedGift         GetGift(int day);                                        // from 0
std::optional<int> GetDay(const RankedUserModel& model, std::int64_t now);  // none if today's was taken
Collection         Collect(std::int64_t now);
}
