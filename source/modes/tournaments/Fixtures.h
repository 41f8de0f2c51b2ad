#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <array>
#include <optional>

struct TournamentConfig;

namespace TournamentFactory
{
// A new run, without the player's team, settings or fixtures.
TournamentPrefs Initialize(const TournamentConfig& config);

// Draws the fixtures, with placeholders for the later stages, and makes the empty standings. `given` replaces the draw: a tour's
// matches, or a fixtures file.
void MakeFixtures(TournamentPrefs& run, std::vector<Match> given = {});

// Every pair of the places 0 to count - 1, round by round.
std::vector<std::array<int, 2>> createMatchCombinations(int count);

// Both teams are known, and it has no result.
bool GetIsDue(const Match& fixture);
bool GetIsPlaying(const Match& fixture, int team);
int  GetOpponent(const Match& fixture, int team);  // the other side

// The tag of its stadium: the tournament's own where the fixture names none.
int GetGround(const TournamentPrefs& run, std::size_t fixture);

// The index of the player's next fixture. None if the player is out, or the next one isn't paired yet.
std::optional<std::size_t> FindUserFixture(const TournamentPrefs& run);

// A tied knockout has no winner in its result: who went on is found in a later match, or is the champion. -1: not known yet.
int FindWhoWentOn(const TournamentPrefs& run, std::size_t fixture);
}
