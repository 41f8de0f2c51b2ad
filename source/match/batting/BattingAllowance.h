#pragma once

#include <string>

class GameDataReader;

// What makes a shot easy or hard for the player.
struct BattingConditions
{
    std::string difficulty;
    float       runRate      = 0;  // of the innings; only matters in limited overs
    float       confidence   = 0;  // of the striker; only matters in Tests
    float       technique    = 0;  // of the striker; online, the only thing that matters
    bool        isTest       = false;
    bool        isOnline     = false;
    bool        isHelmetView = false;
    bool        isForcedOut  = false;  // on EASY, now and then, for a batsman with many runs
    float       batTiming    = 1;      // of the bat in the kit bag
};

struct BattingAllowance
{
    float manipulation = 0;  // seconds by which a shot is off, for each point of missing technique
    float batScale     = 1;
    float range        = 0;  // half the timing window, as a part of the time that the ball still needs
    float fixedSeconds = 0;  // used in place of `range` for a forced dismissal

    float GetHalfWindow(float secondsToBatsman) const { return fixedSeconds > 0 ? fixedSeconds : range * secondsToBatsman; }
};

BattingAllowance GetBattingAllowance(const GameDataReader& tables, const BattingConditions& conditions);
