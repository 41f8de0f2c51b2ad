#pragma once

#include "modes/tournaments/TournamentPrefs.h"

namespace TournamentFactory
{
struct FixtureResult
{
    // What a simulation doesn't know is -1.
    struct Side
    {
        int team    = NOT_DECIDED;
        int runs    = 0;
        int balls   = -1;
        int wickets = -1;
        int innings = -1;
    };

    Side winner, loser;  // of a tie, in either order
    bool isTie = false;
};

// Writes a result into its fixture, the standings and the bracket; after the last fixture it names the champion. A tied knockout goes
// to the better net run rate of the league. False, and nothing changes, unless the fixture is due and these are its teams.
[[nodiscard]] bool setMatchWinner(TournamentPrefs& run, std::size_t fixtureIndex, FixtureResult result);

// Takes back the defeat that ended the player's crusade: that match is due again, and nobody is out because of it. The match's figures
// go with it. False, and nothing changes, if no defeat did.
[[nodiscard]] bool resetMatch(TournamentPrefs& run);

// There is a champion, or the player's crusade has ended in a defeat.
bool GetIsFinished(const TournamentPrefs& run);
}
