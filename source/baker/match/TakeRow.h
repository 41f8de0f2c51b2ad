#pragma once

#include "core/defines/HandType.h"
#include "engine/Math.h"

#include <string>

// How fielders or the keeper take a ball at one place: a row of Fielders.json or Keeper.json. Its clip is created from it.
struct TakeRow
{
    std::string clip;            // a name of FielderAnimation or KeeperAnimation: "kRunCatch"
    std::string does;            // the name of a take in content/Takes
    float       seconds = 0;     // until the hands meet the ball
    Vector3     reach   = Zero;  // the place of the hands at that time: to his right, up, and ahead, from the start of the clip
    Vector2     covers  = Vector2(0);
    HandType    hand    = HandType::kBoth;

    std::string GetClipName() const;  // "RunCatch"
};

std::string GetClipName(const std::string& animation);
