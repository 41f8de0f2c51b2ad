#pragma once

#include "core/defines/FielderType.h"
#include "match/fielding/Gathering.h"

#include <optional>
#include <span>

// Somebody who is in the field when a ball is hit.
struct FieldPlayer
{
    enum class Role { Fielder, Bowler, Keeper };

    Role        role  = Role::Fielder;
    Vector3     place = Zero;
    FielderType type  = FielderType::None;
    float       busy  = 0;  // seconds until he can think of it: he has just dropped it
};

// Who does what about a ball that was hit. Players are meant by their number in the list that was asked for.
struct ChasePlan
{
    struct Backing
    {
        std::size_t player = 0;
        Vector3     place  = Zero;  // from where he has the ball if the first one misses it
    };

    std::optional<std::size_t> taker;  // none: it goes over the rope
    Gathering                  gathering;
    std::optional<Backing>     backing;  // only where it may be needed; a ball that nobody stops is chased to the rope
};

bool GetIsCloseFielder(FielderType type);  // to the bat
bool GetIsSlip(FielderType type);
bool GetIsHelmetFielder(FielderType type);

struct TakeBook
{
    FielderTakes fielders, keeper;
};
ChasePlan PlanChase(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes);
