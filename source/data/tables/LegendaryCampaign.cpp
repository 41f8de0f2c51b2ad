/*
 * Describes the legendary matches, campaigns and teams to the reflection system and derives
 * numbers from their texts. Scores stay stored as text like "187/4" and are parsed again on each
 * call. InItData turns a campaign's node names into match ids, so it has to run after nodeIdsList
 * is filled and again if that list changes.
 */
#include "data/tables/LegendaryCampaign.h"

#include "data/tables/GameDataReader.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"

namespace
{
// The two numbers of "187/4".
int GetRuns(const std::string& score)
{
    // atoi stops at the slash, so "187/4" gives 187; an empty text gives 0.
    return std::atoi(score.c_str());
}

int GetWickets(const std::string& score)
{
    const std::size_t slash = score.find('/');
    // Reading starts one past the slash, so "187/4" gives 4. A score without a slash, like "187",
    // counts as no wickets lost.
    return slash == std::string::npos ? 0 : std::atoi(score.c_str() + slash + 1);
}
}

REFLECT(LegendaryMatchInfo)
{
    Field("MatchId", &Self::matchId);
    Field("MatchName", &Self::matchName);
    Field("MatchNameShort", &Self::matchNameShort);
    Field("Description", &Self::description);
    Field("DateTime", &Self::dateTime);
    Field("MatchType", &Self::matchType);
    Field("PlayerTeamId", &Self::playerTeamId);
    Field("OpponentTeamId", &Self::opponentTeamId);
    Field("ElvaneBattingOrder", &Self::elvaneBattingOrder);
    Field("FirstOverBowlerID", &Self::firstOverBowlerId);
    Field("FirstBatOrBowl", &Self::isFirstBatting);
    Field("ElvaneModelType", &Self::elvaneModelType);
    Field("StartScore", &Self::startScore);
    Field("TotalBallsPlayedByTeam", &Self::totalBallsPlayedByTeam);
    Field("ElvaneStartScore", &Self::elvaneStartScore);
    Field("ElvaneStartBall", &Self::elvaneStartBall);
    Field("ElvaneScored", &Self::elvaneScored);
    Field("BallsPlayedByElvane", &Self::ballsPlayedByElvane);
    Field("OpponentTotalScore", &Self::opponentTotalScore);
    Field("StadiumID", &Self::stadiumID);
    Field("StadiumNameDisplay", &Self::stadiumName);
    Field("StadiumLocationDisplay", &Self::stadiumLocation);
    Field("BallColor", &Self::ballColor);
    Field("MatchDifficulty", &Self::matchDifficulty);
    Field("ReviveAdCount", &Self::reviveAdCountArray);
    Field("ReviveGemsCount", &Self::reviveGemsCountArray);
    Field("IsPremium", &Self::isPremium);
    Field("UnlockConditions", &Self::unlockConditions);
    Field("OneTimeRewards", &Self::oneTimeRewardList);
    Field("ReplayRewards", &Self::replayRewardList);
    Field("EnergyRequired", &Self::energyRequired);
}

REFLECT(LegendaryCampaignData)
{
    Field("CampaignID", &Self::campaignId);
    Field("Name", &Self::name);
    FIELD(year);
    FIELD(description);
    Field("Image", &Self::image);
    Field("NodeIdsList", &Self::nodeIdsList);
    Field("IsPremium", &Self::isPremium);
    Field("UnlockConditions", &Self::unlockConditions);
    Field("RewardsList", &Self::rewardsList);
}

REFLECT(LegendaryTeamInfo)
{
    Field("TeamId", &Self::teamId);
    Field("DisplayName", &Self::displayName);
    Field("Abv", &Self::abv);
    Field("JerseyId", &Self::jerseyId);
    Field("JerseyName", &Self::jersyDisplayName);
    Field("FlagId", &Self::flagId);
    Field("JerseyNumberColor", &Self::jerseyNumberColor);
    Field("JerseyColor", &Self::jerseyColor);
    Field("PlayerList", &Self::playerList);
}

int LegendaryMatchInfo::matchStartScore() const
{
    return GetRuns(startScore);
}

int LegendaryMatchInfo::wicketGone() const
{
    return GetWickets(startScore);
}

int LegendaryMatchInfo::opponentScore() const
{
    return GetRuns(opponentTotalScore);
}

int LegendaryMatchInfo::opponentWickets() const
{
    return GetWickets(opponentTotalScore);
}

void LegendaryCampaignData::InItData()
{
    // Clearing first lets a repeated call rebuild the list instead of appending the ids twice.
    matchIDsList.clear();
    // The node is a copy because its text is changed below; nodeIdsList keeps the original names.
    for (std::string node : nodeIdsList)
    {
        // Empty names are skipped, so an index in matchIDsList can differ from the one in
        // nodeIdsList.
        if (node.empty())
            continue;
        // This must be a copy: replace takes its arguments by reference, and the first character
        // is itself overwritten.
        const char letter = node.front();
        std::ranges::replace(node, letter, '0');
        // "N12" has become "012" here. Every occurrence of the first character turns into 0, so a
        // name must not start with a digit of its number. A text that can't be read adds -1.
        matchIDsList.push_back(ReadNumber<int>(node).value_or(-1));
    }
}

// The id is a position counted from 1, not compared with campaignId, so the table must be in id
// order. With 5 campaigns, id 5 gives index 4, while 0 and 6 give null. The pointer refers into
// the table's own list.
const LegendaryCampaignData* FindLegendaryCampaign(int campaignId)
{
    const auto& campaigns = GameDataReader::Instance().mList_LegendaryCampaignData;
    return campaignId >= 1 && campaignId <= std::ssize(campaigns) ? &campaigns[static_cast<std::size_t>(campaignId - 1)]
                                                                  : nullptr;
}
