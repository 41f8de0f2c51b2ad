#pragma once

class MatchInfo;
class UserStatsManager;
struct BallScored;
struct UserBaseStats;

// Adds a ball, played or simulated, to the user's own batting or bowling totals.
void CountForCareer(UserStatsManager& career, const BallScored& ball);

// An innings was restarted: its balls leave the career again.
void TakeBackFromCareer(UserStatsManager& career, const MatchInfo& before, const MatchInfo& after);

// The score card of an online match has come from another device. All its balls count, whichever of them this device has seen.
void CountScoreCard(UserStatsManager& career, const UserBaseStats& careerBefore, const MatchInfo& match);
