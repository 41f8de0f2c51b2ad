#pragma once

#include "core/defines/FielderType.h"
#include "match/fielding/Gathering.h"

#include <optional>
#include <span>
#include <vector>

// Somebody who is in the field when a ball is hit.
struct FieldPlayer
{
    enum class Role { Fielder, Bowler, Keeper };

    Role        role  = Role::Fielder;
    Vector3     place = Zero;
    FielderType type  = FielderType::None;
    float       busy  = 0;  // seconds until he can react: he has just dropped the ball
};

// What else decides a chase.
struct ChaseSituation
{
    float fielderDelayInnerCircle = 0.5f;  // seconds until a fielder runs
    float fielderDelayOuterCircle = 0.45f;

    bool isOffBat        = true;
    bool isSpinner       = false;
    bool isShortLegSpent = false;  // he has had his share of catches in this innings
    bool isOnline        = false;  // the bowler then leaves catches alone, and a hard hit takes the ring by surprise
};

// A close fielder who is beaten.
struct ChaseMiss
{
    std::size_t player = 0;
    Gathering   attempt;
    bool        isShielding = false;  // under a helmet he takes cover instead
};

// Who does what about a ball that was hit. Players are named by their index in the list given to PlanChase.
struct ChasePlan
{
    // A fielder who runs but won't take the ball.
    struct Support
    {
        std::size_t player      = 0;
        Vector3     place       = Zero;
        float       stopsWithin = 0;      // metres of it
        bool        isLeaving   = false;  // he only waves it on to the man in the deep
    };

    using Miss = ChaseMiss;

    std::optional<std::size_t> taker;  // none: it goes over the rope
    Gathering                  gathering;
    std::vector<Support>       supports;  // with the taker, two at most
    std::optional<Miss>        miss;
    bool                       willHitStumps = false;  // the striker's, unless somebody stops it
};

bool GetIsCloseFielder(FielderType type);  // to the bat
bool GetIsSlip(FielderType type);
bool GetIsHelmetFielder(FielderType type);

struct TakeBook
{
    FielderTakes fielders, keeper;
};

// The keeper takes an edge that carries to him, and the bowler what comes back gently along the pitch. Otherwise the fielder
// goes who is nearest to where he can meet the ball.
ChasePlan PlanChase(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes,
                    const ChaseSituation& situation = {});

// How the keeper takes a ball from where he stands. None if it passes outside his catch grid.
inline constexpr float   TakenInFront = 0.4f;  // metres before somebody who waits for the ball
std::optional<Gathering> FindKeepersTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes);
