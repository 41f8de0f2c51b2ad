#pragma once

#include "core/defines/RankedTypes.h"

#include <string>
#include <vector>

// Ranks of ranked play. Each has several levels, of which 1 is the highest.
enum class PlayerRank { None = -1, Bronze, Silver, Gold, Platinum, Diamond, Crown, Ace, Legend };

// A level, with what its first visit is worth.
struct RankedProgressionLevelData
{
    int        UID      = 0;  // grows with the levels
    int        MinValue = 0;  // of the experience; for legends, of the place on the leaderboard. Both ends belong to it
    int        MaxValue = 0;
    int        Level    = 0;
    PlayerRank Rank     = PlayerRank::None;

    RankedCardType Pack = RankedCardType::None;
    // One item of that set which the team doesn't own yet; -1: none
    int            Logo   = -1;
    int            Jersey = -1;
    int            Bat    = -1;
    // Or that very item
    int            LogoID   = -1;
    int            JerseyID = -1;
    int            BatID    = -1;

    std::string info;
};

struct RankedLadder
{
    std::vector<RankedProgressionLevelData> levels;   // Data/RankedPlayerProgression
    std::vector<RankedProgressionLevelData> legends;  // Data/RankedLegendProgression: for who has climbed all others

    const RankedProgressionLevelData* Find(int uid) const;
    // Of that much experience. The place counts only above the last level; 0: on no leaderboard.
    const RankedProgressionLevelData& GetLevel(int experience, int place = 0) const;
};

// What a team takes along from a season, by its rank.
struct SeasonGifts
{
    PlayerRank rank         = PlayerRank::None;
    int        jerseyId     = -1;
    int        logoId       = -1;
    int        batStickerId = -1;
};

// From that level on, a new season begins at another one.
struct SeasonChangeLevel
{
    int currentLevel = 0;
    int downgradTo   = 0;
};
