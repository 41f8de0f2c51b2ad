/*
 * Supplies players, teams and the matches of legendary campaigns, and turns texts into colours.
 * LoadPlayerDetails chooses the source of the players: the selected squad in legend mode, the
 * cards of a side in online matches, otherwise the table of the team's squad. The squads and
 * legendary data come from members that LoadData has to fill first. Searches without a result give
 * null, -1, an empty list or default values; a missing team, squad or legendary player is also
 * logged.
 */
#include "data/tables/GameDataReader.h"
#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "core/logging/LoggerUtil.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/TeamInfo.h"
#include "engine/ColorText.h"
#include "engine/Log.h"

namespace
{
using Defines::MatchType;

constexpr int         MaxRating       = 95;
constexpr std::size_t PlayersInATeam  = 11;
// Part of the key in m_allPlayersDetailsDict: a squad file "X" has its Test players under
// "X_Test".
constexpr const char* TestSquadEnding = "_Test";
constexpr Color       ArmColor{ 0x26 / 255.f, 0x22 / 255.f, 0x22 / 255.f, 1 };
// MULTIPLAYER is left out on purpose: without cards, such a match falls back to the team's squad,
// while these types return even an empty list.
constexpr MatchType   RankedTypes = MatchType::RANKED_MULTIPLAYER | MatchType::RANKED_ULTIMATE_TEAM |
                                  MatchType::RANKED_PREMIER_LEAGUE | MatchType::RANKED_PRO_TEAM;

void KeepInRange(PlayerDetails& player)
{
    // The list holds addresses, so the loop changes the player's own ratings: 98 becomes 95, and
    // -3 becomes 0.
    for (int* rating : { &player.BattingTechnique, &player.BattingTiming, &player.BattingAggression, &player.BowlingMovement,
                         &player.BowlingSkill, &player.FieldingRating })
        *rating = std::clamp(*rating, 0, MaxRating);
}

Color ReadColor(std::string_view hex, Color otherwise)
{
    // A "#" anywhere rules the text out before it is parsed: "#61281C" gives `otherwise`, while
    // "61281C" is converted.
    const Color color = hex.find('#') == std::string_view::npos ? ColorFromText(hex).value_or(otherwise) : otherwise;
    if (LoggerUtil::logEnabled)  // every crest asks for colours
        LoggerUtil::Log("Color of \"" + std::string(hex) + "\": " + ToText(color));
    return color;
}
}

// The meaning of teamID depends on the match: legend mode ignores it and goes by isUserTeam,
// matches with cards take it as the side, and the rest as the number of a team. The list is
// returned by value, so callers may change it.
std::vector<PlayerDetails> GameDataReader::LoadPlayerDetails(int teamID, bool isUserTeam) const
{
    const MatchTerms& match = GameContext::Get().GetMatchTerms();
    if (match.GetIsMode(Defines::GameMode::LEGEND_MODE))
        return GetLegendaryPlayerDetails(isUserTeam ? match.entry.userSelectedSquad : match.entry.opponentSelectedSquad);
    // In all these matches, also unranked and friendly ones, the players use their own cards.
    if (Has(match.kind.matchType, RankedTypes | MatchType::MULTIPLAYER))
        if (std::vector<PlayerDetails> cards = GetRankedPlayerDetails(static_cast<RankedPlayerType>(teamID));
            !cards.empty() || Has(match.kind.matchType, RankedTypes))
            return cards;

    // Ranked matches have returned by now. This is for offline matches, and for MULTIPLAYER ones
    // in which the side has no cards.
    const TeamInfo* team = GameContext::Get().GetTeamInfo(teamID);
    if (!team)
    {
        Log::Error("There is no team " + std::to_string(teamID) + ", so it has no players.");
        return {};
    }
    LoggerUtil::Log("LoadPlayerDetails :: teamName :: " + team->m_SquadFileName);
    // This must be a copy: the other overload returns the shared table, which limiting the ratings
    // below would otherwise change for later matches.
    std::vector<PlayerDetails> players = LoadPlayerDetails(*team, match.GetIsTest());
    if (!Has(match.kind.matchType, MatchType::MULTIPLAYER))
        std::ranges::for_each(players, &KeepInRange);
    return players;
}

const std::vector<PlayerDetails>& GameDataReader::LoadPlayerDetails(const TeamInfo& teamInfo, bool isTestmatch) const
{
    // A Test looks only for its own squad and doesn't fall back to the one for limited overs.
    const std::string name  = teamInfo.m_SquadFileName + (isTestmatch ? TestSquadEnding : "");
    const auto        found = m_allPlayersDetailsDict.find(name);
    if (found != m_allPlayersDetailsDict.end())
        return found->second;

    Log::Error("There is no squad " + name + ": " + teamInfo.m_DisplayName + " has no players.");
    // Static, so that the reference to the empty list stays valid after the return.
    static const std::vector<PlayerDetails> nobody;
    return nobody;
}

std::vector<PlayerDetails> GameDataReader::GetRankedPlayerDetails(RankedPlayerType side, std::string_view userID_2P) const
{
    const auto& cards = RankedDataUpdater::Instance().GetRankedPlayers(side, userID_2P);
    LoggerUtil::Log("Ranked players :: " + std::to_string(cards.size()));
    return { cards.begin(), cards.end() };
}

std::vector<PlayerDetails> GameDataReader::GetLegendaryPlayerDetails(const std::vector<int>& playerIds) const
{
    std::vector<PlayerDetails> players;
    for (const int id : playerIds)
    {
        const auto found = mDict_LegendaryPlayerData.find(id);
        // The check for a missing player comes before the limit of eleven, so that missing numbers
        // at the end of a long list are logged too. Players keep the order of the list, and a
        // repeated number gives the same player twice.
        if (found == mDict_LegendaryPlayerData.end())
            Log::Error("There is no legendary player " + std::to_string(id) + ". His team plays without him.");
        else if (players.size() < PlayersInATeam)
            players.push_back(found->second);
    }
    return players;
}

const LegendaryTeamInfo* GameDataReader::GetLegendaryTeamInfo(int teamId) const
{
    const auto found = mDict_LegendaryTeamData.find(teamId);
    return found != mDict_LegendaryTeamData.end() ? &found->second : nullptr;
}

// An unknown number gives a team that has only this number set, and not an error. Call
// GetLegendaryTeamInfo to find out whether the team exists.
TeamInfo GameDataReader::ConvertLegendaryTeamInfo(int teamId) const
{
    TeamInfo team;
    team.m_TeamID = teamId;
    if (const LegendaryTeamInfo* legendary = GetLegendaryTeamInfo(teamId))
    {
        team.m_DisplayName        = legendary->displayName;
        team.m_Abbreviation       = legendary->abv;
        team.m_LogoFileName       = legendary->flagId;
        team.legendaryJerseyID    = legendary->jerseyId;
        team.legendaryPlayersList = legendary->playerList;
    }
    return team;
}

const LegendaryMatchInfo* GameDataReader::GetLegendaryMatchInfo(int index) const
{
    // The signed size allows a comparison with a signed index, so negative ones are rejected
    // rather than converted.
    return index >= 0 && index < std::ssize(mList_LegendaryMatchInfo) ? &mList_LegendaryMatchInfo[index] : nullptr;
}

const LegendaryMatchInfo* GameDataReader::GetNextLegendaryMatchInfo(int campaignId, int currentMatchId) const
{
    // Numbers of matches count from 1 and positions from 0, so the table must be in the order of
    // the numbers: match 5 is at position 4. After the last match, -1 becomes -2, which gives
    // null.
    return GetLegendaryMatchInfo(GetNextLegendaryMatchID(campaignId, currentMatchId) - 1);
}

int GameDataReader::GetNextLegendaryMatchID(int campaignId, int currentMatchId) const
{
    // Campaigns count from 1 too, and their number is their place in the list.
    if (campaignId < 1 || campaignId > std::ssize(mList_LegendaryCampaignData))
        return -1;

    // If the current match belongs to another campaign, this one starts with its first match.
    const std::vector<int>& matches = mList_LegendaryCampaignData[campaignId - 1].matchIDsList;
    // With matches 4, 5 and 6, a current match of 5 gives 6, 6 gives -1, and 9 gives 4. A campaign
    // without matches gives -1, since its begin is also its end.
    const auto              current = std::ranges::find(matches, currentMatchId);
    const auto              next    = current == matches.end() ? matches.begin() : current + 1;
    return next != matches.end() ? *next : -1;
}

Color GameDataReader::GetColorFromHex(std::string_view hex)
{
    return ReadColor(hex, Color(1));
}

Color GameDataReader::GetArmColorFromHex(std::string_view hex)
{
    return ReadColor(hex, ArmColor);
}
