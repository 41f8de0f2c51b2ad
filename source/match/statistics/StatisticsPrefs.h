#pragma once

#include "engine/Math.h"

#include <array>
#include <string>
#include <vector>

// The data for the graphs of a match. StatsManager keeps it.

// Two batsmen together. The first is the one who is higher in the order; without a name there was no partnership.
struct partnerShipData
{
    std::string firstPlayerName;
    int         firstPlayerIndex = 0;  // the batsman's place in the order
    int         firstPlayerRuns  = 0;
    int         firstPlayerBalls = 0;
    std::string secondPlayerName;
    int         secondPlayerIndex = 0;
    int         secondPlayerRuns  = 0;
    int         secondPlayerBalls = 0;
    int         partnershipRuns   = 0;  // extras among them
    int         partnershipBalls  = 0;
    int         partnershipExtras = 0;
};

// One over.
struct ManhattanData
{
    int overNumber    = 0;  // from 1
    int WicketsFallen = 0;
    int runsScored    = 0;
};

// One scoring shot. Metres and metres a second.
struct WagonWheelData
{
    int     ballNumber                 = 0;  // of the innings, from 1
    int     runsScored                 = 0;
    int     battingPlayerID            = 0;
    int     battingPosition            = 0;
    bool    isBoundary                 = false;
    Vector3 ballInitialPosition        = Vector3(0);
    Vector3 ballInitialVelocity        = Vector3(0);
    Vector3 ballFilderInteractionPoint = Vector3(0);  // where a fielder met the ball
};

// One delivery, with enough data to draw its way.
struct HawkEyeData
{
    int     ballNumber         = 0;  // of the over; 0 for an extra
    int     runsScored         = 0;
    bool    isWicketFallen     = false;
    int     bowlerType         = 0;  // 1 fast, 2 spin; 0 for an empty slot
    float   speedKmh           = 0;
    Vector3 releasePoint       = Vector3(0);
    Vector3 initialVelocity    = Vector3(0);
    Vector3 pitchPointPosition = Vector3(0);
    Vector3 velocitypostBounce = Vector3(0);
    Vector3 stumpsPoint        = Vector3(0);  // where the ball would have reached the line of the stumps untouched
};

using Partnerships = std::array<partnerShipData, 10>;  // one for each wicket
using HawkEyeOver  = std::array<HawkEyeData, 8>;       // its six balls, then two extras

// For a match with two innings, saved beside it.
struct StatisticsPrefs
{
    Partnerships                PartnershipDataFirstInning;
    Partnerships                PartnershipDataSecondInning;
    std::vector<ManhattanData>  ManhattanDataFirstInning;
    std::vector<ManhattanData>  ManhattanDataSecondInning;
    std::vector<WagonWheelData> WagonWheelDataFirstInning;
    std::vector<WagonWheelData> WagonWheelDataSecondInning;
    HawkEyeOver                 HawkEyeDataOver;
};

// For a Test match.
struct _Stats_Pref_Test_ : StatisticsPrefs
{
    Partnerships                PartnershipDataThirdInning;
    Partnerships                PartnershipDataFourthInning;
    std::vector<ManhattanData>  ManhattanDataThirdInning;
    std::vector<ManhattanData>  ManhattanDataFourthInning;
    std::vector<WagonWheelData> WagonWheelDataThirdInning;
    std::vector<WagonWheelData> WagonWheelDataFourthInning;
};
