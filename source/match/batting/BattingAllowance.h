#pragma once

#include <string>

class GameDataReader;

// What makes a shot easy or hard for a person.
struct BattingConditions
{
    std::string difficulty;
    float       runRate      = 0;  // of the innings: it counts in limited overs
    float       confidence   = 0;  // of the striker: it counts in Tests
    float       technique    = 0;  // his too: online nothing else counts
    bool        isTest       = false;
    bool        isOnline     = false;
    bool        isHelmetView = false;
    bool        isForcedOut  = false;  // on EASY, now and then, for a batsman with many runs
    float       batTiming    = 1;      // of the bat in his kit bag
};

struct BattingAllowance
{
    float manipulation = 0;  // seconds by which a shot slips, for each point that his technique lacks
    float batScale     = 1;
    float range        = 0;  // half the timing window, as a part of the time that the ball still needs
    float fixedSeconds = 0;  // in place of that, for a forced dismissal

    float GetHalfWindow(float secondsToBatsman) const { return fixedSeconds > 0 ? fixedSeconds : range * secondsToBatsman; }
};

BattingAllowance GetBattingAllowance(const GameDataReader& tables, const BattingConditions& conditions);
