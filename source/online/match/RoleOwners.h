#pragma once

#include "match/gameplay/Drivers.h"
#include "online/session/MatchSeats.h"

class MatchInfo;

// Which player of an online match makes the choices of each role. Null: the computer.
struct RoleOwners
{
    // If a batsman or a bowler is missing, the player who chooses him.
    const SeatedPlayer* striker    = nullptr;
    const SeatedPlayer* nonStriker = nullptr;
    const SeatedPlayer* bowler     = nullptr;  // also chooses the field

    // The player whose device decides the ball, and plays for the computer.
    const SeatedPlayer* GetDecider() const { return striker ? striker : bowler; }
    const SeatedPlayer* Get(Role role) const;
};

// Partners share the batsmen, and take turns in choosing a bowler. The match remembers the owner of each player in `ID_CoopML`.
RoleOwners GetRoleOwners(const MatchInfo& match, const MatchSeats& seats);
// Call it on every device whenever the players in the middle have changed.
void       AssignOwners(MatchInfo& match, const MatchSeats& seats);

Drivers GetSeatDrivers(const MatchInfo& match, const MatchSeats& seats);
