#pragma once

enum class Role { Striker, NonStriker, Bowler, Field };

// Who makes the choices for a role.
enum class Driver {
    Local,     // the person at this device, through commands
    Computer,  // the actor's own class
    Remote,    // a person at another device
    Recorded,  // the ball's record is applied, and nothing is decided
    Scripted   // a mode, through commands or MatchMode::GetScriptedBall
};

// Actors ask only this, never "is the user batting".
struct Drivers
{
    Driver striker    = Driver::Computer;
    Driver nonStriker = Driver::Computer;
    Driver bowler     = Driver::Computer;
    Driver field      = Driver::Computer;

    bool resolvesBall = true;  // this device decides contacts, catches and run-outs; otherwise it applies them

    Driver Get(Role role) const;
};

struct DriverSituation
{
    bool isUsersInnings = true;
    bool isUnattended   = false;  // the computer plays for the user too
    bool isOnline       = false;
    bool isSpectating   = false;
    bool isReplay       = false;
};

// For one player against another. Modes with more players change the result in MatchMode::AdjustDrivers.
Drivers ChooseDrivers(const DriverSituation& situation);
