#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <array>
#include <string>
#include <vector>

// What the graphs of a match show. The match feeds them after every ball.
namespace StatsManager
{
// Two batsmen together. Who stands higher in the order is the first of them; without a name the partnership never began.
struct partnerShipData
{
    std::string firstPlayerName;
    int         firstPlayerIndex = 0;  // his place in the order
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
    Vector3 ballFilderInteractionPoint = Vector3(0);  // where a fielder met it
};

// One delivery, as it can be bowled again.
struct HawkEyeData
{
    int                          ballNumber                = 0;  // of the over; 0 for an extra
    int                          runsScored                = 0;
    bool                         isWicketFallen            = false;
    Vector3                      releasePoint              = Vector3(0);
    int                          bowlerType                = 0;  // 1 fast, 2 spin; 0 for none
    float                        speedVariation            = 0;
    bool                         inverseBallParams         = false;  // a left arm's
    float                        spinOrSwingIncreaseFactor = 0;
    Defines::BowlerType          bowlerStatsType           = {};
    Defines::BowlingDeliveryType currentDeliveryType       = Defines::BowlingDeliveryType::kStraight;
    Vector3                      initialVelocity           = Vector3(0);
    Vector3                      velocitypostBounce        = Vector3(0);
    Vector3                      pitchPointPosition        = Vector3(0);
};

using Partnerships = std::array<partnerShipData, 10>;  // one for each wicket
using Over         = std::array<HawkEyeData, 8>;       // its six balls, then two extras
}

// Of a match with two innings, saved beside it.
struct StatisticsPrefs
{
    StatsManager::Partnerships                PartnershipDataFirstInning;
    StatsManager::Partnerships                PartnershipDataSecondInning;
    std::vector<StatsManager::ManhattanData>  ManhattanDataFirstInning;
    std::vector<StatsManager::ManhattanData>  ManhattanDataSecondInning;
    std::vector<StatsManager::WagonWheelData> WagonWheelDataFirstInning;
    std::vector<StatsManager::WagonWheelData> WagonWheelDataSecondInning;
    StatsManager::Over                        HawkEyeDataOver;
    int                                       AdShownCounter = 0;
};

// Of a Test match.
struct _Stats_Pref_Test_ : StatisticsPrefs
{
    StatsManager::Partnerships                PartnershipDataThirdInning;
    StatsManager::Partnerships                PartnershipDataFourthInning;
    std::vector<StatsManager::ManhattanData>  ManhattanDataThirdInning;
    std::vector<StatsManager::ManhattanData>  ManhattanDataFourthInning;
    std::vector<StatsManager::WagonWheelData> WagonWheelDataThirdInning;
    std::vector<StatsManager::WagonWheelData> WagonWheelDataFourthInning;
};
