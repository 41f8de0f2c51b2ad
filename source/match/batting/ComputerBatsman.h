#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"
#include "match/ball/DeliveryKind.h"

struct AIRunRate;
struct BatsmanStats;

// How much the computer's batsmen risk, in the words of ShotChoice.json. In limited overs it ends with Loft, all or nothing. In Tests,
// Defence plays himself in, Loft is well set, and Best attacks to end a dull spell.

// What the batting side needs in this innings.
struct ScoringNeed
{
    float rate           = 0;  // runs an over, from here on
    int   overs          = 20;
    int   balls          = 0;  // bowled already
    bool  isFirstInnings = true;
    bool  isSuperOver    = false;
    bool  isBehind       = false;  // a chase needs more runs than there are balls
    bool  isFreeHit      = false;
};
Defines::AIShotPickCase GetBattingCase(const ScoringNeed& need);

inline constexpr float RateOutOfReach = 28;

// Runs an over, to two decimals.
float GetNeededRate(float runs, int overs, int balls);

// The runs an over that the computer aims for when it bats first. `ambition`, from 0 to 1, is drawn once a match.
float GetWantedRate(const AIRunRate& rates, int overs, float ambition);

// What the approach of a batsman in Tests depends on.
struct TestBatsman
{
    int   runs       = 0;
    int   balls      = 0;
    bool  isTopThree = false;
    float confidence = 0;
};
TestBatsman             MakeTestBatsman(const BatsmanStats& batsman);
Defines::AIShotPickCase GetTestBattingCase(const TestBatsman& batsman);
Defines::AIShotPickCase GetTestBattingCaseOfNonStriker(const TestBatsman& batsman);

// What the side that bats last in a Test does about its target.
enum class TestChase { TakesItsTime, GoesForIt, PlaysForDraw };
TestChase GetTestChase(int runsNeeded, int ballsLeft, int wicketsInHand);

// `oversInADay` also sets how long the batting side accepts a dull spell.
struct TestInnings
{
    int   runs        = 0;
    int   balls       = 0;
    int   oversInADay = 90;
    int   runsInOver  = 0;
    float randomiser  = 0;  // the random value of the ball, from 0 to 1
};
bool GetIsDull(const TestInnings& innings);

EdgeSetUp FindEdgeSetUp(Defines::BowlingDeliveryType previous, Defines::BowlingDeliveryType current);

// Grows with every run and every ball faced.
float GetConfidence(int runs, int balls);
