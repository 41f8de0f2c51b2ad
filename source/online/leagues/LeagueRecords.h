#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/RankedTypes.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Sprite;

// Records of leagues and leaderboards, from the server and the tables. Times are Unix seconds.

struct LeagueRewardData
{
    std::string                 rewardImageName;
    int                         startRank = 0;  // positions from ... to, both included
    int                         endRank   = 0;
    std::vector<ItemAttributes> rewardList;
};

// A league for a range of trophies.
struct LeagueData
{
    std::string                 name;
    std::string                 icon;
    int                         lowerBound = 0;  // the trophies at which it begins
    std::vector<ItemAttributes> rewards;
};

// All of them, from the lowest: content/Data/MultiplayerLeaguesData.json
struct MultiplayerLeaguesData
{
    std::vector<LeagueData> leagues;

    static const MultiplayerLeaguesData& Get();

    const LeagueData& GetLeagueBasedOnLowerBound(int trophies) const;      // the first one below all bounds
    const LeagueData* GetNextLeagueBasedOnLowerBound(int trophies) const;  // null for the last one
};
std::shared_ptr<Sprite> GetLeaguePicture(const LeagueData& league);

struct MPRankLeagueRewardData
{
    std::vector<MPPlayerRank>     leagueRankList;
    std::vector<LeagueRewardData> rewardData;

    const LeagueRewardData* GetRewardDataForRank(int position) const;  // null if the position gets no reward
};

struct MPRankLeagueData
{
    std::int64_t                        leagueStartTimeStamp           = 0;
    std::int64_t                        leagueEndTimeStamp             = 0;
    int                                 bucketSize                     = 0;
    int                                 promotionRankLimit             = 0;  // so many players go up
    int                                 demotionRankLimit              = 0;  // so many go down
    int                                 minimumScoreToRankUp           = 0;
    int                                 minimumScoreToEnterGullyLeague = 0;
    std::vector<MPRankLeagueRewardData> rankBaseRewardData;
};

struct MPLegueScoreData
{
    MPPlayerRank playerRank     = MPPlayerRank::Gully;
    int          matchWinScore  = 0;
    int          matchLoseScore = 0;
    int          matchDrawScore = 0;
};

struct MPLegueScoreDataHolder
{
    std::vector<int>              BaseScore_2overs;  // by tour
    std::vector<int>              BaseScore_5overs;
    std::vector<MPLegueScoreData> rankBaseLeagueScoreList;
};

struct PlayerLBLeague
{
    std::string Id;
    std::string Name;
    int         Rank  = 0;  // the position; 0: none yet
    int         Score = 0;
};

struct LeagueLBData
{
    bool                        isDataFetch          = false;  // whether the list is complete and current
    bool                        isFetchRequestSucess = false;
    std::vector<PlayerLBLeague> playerLeagueList;
};

struct PlayerData
{
    int         Rank     = 0;
    int         Trophies = 0;
    std::string Id;
    std::string Name;
};

struct LeaderBoardData
{
    struct Data
    {
        std::vector<PlayerData> users;
        PlayerData              player;  // the player himself; without an id if he isn't on the board
    };

    bool        success = false;
    std::string errorMessage;
    Data        data;
};

// What the server knows of the player in the current league.
struct LeagueStanding
{
    MPPlayerRank Rank     = MPPlayerRank::Gully;
    int          Score    = 0;
    int          bucketID = -1;
};

// The player's result in the last league.
struct MPLeagueStatus
{
    MPPlayerRank OldRank  = MPPlayerRank::Gully;
    MPPlayerRank Rank     = MPPlayerRank::Gully;
    int          LBRank   = 0;
    int          Score    = 0;
    int          bucketID = -1;
};

struct LBConfigData
{
    std::string LBId;
    bool        isBucketingLB = false;
    int         bucketSize    = 0;
};

enum class EventStatus { Upcoming = 0, Running = 1, Expired = 2 };

struct LiveEventData
{
    std::string  eventID;
    std::int64_t eventStartTimeStamp = 0;
    std::int64_t eventEndTimeStamp   = 0;
    std::string  eventStatus;
    bool         isLBPresent = false;
    LBConfigData lbConfig;
    EventStatus  statusEnum = EventStatus::Upcoming;
};
