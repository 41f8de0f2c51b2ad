#pragma once

class UserStatsManager;
struct BallScored;

// Adds a ball, played or simulated, to the user's own batting or bowling totals.
void CountForCareer(UserStatsManager& career, const BallScored& ball);
