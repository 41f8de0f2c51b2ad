#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/ranked/RankedUserModel.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <string>

inline constexpr std::size_t PlayersInTeam = 11;

// The leagues in which a national eleven plays. Each keeps an eleven of its own.
enum class RankedPremierLeagues {
    INDIAN_LEAGUE,
    PAKISTANI_LEAGUE,
    AUSTRALIAN_LEAGUE,
    WEST_INDIES_LEAGUE,
    ENGLISH_LEAGUE,
    BANGLADESH_LEAGUE,
    SOUTH_AFRICA_LEAGUE,
    NEW_ZEALAND_LEAGUE
};

RankedTeamType GetRankedTeamType(Defines::MatchType match);
bool           GetIsRankedMatch(Defines::MatchType match);  // of any kind of team: on a tour, with its own eleven

// The eleven that the player has chosen, in batting order; it may be incomplete. Where there is none, or one of its cards is gone,
// the best one.
RankedCards GetSelectedSquad(RankedTeamType type);
void        SaveSelectedSquad(RankedTeamType type, const RankedCards& eleven);
bool        GetHasSelectedSquad(RankedTeamType type);

// A captain, a keeper, bowlers and batsmen, each the best of the cards; in batting order.
RankedCards GetBestEleven(const RankedCards& cards, const RankedPlayerDatum* captain);

// What keeps an eleven from playing. Empty if nothing does.
std::string CheckForRankedSquadCompositionRule(const RankedCards& eleven, int captain);

float GetTeamPoints(const RankedCards& eleven);  // 100 at most, so to speak: the ratings' sum by ten
int   CountRole(const RankedCards& cards, Defines::PlayerCategory role);

// The league of the national eleven
Defines::Nationality GetRankedPremierLeagueNationalityCode();
const char*          GetRankedPremierLeagueTitle();  // "RANKED INDIAN LEAGUE"

// Each match takes a contract from those who play, and gives the others one back.
void UpdateContractsAtMatchStart(RankedTeamType type);
void ReturnContracts(RankedUserModel& model);  // that match counts for nobody
bool AllTeamPlayersHaveAvailableContracts(RankedTeamType type);
