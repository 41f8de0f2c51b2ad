#pragma once

#include "tools/matches/UnattendedMatch.h"

#include <span>
#include <string>

// CSV with a header and a row for each delivery. Matches are numbered from 0.
std::string ToCsv(std::span<const MatchReport> matches);

// Scores, run rates, how runs came and how wickets fell.
std::string DescribeFigures(std::span<const MatchReport> matches);

// The run rates of first innings with this many overs: in the powerplay, in the middle, and in the last fifth.
std::string DescribePhases(std::span<const MatchReport> matches, int overs);

// The results of the simulated person: batting, bowling and wins.
std::string DescribePerson(std::span<const MatchReport> matches);
