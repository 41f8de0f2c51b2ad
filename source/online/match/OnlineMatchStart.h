#pragma once

#include "protocol/Value.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct RankedPlayerDatum;
struct TourData;

// A player's team as the other device gets it.
struct SharedTeam
{
    std::string                           name;
    int                                   logo   = 0;
    int                                   jersey = -1;
    std::vector<const RankedPlayerDatum*> eleven;  // in batting order
};

// What both devices must agree on before an online match.
struct OnlineTerms
{
    int  overs           = 2;
    int  stadium         = 0;
    int  stadiumMode     = 0;
    int  pitch           = 0;
    bool isMasterBatting = true;  // first
};

// The player's own, with the chosen eleven. None before he has made a team.
std::optional<SharedTeam> GetOwnTeam();

Protocol::Table            ToTable(const SharedTeam& team);
std::optional<SharedTeam>  ReadTeam(const Protocol::Table& data);  // none unless such an eleven exists
Protocol::Table            ToTable(const OnlineTerms& terms);
std::optional<OnlineTerms> ReadTerms(const Protocol::Table& data);

OnlineTerms DrawTerms(int overs, const TourData* tour);  // on the tour's ground, or anywhere

// Fills the match entry. The match scene comes next.
void PrepareOnlineMatch(const SharedTeam& own, const SharedTeam& opponent, const OnlineTerms& terms, bool isMaster);
// Takes the stake of the tour that is active, or the entry fee, and counts the match.
void PayForOnlineMatch();
