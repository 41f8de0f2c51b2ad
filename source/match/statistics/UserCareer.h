#pragma once

class MatchInfo;
class UserStatsManager;
struct BallScored;

// Adds a ball, played or simulated, to the user's own batting or bowling totals.
void CountForCareer(UserStatsManager& career, const BallScored& ball);

// An innings was restarted: its balls leave the career again.
void TakeBackFromCareer(UserStatsManager& career, const MatchInfo& before, const MatchInfo& after);
