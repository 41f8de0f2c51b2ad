#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct SeasonMatch
{
    std::string           name;  // "Tour, Test"
    std::function<void()> begin;
    int                   autoPlayAfter = 0;  // overs that are played before the computer simulates the next; 0: all are played
};

// Matches of all modes and formats. Grounds, light, weather, pitches, difficulties, teams, tournaments and tours change from season
// to season.
std::vector<SeasonMatch> PlanSeason(std::uint64_t season);
