#pragma once

#include <string>

struct BallOutcome;
struct LegendaryMatchProgression;
struct OpenedMatches;
struct ReviveReport;
class MatchInfo;

// The analytics events of the legend's matches. All speak of the match that the GameManager names, but for the unlocks.
void ReportLegendMatchStart(const LegendaryMatchProgression& progress);
void ReportLegendMatchEnd(const MatchInfo& match, const LegendaryMatchProgression& progress, bool isWon);
void ReportLegendPrematchVideo();
void ReportBall(const MatchInfo& match, const BallOutcome& ball, const LegendaryMatchProgression& progress,
                const std::string& lastShot);  // of a first innings, or the one with which the player gives up
void ReportLegendRestart(bool isAgreed);
void ReportLegendExit(const LegendaryMatchProgression* progress);
void ReportLegendRevive(const MatchInfo& match, const ReviveReport& report, const LegendaryMatchProgression* progress);

// The last steps of a new player's guidance, around the first innings of all. Other innings report nothing.
void ReportGuideBeforeMatch(const LegendaryMatchProgression& progress);
void ReportGuideAfterWin(bool isLeaving);

void ReportOpenedMatches(const OpenedMatches& opened, bool isByMatchWin);
void ReportUnlockVideo(const LegendaryMatchProgression& progress);
