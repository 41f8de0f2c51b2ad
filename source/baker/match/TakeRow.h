#pragma once

#include "core/defines/HandType.h"
#include "engine/Math.h"

#include <string>

// How fielders or the keeper take a ball at one place, as Fielders.json and Keeper.json have it. Its clip is made to do that.
struct TakeRow
{
    std::string clip;            // as in the enumeration of what they do: "kRunCatch"
    std::string does;            // one of the takes in content/Takes
    float       seconds = 0;     // until the hands meet the ball
    Vector3     reach   = Zero;  // where they do: to his right, up, and ahead of where the clip began
    Vector2     covers  = Vector2(0);
    HandType    hand    = HandType::kBoth;

    std::string GetClipName() const;  // "RunCatch"
};

std::string GetClipName(const std::string& animation);
