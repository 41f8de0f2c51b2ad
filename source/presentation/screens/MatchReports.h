#pragma once

#include "telemetry/AnalyticsRecord.h"

#include <string>

class GamePlayController;
class MatchInfo;
struct FinalResult;
struct ReviveOffer;

// The analytics events of the screens of quick matches, Tests, super overs, tournaments and online matches.

void ReportScoreCards(const MatchInfo& match);  // the user's side, after the second and the fourth innings
void ReportMatchEnd(const MatchInfo& match, const FinalResult& result, const std::string& status);
void ReportRevive(GamePlayController& play, const ReviveOffer& offer, const std::string& result, bool isRevived);

// Also used by the events of other modes
std::string     DescribeLastShot(const GamePlayController& play);  // "PERFECT|Cover drive|12"
AnalyticsRecord GetReviveCost(const ReviveOffer& offer, const std::string& result);
