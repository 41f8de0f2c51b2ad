#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/ranked/RankedUserModel.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <string>

inline constexpr std::size_t PlayersInTeam = 11;

// The leagues for the national team, which has a separate eleven for each.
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
bool           GetIsRankedMatch(Defines::MatchType match);  // a match of a tour, with any kind of team

// The eleven that the player has chosen, in batting order; it may be incomplete. If there is none, or if the player has lost
// one of its cards, the best possible one.
RankedCards GetSelectedSquad(RankedTeamType type);
// The same for the screen where it is changed. There a lost card only leaves a gap, so that the player's choice isn't lost too;
// the default team begins anew. Before the first choice it is the eleven that would play: the screen saves what it shows, and
// after a mere look at an empty one, the team couldn't play any more.
RankedCards GetSquadToManage(RankedTeamType type);
void        SaveSelectedSquad(RankedTeamType type, const RankedCards& eleven);
bool        GetHasSelectedSquad(RankedTeamType type);

// A captain, a keeper, bowlers and batsmen, the best available for each place; in batting order. The reserves only take places
// for which no card is left.
RankedCards GetBestEleven(const RankedCards& cards, const RankedPlayerDatum* captain, const RankedCards& reserves = {});

// Why an eleven may not play. Empty if it may.
std::string CheckForRankedSquadCompositionRule(const RankedCards& eleven, int captain);

float GetTeamPoints(const RankedCards& eleven);  // the sum of the ratings divided by ten
int   CountRole(const RankedCards& cards, Defines::PlayerCategory role);

// The league for which the national eleven is made
Defines::Nationality GetRankedPremierLeagueNationalityCode();
const char*          GetRankedPremierLeagueTitle();  // "RANKED INDIAN LEAGUE"

// At the start of a match, each card that plays loses a contract, and each that rests gets one back. Only the cards know their
// contracts, so the saved elevens stay as they are.
void UpdateContractsAtMatchStart(RankedTeamType type);
void StartMatchWithoutContracts();             // the player's cards neither play nor rest
void ReturnContracts(RankedUserModel& model);  // after a match that doesn't count
bool AllTeamPlayersHaveAvailableContracts(RankedTeamType type);
