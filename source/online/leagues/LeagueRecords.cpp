/*
 * Lists the fields of the league and leaderboard records for reflection, and answers the lookups
 * on them. The league table is loaded once, on the first call of Get, and stays unchanged after
 * that, so references and pointers to its leagues stay valid. Both trophy lookups rest on one
 * binary search, which needs the leagues in ascending order of their lower bounds. The reward
 * lookup instead walks through its bands, so these may stand in any order.
 */
#include "online/leagues/LeagueRecords.h"

#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Sprite.h"

REFLECT(LeagueRewardData)
{
    FIELD(rewardImageName);
    FIELD(startRank);
    FIELD(endRank);
    FIELD(rewardList);
}
REFLECT(LeagueData)
{
    FIELD(name);
    FIELD(icon);
    FIELD(lowerBound);
    FIELD(rewards);
}
REFLECT(MultiplayerLeaguesData)
{
    FIELD(leagues);
}
REFLECT(MPRankLeagueRewardData)
{
    FIELD(leagueRankList);
    FIELD(rewardData);
}
REFLECT(MPRankLeagueData)
{
    FIELD(leagueStartTimeStamp);
    FIELD(leagueEndTimeStamp);
    FIELD(bucketSize);
    FIELD(promotionRankLimit);
    FIELD(demotionRankLimit);
    FIELD(minimumScoreToRankUp);
    FIELD(minimumScoreToEnterGullyLeague);
    FIELD(rankBaseRewardData);
}
REFLECT(MPLegueScoreData)
{
    FIELD(playerRank);
    FIELD(matchWinScore);
    FIELD(matchLoseScore);
    FIELD(matchDrawScore);
}
REFLECT(MPLegueScoreDataHolder)
{
    FIELD(BaseScore_2overs);
    FIELD(BaseScore_5overs);
    FIELD(rankBaseLeagueScoreList);
}
REFLECT(PlayerLBLeague)
{
    FIELD(Id);
    FIELD(Name);
    FIELD(Rank);
    FIELD(Score);
}
REFLECT(PlayerData)
{
    FIELD(Rank);
    FIELD(Trophies);
    FIELD(Id);
    FIELD(Name);
}
REFLECT(LeaderBoardData::Data)
{
    FIELD(users);
    FIELD(player);
}
REFLECT(LeaderBoardData)
{
    FIELD(success);
    FIELD(errorMessage);
    FIELD(data);
}
REFLECT(LeagueStanding)
{
    FIELD(Rank);
    FIELD(Score);
    FIELD(bucketID);
}
REFLECT(MPLeagueStatus)
{
    FIELD(OldRank);
    FIELD(Rank);
    FIELD(LBRank);
    FIELD(Score);
    FIELD(bucketID);
}
REFLECT_ENUM(EventStatus, Upcoming, Running, Expired)
REFLECT(LBConfigData)
{
    FIELD(LBId);
    FIELD(isBucketingLB);
    FIELD(bucketSize);
}
REFLECT(LiveEventData)
{
    FIELD(eventID);
    FIELD(eventStartTimeStamp);
    FIELD(eventEndTimeStamp);
    FIELD(eventStatus);
    FIELD(isLBPresent);
    FIELD(lbConfig);
    FIELD(statusEnum);
}

// The first band that contains the position wins, should bands overlap. With bands 1 to 1 and 2 to
// 5, position 3 gives the second and position 6 gives null. The pointer leads into rewardData, so
// it must not outlive that list.
const LeagueRewardData* MPRankLeagueRewardData::GetRewardDataForRank(int position) const
{
    const auto found = std::ranges::find_if(rewardData, [position](const LeagueRewardData& band) {
        return band.startRank <= position && position <= band.endRank;
    });
    return found == rewardData.end() ? nullptr : &*found;
}

const MultiplayerLeaguesData& MultiplayerLeaguesData::Get()
{
    static const MultiplayerLeaguesData s_Leagues = [] {
        MultiplayerLeaguesData leagues;
        // GetLeagueBasedOnLowerBound must return a reference to some league, so the list may never
        // be empty. If loading fails, resize also cuts a partly read list down to one entry.
        if (!LoadTable("Data/MultiplayerLeaguesData", leagues) || leagues.leagues.empty())
            leagues.leagues.resize(1);
        return leagues;
    }();
    return s_Leagues;
}

const LeagueData& MultiplayerLeaguesData::GetLeagueBasedOnLowerBound(int trophies) const
{
    // With bounds 0, 100 and 300, 150 trophies find the league at 300 as the next one, so the one
    // before it, at 100, is returned. No next league means that the last one is reached.
    const LeagueData* next = GetNextLeagueBasedOnLowerBound(trophies);
    return next ? *std::max(next - 1, leagues.data()) : leagues.back();
}

const LeagueData* MultiplayerLeaguesData::GetNextLeagueBasedOnLowerBound(int trophies) const
{
    // Finds the first bound greater than the trophies, so a bound that is met exactly counts as
    // reached: with bounds 0, 100 and 300, 100 trophies give the league at 300.
    const auto next = std::ranges::upper_bound(leagues, trophies, {}, &LeagueData::lowerBound);
    return next == leagues.end() ? nullptr : &*next;
}

std::shared_ptr<Sprite> GetLeaguePicture(const LeagueData& league)
{
    return Resources::Get().Load<Sprite>("LeagueIcons/" + league.icon);
}
