#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/RankedTypes.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct Sprite;

// What the server and the tables say of leagues and boards. Times are Unix seconds.

struct LeagueRewardData
{
    std::string                 rewardImageName;
    int                         startRank = 0;  // positions from ... to, both included
    int                         endRank   = 0;
    std::vector<ItemAttributes> rewardList;
};

// One band of trophies.
struct LeagueData
{
    std::string                 name;
    std::string                 icon;
    int                         lowerBound = 0;  // trophies with which it begins
    std::vector<ItemAttributes> rewards;
};

// All of them, from the lowest: content/Data/MultiplayerLeaguesData.json
struct MultiplayerLeaguesData
{
    std::vector<LeagueData> leagues;

    static const MultiplayerLeaguesData& Get();

    const LeagueData& GetLeagueBasedOnLowerBound(int trophies) const;      // the first one below all bounds
    const LeagueData* GetNextLeagueBasedOnLowerBound(int trophies) const;  // none above the last
};
std::shared_ptr<Sprite> GetLeaguePicture(const LeagueData& league);

struct MPRankLeagueRewardData
{
    std::vector<MPPlayerRank>     leagueRankList;
    std::vector<LeagueRewardData> rewardData;

    const LeagueRewardData* GetRewardDataForRank(int position) const;  // none outside its bands
};

struct MPRankLeagueData
{
    std::int64_t                        leagueStartTimeStamp           = 0;
    std::int64_t                        leagueEndTimeStamp             = 0;
    int                                 bucketSize                     = 0;
    int                                 promotionRankLimit             = 0;  // this many go up
    int                                 demotionRankLimit              = 0;  // and down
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
    int         Rank  = 0;  // the position
    int         Score = 0;
};

struct LeagueLBData
{
    bool                        isDataFetch          = false;  // loaded and current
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
        PlayerData              player;  // the caller; without an id if he is on no board
    };

    bool        success = false;
    std::string errorMessage;
    Data        data;
};

// How the last league has ended for the player.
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
