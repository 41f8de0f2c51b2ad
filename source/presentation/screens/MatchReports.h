#pragma once

#include <string>

class GamePlayController;
class MatchInfo;
struct ReviveOffer;
struct Settlement;

// The analytics events of the screens of quick matches, Tests and super overs.

void ReportScoreCards(const MatchInfo& match);  // the user's side, after the second and the fourth innings
void ReportMatchEnd(const MatchInfo& match, const Settlement& settlement, const std::string& status);
void ReportRevive(const GamePlayController& play, const ReviveOffer& offer, const std::string& result, bool isRevived);
