#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <array>
#include <optional>

struct TournamentConfig;

namespace TournamentFactory
{
// A new run, still without the player's team, settings and fixtures.
TournamentPrefs Initialize(const TournamentConfig& config);

// Draws the fixtures, with placeholders for the later stages, and makes the empty standings. `given` replaces the draw, for a
// tour's matches or a file of fixtures.
void MakeFixtures(TournamentPrefs& run, std::vector<Match> given = {});

// All pairs of the places 0 to count - 1, round by round.
std::vector<std::array<int, 2>> createMatchCombinations(int count);

// Both teams are known, and there is no result yet.
bool GetIsDue(const Match& fixture);
bool GetIsPlaying(const Match& fixture, int team);
int  GetOpponent(const Match& fixture, int team);  // the other side

// The tag of the fixture's stadium, or of the tournament's own if the fixture names none.
int GetGround(const TournamentPrefs& run, std::size_t fixture);

// The index of the player's next fixture. None if the player is out, or if the next opponent isn't known yet.
std::optional<std::size_t> FindUserFixture(const TournamentPrefs& run);

// A tied knockout has no winner in its result. Finds the team that went on in a later match, or as the champion. -1: not known
// yet.
int FindWhoWentOn(const TournamentPrefs& run, std::size_t fixture);
}
