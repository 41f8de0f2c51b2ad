#pragma once

#include "modes/challenges/ChallengeObjectiveTracker.h"

// What is still to be done, in the player's language: "Make 12 runs in 8 balls to win also need to hit 2 fours". The two names
// are those of the batsmen.
std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const std::string& player1, const std::string& player2);

std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const ChallengeData& challenge, const MatchInfo& match);

// Translates an objective of the table. Names stay, as in "Max Wainfleet: 20 runs".
std::string TranslateGoal(const std::string& description);

// For a line of the pause screen: its title, and "8 / 12".
const char* GetObjectiveTitle(const ObjectivesProgressData& objective);
std::string GetPauseCardStringFormat(const ObjectivesProgressData& objective);

// What a lost challenge has left open, a line for each: "9 runs off 8 balls   RUNS 8 / 9   BALLS 8 / 8".
std::string GetShortfall(const std::vector<ObjectiveGroup>& groups);
