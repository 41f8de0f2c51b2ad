#pragma once

#include "match/gameplay/Drivers.h"
#include "online/session/MatchSeats.h"

class MatchInfo;

// Which player of an online match makes the choices of a role. None: the computer.
struct RoleOwners
{
    // While a batsman or a bowler is missing, the one who chooses him.
    const SeatedPlayer* striker    = nullptr;
    const SeatedPlayer* nonStriker = nullptr;
    const SeatedPlayer* bowler     = nullptr;  // and his field

    // His device decides the ball, and plays for the computer.
    const SeatedPlayer* GetDecider() const { return striker ? striker : bowler; }
    const SeatedPlayer* Get(Role role) const;
};

// Partners share the batsmen, and take turns at bringing on a bowler. The book remembers whose each of them is (`ID_CoopML`).
RoleOwners GetRoleOwners(const MatchInfo& match, const MatchSeats& seats);
// After every change of the players in the middle, and on every device.
void       AssignOwners(MatchInfo& match, const MatchSeats& seats);

Drivers GetSeatDrivers(const MatchInfo& match, const MatchSeats& seats);
