#pragma once

#include "tools/matches/UnattendedMatch.h"

#include <span>
#include <string>

// A header and a row for each delivery. Matches are numbered from 0.
std::string ToCsv(std::span<const MatchReport> matches);

// Scores, run rates, how runs came and how wickets fell.
std::string DescribeFigures(std::span<const MatchReport> matches);
