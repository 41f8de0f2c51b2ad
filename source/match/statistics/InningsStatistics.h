#pragma once

#include "match/statistics/StatisticsPrefs.h"

class MatchInfo;
class Random;
struct BallScored;

// The records of one innings, within the document of its match.
struct InningsStatistics
{
    Partnerships&                partnerships;
    std::vector<ManhattanData>&  manhattan;
    std::vector<WagonWheelData>& wagonWheel;

    static InningsStatistics Of(_Stats_Pref_Test_& document, int innings);

    void Clear();
    void setPartnerShipData(const BallScored& ball);
    void setManhattanData(const MatchInfo& match);

    // Makes the records add up to the book, if they don't: a challenge begins in mid-innings, and a saved match may have lost
    // its statistics. What is missing is made up.
    void FitToBook(const MatchInfo& match, int innings, Random& random);
};

int GetOverNo(int balls);  // from 1, of the latest of these legal balls

// A believable shot for runs that were simulated, without its batsman.
WagonWheelData MakeUpShot(int runs, Random& random);

// The scoring shots of a batsman who made these runs.
std::vector<int> distributeRuns(int balls, int runs);
