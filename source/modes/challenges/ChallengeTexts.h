#pragma once

#include "modes/challenges/ChallengeObjectiveTracker.h"

// What is still to be done, in the player's language: "Make 12 runs in 8 balls to win also need to hit 2 fours". The names are those
// of the two batsmen.
std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const std::string& player1, const std::string& player2);

std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const ChallengeData& challenge, const MatchInfo& match);

// A goal as the table words it. "Max Wainfleet: 20 runs" keeps its name.
std::string TranslateGoal(const std::string& description);

// A line of the pause card: its name, and "8 / 12".
const char* GetObjectiveTitle(const ObjectivesProgressData& objective);
std::string GetPauseCardStringFormat(const ObjectivesProgressData& objective);
