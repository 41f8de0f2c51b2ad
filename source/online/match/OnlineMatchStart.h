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

// A player's team as the other device gets it.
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
    int                                   teamId = -1;  // of a team that belongs to nobody: it has nothing of the above
    std::vector<int>                      places;       // who plays, in the order of the squad; empty: the usual eleven

    const RankedPlayerDatum* GetCaptain() const;  // the first batsman, if nobody is
};

struct TeamRatings
{
    int bat = 0, bowl = 0, field = 0;
};
TeamRatings GetRatings(const std::vector<const RankedPlayerDatum*>& eleven);
TeamInfo    MakeTeamInfo(const SharedTeam& team);  // as it looks on the field

// What both devices must agree on before an online match.
struct OnlineTerms
{
    int overs       = 2;
    int stadium     = 0;
    int stadiumMode = 0;
    int pitch       = 0;
    int difficulty  = 2;  // a GameDifficulty
    int rain        = 0;  // quarters of certainty
};

// The player's own, with the eleven that he has chosen for that kind of match. None before he has made a team.
std::optional<SharedTeam> GetOwnTeam(Defines::MatchType match = Defines::MatchType::RANKED_MULTIPLAYER);

Protocol::Table            ToTable(const SharedTeam& team);
std::optional<SharedTeam>  ReadTeam(const Protocol::Table& data);  // none unless it can play
bool                       GetCanPlay(const SharedTeam& team);     // such an eleven exists
Protocol::Table            ToTable(const OnlineTerms& terms);
std::optional<OnlineTerms> ReadTerms(const Protocol::Table& data);

OnlineTerms DrawTerms(int overs, const TourData* tour);  // on the tour's ground, or anywhere

// The teams that each side may field: one, or one of each partner. Squads and looks are then found as for any other team, under these
// numbers.
void SetOnlineTeams(const std::vector<SharedTeam>& own, const std::vector<SharedTeam>& opponents, bool isMaster);
int  GetOnlineTeamId(bool isUser, std::size_t index);
// Fills the match entry. The match scene comes next. Who joins a match that goes on sees no toss.
void PrepareOnlineMatch(Defines::MatchType type, const SharedTeam& own, const SharedTeam& opponent, const OnlineTerms& terms,
                        bool isMaster, bool isUnderWay = false);
// Takes the tour's stake or the entry fee, once the match is prepared, and counts it. -1: no tour.
void PayForOnlineMatch(int tour, bool isFriendly);
