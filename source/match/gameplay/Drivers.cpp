/*
 * Decides who makes the choices for each role of a ball. ChooseDrivers turns the match situation
 * into one driver for the batting side and one for the fielding side, and Get looks up the driver
 * of a role in that result.
 */
#include "match/gameplay/Drivers.h"

Driver Drivers::Get(Role role) const
{
    switch (role)
    {
    case Role::Striker: return striker;
    case Role::NonStriker: return nonStriker;
    case Role::Bowler: return bowler;
    case Role::Field: break;
    }
    return field;
}

Drivers ChooseDrivers(const DriverSituation& situation)
{
    // Replay is tested before spectating, so a replay shown to a spectator is Recorded, not
    // Remote. Neither resolves the ball.
    if (situation.isReplay || situation.isSpectating)
    {
        const Driver all = situation.isReplay ? Driver::Recorded : Driver::Remote;
        return { all, all, all, all, false };
    }

    const Driver user     = situation.isUnattended ? Driver::Computer : Driver::Local;
    const Driver opponent = situation.isOnline ? Driver::Remote : Driver::Computer;
    const Driver batting  = situation.isUsersInnings ? user : opponent;
    // Online in the opponent's innings, batting is Remote and fielding is Local, so resolvesBall
    // becomes false on this device.
    const Driver fielding = situation.isUsersInnings ? opponent : user;
    // Online the batting player's device resolves the ball, because timing a shot leaves no room for latency.
    return { batting, batting, fielding, fielding, batting != Driver::Remote };
}
