#pragma once

#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchSetup.h"

class GameManager;
struct LegendaryMatchInfo;
struct MatchSettings;

// One innings of the legend, which the player takes over in the middle. The opponents have already batted; the legend is on
// strike with the runs that he had made.

// The scenario that GameManager names, or else the first one.
const LegendaryMatchInfo& GetCurrentScenario();

MatchSettings MakeScenarioSettings(const LegendaryMatchInfo& scenario);

// The opponents bat first. The legend's side is eleven copies of him, so every batsman plays like him.
MatchSetup MakeScenarioSetup(const LegendaryMatchInfo& scenario);

void PlaceScenario(MatchInfo& match, const LegendaryMatchInfo& scenario, Random& random);  // changes a new match
void PlaceChase(MatchInfo& match, const LegendaryMatchInfo& scenario, Random& random);     // changes a restarted innings

// False if an update has changed the scenario since the match began.
bool GetIsOfScenario(const MatchInfo& match, const LegendaryMatchInfo& scenario);

int GetMissingRuns(const MatchInfo& match, const LegendaryMatchInfo& scenario);

// The legend wins with the last run that is needed. His own wicket, the last one and the last ball end the innings too.
FinalResult JudgeScenario(const MatchInfo& match, const LegendaryMatchInfo& scenario);
