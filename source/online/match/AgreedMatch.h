#pragma once

#include "online/match/OnlineMatchStart.h"

// What the players have agreed on
struct AgreedMatch
{
    Defines::MatchType type = Defines::MatchType::MULTIPLAYER;  // one kind
    SharedTeam         own;
    SharedTeam         opponent;
    OnlineTerms        terms;
    bool               isMaster      = false;  // as it was when they met: a lost line makes the other one master
    bool               isWithFriend  = false;
    bool               opensRoom     = false;  // for the friend
    bool               usesContracts = true;   // the player's own cards are on the field
};

// The player pays, and enters the ground.
void EnterAgreedMatch(const AgreedMatch& match);
