#pragma once

#include "core/defines/MatchKind.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// The progress that the player has seen. It must still be there at the next start, however this run ends.
struct Progress
{
    std::string                        profile;         // as JSON
    std::map<std::string, std::string> records;         // including those of the modes
    int                                tournament = 0;  // the current one

    // The match that can be resumed, if there is one.
    std::string matchName;
    MatchKind   matchKind;
    int         balls       = 0;
    int         runs        = 0;
    int         wickets     = 0;
    float       ballInDoubt = 0;  // its random value, which no other ball has; 0: none
};

// A ball has ended, but its score still depends on the umpire, a review or a revive.
bool GetIsBallInDoubt();

// None until the profile is loaded.
std::optional<Progress> SeeProgress();

// Compares the current progress with an earlier one: lists what was lost, and what has appeared by itself.
std::vector<std::string> FindLosses(const Progress& seen);
