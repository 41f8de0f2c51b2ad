#pragma once

#include "core/defines/FielderType.h"
#include "match/fielding/Gathering.h"

#include <optional>
#include <span>
#include <vector>

// A player of the fielding side when a ball is hit.
struct FieldPlayer
{
    enum class Role { Fielder, Bowler, Keeper };

    Role        role  = Role::Fielder;
    Vector3     place = Zero;
    FielderType type  = FielderType::None;
    float       busy  = 0;  // seconds until the fielder can react, after dropping the ball
};

// The rest of what decides a chase.
struct ChaseSituation
{
    float fielderDelayInnerCircle = 0.5f;  // seconds until a fielder runs
    float fielderDelayOuterCircle = 0.45f;

    bool isOffBat          = true;
    bool isSpinner         = false;
    bool isComputerBatting = false;
    bool isShortLegSpent   = false;  // the short leg has already taken his share of catches in this innings
    bool isOnline          = false;  // bowlers don't catch, and hard hits surprise the inner ring
};

// A close fielder who can't stop the ball.
struct ChaseMiss
{
    std::size_t player = 0;
    Gathering   attempt;
    bool        isShielding = false;  // a fielder with a helmet takes cover instead of reaching for the ball
};

// Which players go for a ball that was hit. They are named by their index in the list given to PlanChase.
struct ChasePlan
{
    // A fielder who runs, but won't take the ball.
    struct Support
    {
        std::size_t player      = 0;
        Vector3     place       = Zero;
        float       stopsWithin = 0;      // metres from the ball
        bool        isLeaving   = false;  // leaves the ball to the fielder in the deep, with a wave
    };

    using Miss = ChaseMiss;

    std::optional<std::size_t> taker;  // none: the ball goes over the rope
    Gathering                  gathering;
    std::vector<Support>       supports;  // with the taker, two at most
    std::optional<Miss>        miss;
    bool                       willHitStumps = false;  // the striker's stumps, unless a fielder stops the ball
    bool                       isCloseIn     = false;  // fielded so near the bat that the computer's batsmen won't run
};

bool GetIsCloseFielder(FielderType type);  // to the bat
bool GetIsSlip(FielderType type);
bool GetIsHelmetFielder(FielderType type);

struct TakeBook
{
    FielderTakes fielders, keeper;
};

// The keeper takes an edge that carries to him, and the bowler a ball that comes back slowly along the pitch. Otherwise it is
// the fielder who is nearest to the place where he can meet the ball.
ChasePlan PlanChase(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes,
                    const ChaseSituation& situation = {});

// How the keeper takes a ball from where he stands. None if the ball passes outside his catch grid.
inline constexpr float   TakenInFront = 0.4f;  // metres in front of a waiting fielder, where the hands meet the ball
std::optional<Gathering> FindKeepersTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes);

// Where a ball runs past a fielder of the inner ring who can't stop it, if that is only a few steps away.
std::optional<Vector3> FindGapBeside(const FieldPlayer& fielder, const BallPath& path, const ChasePlan& plan);
