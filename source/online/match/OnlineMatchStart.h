#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/RankedTypes.h"
#include "protocol/Value.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct RankedPlayerDatum;
struct TeamInfo;
struct TourData;

// A player's team in the form in which the other device gets it.
struct SharedTeam
{
    std::string                           name;
    int                                   logo       = 0;
    int                                   jersey     = -1;
    int                                   batSticker = -1;
    int                                   captain    = -1;  // a card of the eleven
    int                                   trophies   = 0;
    MPPlayerRank                          rank       = MPPlayerRank::Gully;
    bool                                  isInLeague = false;
    std::vector<const RankedPlayerDatum*> eleven;       // in batting order
    int                                   teamId = -1;  // for a team from the tables, which has no cards
    std::vector<int>                      places;       // the chosen players as places in the squad; empty: the usual eleven

    const RankedPlayerDatum* GetCaptain() const;  // the first batsman if no captain is set
};

struct TeamRatings
{
    int bat = 0, bowl = 0, field = 0;
};
TeamRatings GetRatings(const std::vector<const RankedPlayerDatum*>& eleven);
TeamInfo    MakeTeamInfo(const SharedTeam& team);  // for the look on the field

// The terms on which both devices must agree before an online match.
struct OnlineTerms
{
    int overs       = 2;
    int stadium     = 0;
    int stadiumMode = 0;
    int pitch       = 0;
    int difficulty  = 2;  // a GameDifficulty
    int rain        = 0;  // in quarters: 4 is certain
};

// The player's own team, with the eleven for that kind of match. None if he has no team yet.
std::optional<SharedTeam> GetOwnTeam(Defines::MatchType match = Defines::MatchType::RANKED_MULTIPLAYER);

Protocol::Table            ToTable(const SharedTeam& team);
std::optional<SharedTeam>  ReadTeam(const Protocol::Table& data);  // none if it can't play
bool                       GetCanPlay(const SharedTeam& team);     // whether it has a valid eleven
Protocol::Table            ToTable(const OnlineTerms& terms);
std::optional<OnlineTerms> ReadTerms(const Protocol::Table& data);

OnlineTerms DrawTerms(int overs, const TourData* tour);  // on the tour's ground, or on any

// Sets the teams of both sides: one, or one for each partner. From then on squads and looks are found as for any other team,
// with the ids of GetOnlineTeamId.
void SetOnlineTeams(const std::vector<SharedTeam>& own, const std::vector<SharedTeam>& opponents, bool isMaster);
int  GetOnlineTeamId(bool isUser, std::size_t index);
// Sets up the match; load the match scene next. A player who joins a match in progress sees no toss.
void PrepareOnlineMatch(Defines::MatchType type, const SharedTeam& own, const SharedTeam& opponent, const OnlineTerms& terms,
                        bool isMaster, bool isUnderWay = false);
// Takes the tour's stake or the entry fee, once the match is prepared, and counts the match. -1: no tour.
void PayForOnlineMatch(int tour, bool isFriendly);
