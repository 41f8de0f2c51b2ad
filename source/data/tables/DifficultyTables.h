#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

class Random;

struct DifficultyRow
{
    std::string Type;  // the name of a difficulty
    float       BatTimingManipulation     = 0;
    float       CollisionScaleReduction   = 0;  // of the bat's size
    float       PerfectTimingManipulation = 0;
    float       RangeReduction            = 0;  // of the timing meter's range
    float       AIRunRateReduction        = 0;  // of what the computer still needs
    float       ForceIncrement            = 0;
};

// From a run rate upwards.
struct GameDifficulty_New : DifficultyRow
{
    float RunRate = 0;
};

// In Tests, from a batsman's confidence upwards.
struct GameDifficulty_New_Test : DifficultyRow
{
    int Confidence = 0;
};

// What the computer wants to score an over when it bats first, by the length of the match.
struct AIRunRate
{
    std::string Type;
    float       Over_2_Min  = 0;
    float       Over_2_Max  = 0;
    float       Over_5_Min  = 0;
    float       Over_5_Max  = 0;
    float       Over_10_Min = 0;
    float       Over_10_Max = 0;
    float       Over_20_Min = 0;
    float       Over_20_Max = 0;
    float       Over_50_Min = 0;
    float       Over_50_Max = 0;
};

// How wide each part of the timing meter is for batsmen of these ratings; or how many percent of its shots the computer
// times so.
struct TimingMeter_ML
{
    int   ratingMin    = 0;
    int   ratingMax    = 0;  // not itself among them
    float Early        = 0;
    float EarlyPerfect = 0;
    float Perfect      = 0;
    float LatePerfect  = 0;
    float Late         = 0;
};

// How much wider or narrower they are for a kind of batsman and shot: 0.1 is a tenth more.
struct TimingMeterMod_ML
{
    Defines::BatsmanType BatsmanCategory = {};
    Defines::ShotType    ShotType        = Defines::ShotType::Push;
    float                Early           = 0;
    float                EarlyPerfect    = 0;
    float                Perfect         = 0;
    float                LatePerfect     = 0;
    float                Late            = 0;
    float                Edges           = 0;
    float                Collision       = 0;
};

// Online a batsman's rating makes the difficulty.
struct MLStatsBaseDifficultyData
{
    int   RatingMin             = 0;
    int   RatingMax             = 0;  // not itself among them
    float BatTimingManipulation = 0;
    float RangeReduction        = 0;
};

struct MLStatsBaseDifficultyDataHolder
{
    std::vector<MLStatsBaseDifficultyData> mLStatsBaseDifficultyDataList;
};

struct ForceOutData
{
    int minRun         = 0;
    int maxRun         = 0;  // among them
    int outProbability = 0;  // percent
};

// On the easiest difficulty nobody should bat for ever: now and then a batsman with many runs gets a shot that is hard to hit.
struct ForceOutDataHolder
{
    std::vector<ForceOutData> forceOutDataList;
    float                     BatTimingManipulation   = 0;
    float                     RangeReduction          = 0;  // seconds
    float                     CollisionScaleReduction = 0;

    bool ActivateForceOut(int score, Random& random) const;
};

// How much of each half of the bat's face only edges the ball, from 0 to 1.
struct GamePlayParams
{
    float HowMuchOfLeftIsEdge  = 0.5f;
    float HowMuchOfRightIsEdge = 0.5f;
};
