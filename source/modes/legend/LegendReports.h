#pragma once

#include <string>

struct BallOutcome;
struct LegendaryMatchProgression;
struct OpenedMatches;
struct ReviveReport;
class MatchInfo;

// The analytics events of the legend's matches. All except those for unlocks are about the match that GameManager names.
void ReportLegendMatchStart(const LegendaryMatchProgression& progress);
void ReportLegendMatchEnd(const MatchInfo& match, const LegendaryMatchProgression& progress, bool isWon);
void ReportLegendPrematchVideo();
void ReportBall(const MatchInfo& match, const BallOutcome& ball, const LegendaryMatchProgression& progress,
                const std::string& lastShot);  // for a ball of the first innings, or the last ball before the player gives up
void ReportLegendRestart(bool isAgreed);
void ReportLegendExit(const LegendaryMatchProgression* progress);
void ReportLegendRevive(const MatchInfo& match, const ReviveReport& report, const LegendaryMatchProgression* progress);

// The last steps of a new player's guide, around the very first innings. Nothing is reported for other innings.
void ReportGuideBeforeMatch(const LegendaryMatchProgression& progress);
void ReportGuideAfterWin(bool isLeaving);

void ReportOpenedMatches(const OpenedMatches& opened, bool isByMatchWin);
void ReportUnlockVideo(const LegendaryMatchProgression& progress);
