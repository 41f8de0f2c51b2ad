#pragma once

#include "match/statistics/StatisticsPrefs.h"

class MatchInfo;
class Random;
struct BallScored;

// The statistics of one innings, as references into the document of its match.
struct InningsStatistics
{
    Partnerships&                partnerships;
    std::vector<ManhattanData>&  manhattan;
    std::vector<WagonWheelData>& wagonWheel;

    static InningsStatistics Of(_Stats_Pref_Test_& document, int innings);

    void Clear();
    void setPartnerShipData(const BallScored& ball);
    void setManhattanData(const BallScored& ball);

    // Makes the statistics match the score, if they don't: a challenge begins during an innings, and a saved match may have
    // lost them. Missing data is invented.
    void FitToBook(const MatchInfo& match, int innings, Random& random);
};

int GetOverNo(int balls);  // the number of the over, from 1, after so many legal balls

// Invents a plausible shot for simulated runs, without the batsman.
WagonWheelData MakeUpShot(int runs, Random& random);

// Invents the scoring shots of a batsman with these runs.
std::vector<int> distributeRuns(int balls, int runs);
