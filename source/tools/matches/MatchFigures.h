#pragma once

#include "tools/matches/UnattendedMatch.h"

#include <span>
#include <string>

// A header and a row for each delivery. Matches are numbered from 0.
std::string ToCsv(std::span<const MatchReport> matches);

// Scores, run rates, how runs came and how wickets fell.
std::string DescribeFigures(std::span<const MatchReport> matches);

// Run rates of first innings of so many overs: in the powerplay, in the middle, and in the last fifth.
std::string DescribePhases(std::span<const MatchReport> matches, int overs);

// How the user's side batted and bowled, and how often it won.
std::string DescribePerson(std::span<const MatchReport> matches);
