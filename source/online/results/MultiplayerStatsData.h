#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"

#include <vector>

class MatchInfo;
struct OnlineFigures;
struct OnlineStake;
enum class MatchResult;

// The results of matches of one length
struct OnlineResults
{
    int wonBattingFirst = 0, wonBattingSecond = 0;
    int lostBattingFirst = 0, lostBattingSecond = 0;
    int tied             = 0;
    int runsBattingFirst = 0, runsBattingSecond = 0;

    int CountWon() const { return wonBattingFirst + wonBattingSecond; }
    int CountPlayed() const { return CountWon() + lostBattingFirst + lostBattingSecond + tied; }
};

struct PitchData
{
    PitchType pitchType = PitchType::None;
    int       count     = 0;  // matches on it
};

// The player's own figures in online matches: the document "MPStats".
struct StatsData
{
    struct Kind
    {
        OnlineResults twoOvers, fiveOvers;
    };

    std::vector<PitchData> FiveOverPitchData, TwoOverPitchData;
    int                    totalWicketsTaken = 0;
    int                    totalFifties = 0, totalHundreds = 0;  // a hundred doesn't count as a fifty
    int                    totalSixes = 0, totalFours = 0;
    int                    matchesPlayed = 0;  // counted at the start; matches without a result were abandoned
    float                  longestSix    = 0;  // metres
    Kind                   ranked, unranked, friendly;
};

// Counts each match once when it begins and once when it ends, except those with partners.
namespace MultiplayerStatsData
{
StatsData GetData();
PitchType GetPreferredPitch(int overs);

void CountStart(Defines::MatchType match, int overs, PitchType pitch);
void CountEnd(const OnlineStake& stake, MatchResult result);

OnlineFigures ReadFigures(Defines::MatchType match, const MatchInfo& info, float longestSix);
}
