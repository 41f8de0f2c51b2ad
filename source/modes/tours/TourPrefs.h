#pragma once

#include "data/tables/PlayerDetails.h"

#include <array>
#include <string>
#include <vector>

// The formats of a tour. The matches of each are played in a row, as a series.
enum class SeriesSequence { Test, ODI, T20 };
inline constexpr std::array AllSeries{ SeriesSequence::Test, SeriesSequence::ODI, SeriesSequence::T20 };

struct TourSeries
{
    static constexpr int MostMatches = 5;

    int                          matches  = 0;
    int                          overs    = 0;   // of an innings; in a Test, of a day
    int                          position = -1;  // 0: the first series; below 0: no matches
    std::array<int, MostMatches> stadiums{};     // by match
    std::vector<PlayerDetails>   squad;          // the sixteen; empty until they are announced
};

// The plan of one tour, saved until the next one begins.
struct _Tour_Prefs
{
    int                       userTeam     = 2;  // the teams before the player has chosen: India and New Zealand
    int                       opponentTeam = 3;
    std::array<TourSeries, 3> series;
    std::vector<std::string>  matchDates;  // "5-11-2024": all Tests, then one-day matches, then those of twenty overs

    TourSeries&       Get(SeriesSequence format) { return series[static_cast<std::size_t>(format)]; }
    const TourSeries& Get(SeriesSequence format) const { return series[static_cast<std::size_t>(format)]; }
};
