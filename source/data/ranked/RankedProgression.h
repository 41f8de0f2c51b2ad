#pragma once

#include "core/defines/RankedTypes.h"

#include <string>
#include <vector>

// The ranks of ranked play. Each has several levels; level 1 is the highest.
enum class PlayerRank { None = -1, Bronze, Silver, Gold, Platinum, Diamond, Crown, Ace, Legend };

// A level, and the rewards for reaching it the first time.
struct RankedProgressionLevelData
{
    int        UID      = 0;  // higher for higher levels
    int        MinValue = 0;  // of experience; for legends, of the place on the leaderboard. Minimum and maximum are included
    int        MaxValue = 0;
    int        Level    = 0;
    PlayerRank Rank     = PlayerRank::None;

    RankedCardType Pack = RankedCardType::None;
    // An item of this set that the team doesn't own yet; -1: none
    int            Logo   = -1;
    int            Jersey = -1;
    int            Bat    = -1;
    // Or one certain item
    int            LogoID   = -1;
    int            JerseyID = -1;
    int            BatID    = -1;

    std::string info;
};

struct RankedLadder
{
    std::vector<RankedProgressionLevelData> levels;   // Data/RankedPlayerProgression
    std::vector<RankedProgressionLevelData> legends;  // Data/RankedLegendProgression: above the highest level

    const RankedProgressionLevelData* Find(int uid) const;
    // The level for this experience. `place` on the leaderboard only matters above the highest level; 0: none.
    const RankedProgressionLevelData& GetLevel(int experience, int place = 0) const;
};

// What a team keeps for the next season, by its rank.
struct SeasonGifts
{
    PlayerRank rank         = PlayerRank::None;
    int        jerseyId     = -1;
    int        logoId       = -1;
    int        batStickerId = -1;
};

// In a new season, a team of this level or a higher one starts at another level.
struct SeasonChangeLevel
{
    int currentLevel = 0;
    int downgradTo   = 0;
};
