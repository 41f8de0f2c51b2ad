#pragma once

#include "match/gameplay/Stretch.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct SeasonMatch
{
    std::string                   name;  // "Tour, Test"
    std::function<void()>         begin;
    std::optional<SimulationType> autoPlay;  // after each played over, the computer plays this part; none: every over is played
};

// Matches of all modes and formats. Grounds, light, weather, pitches, difficulties, teams, tournaments and tours are different
// in each season.
std::vector<SeasonMatch> PlanSeason(std::uint64_t season);
