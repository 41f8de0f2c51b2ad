#pragma once

#include "data/tables/PlayerDetails.h"

#include <string>
#include <vector>

// A tour against one country: up to three series, one a format, saved until the next one begins.
struct _Tour_Prefs
{
    int userTeam             = 2;
    int opponentTeam         = 3;
    int iNumberOfTestMatches = 0;
    int iNumberOfODIMatches  = 0;
    int iNumberOfT20Matches  = 0;
    int iOversODI            = 50;
    int iOversT20            = 20;
    int iOversTestMatch      = 90;  // a day

    std::vector<PlayerDetails> userTestTeam;
    std::vector<PlayerDetails> userODITeam;
    std::vector<PlayerDetails> userT20Team;

    // Match by match
    std::vector<int>         odiStadiumList;
    std::vector<int>         t20StadiumList;
    std::vector<int>         testStadiumList;
    std::vector<std::string> matchDates;  // "5-11-2024": all Tests, then one day matches, then those of twenty overs

    int              iCurrentSequence = 0;  // the series that is played
    std::vector<int> seriesSequence;        // its place in the tour for each format; below 0 for none

    std::string difficulty;
    std::string difficulty_batting;
    std::string difficulty_bowling;
};
