#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

// What the player has seen at one moment, and counts on at the next start of the game, however this run ends.
struct Progress
{
    std::string                        profile;         // as JSON
    std::map<std::string, std::string> records;         // of the modes, too
    int                                tournament = 0;  // the current one

    // The match, where there is one that can be gone on with.
    std::string matchName;
    int         gameMode        = 0;
    int         matchType       = 0;
    int         challengeNumber = 0;
    int         balls           = 0;
    int         runs            = 0;
    int         wickets         = 0;
};

// None before the profile is loaded.
std::optional<Progress> SeeProgress();

// What has been lost, or come by itself, since an earlier run saw that.
std::vector<std::string> FindLosses(const Progress& seen);
