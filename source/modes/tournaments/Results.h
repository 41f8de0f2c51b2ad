#pragma once

#include "modes/tournaments/TournamentPrefs.h"

namespace TournamentFactory
{
struct FixtureResult
{
    // Values that a simulation doesn't know are -1.
    struct Side
    {
        int team    = NOT_DECIDED;
        int runs    = 0;
        int balls   = -1;
        int wickets = -1;
        int innings = -1;
    };

    Side winner, loser;  // in a tie, in any order
    bool isTie = false;
};

// Saves a result in its fixture, the standings and the bracket; after the last fixture it names the champion. A tied knockout
// goes to the team with the better net run rate in the league. False, and nothing changes, if the fixture isn't due or these
// aren't its teams.
[[nodiscard]] bool setMatchWinner(TournamentPrefs& run, std::size_t fixtureIndex, FixtureResult result);

// A defeat has ended the player's crusade.
bool               GetCanRematch(const TournamentPrefs& run);
// Cancels that defeat: the match is due again, without its figures. False, and nothing changes, if there was none.
[[nodiscard]] bool resetMatch(TournamentPrefs& run);

// There is a champion, or a defeat has ended the player's crusade.
bool GetIsFinished(const TournamentPrefs& run);
}
