#include "online/match/BallStep.h"

#include "engine/reflection/Reflect.h"

#include <algorithm>
#include <initializer_list>

REFLECT_ENUM(BallStep, Loading, Asking, Meeting, Armed, Live, Deciding, Scoring, Between, Over)

bool GetMayFollow(BallStep step, BallStep next)
{
    using enum BallStep;
    const auto isOneOf = [next](std::initializer_list<BallStep> steps) { return std::ranges::count(steps, next) > 0; };
    // From every step the match may end, and every device may have to ask the others for the match.
    if (isOneOf({ Asking, Over }))
        return step != Over;
    switch (step)
    {
    case Loading: return isOneOf({ Meeting });
    case Asking: return isOneOf({ Between, Meeting });  // Meeting: the others have no match yet either
    case Meeting: return isOneOf({ Between });
    case Armed: return isOneOf({ Live, Between });  // Between: the ball must be bowled again
    case Live: return isOneOf({ Deciding, Scoring, Between });
    case Deciding: return isOneOf({ Scoring, Between });
    case Scoring: return isOneOf({ Between, Meeting });  // Meeting: the ball doesn't count
    case Between: return isOneOf({ Meeting, Armed });
    case Over: return false;
    }
    return false;
}
