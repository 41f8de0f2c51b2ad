#pragma once

#include "online/match/OnlineMatchStart.h"

// What the players have agreed on before a match
struct AgreedMatch
{
    Defines::MatchType type = Defines::MatchType::MULTIPLAYER;  // one kind
    SharedTeam         own;
    SharedTeam         opponent;
    OnlineTerms        terms;
    bool               isMaster      = false;  // as it was when they met; a lost line changes the master
    bool               isWithFriend  = false;
    bool               opensRoom     = false;  // the player opens a room for a friend
    bool               usesContracts = true;   // each card of the player's eleven pays with one
};

// Takes the price of the match, and loads its scene.
void EnterAgreedMatch(const AgreedMatch& match);
