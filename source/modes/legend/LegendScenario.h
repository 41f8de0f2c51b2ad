#pragma once

#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchSetup.h"

class GameManager;
struct LegendaryMatchInfo;
struct MatchSettings;

// One innings of the legend, as a match that is taken over in its middle. The opponents have batted; he is on strike with the
// runs that he had made.

// The scenario that the GameManager names. If it names none, the first one.
const LegendaryMatchInfo& GetCurrentScenario();

MatchSettings MakeScenarioSettings(const LegendaryMatchInfo& scenario);

// The opponents bat first. His own side is eleven times himself, so whoever faces bats as he did.
MatchSetup MakeScenarioSetup(const LegendaryMatchInfo& scenario);

void PlaceScenario(MatchInfo& match, const LegendaryMatchInfo& scenario, Random& random);  // in a match that has just been made
void PlaceChase(MatchInfo& match, const LegendaryMatchInfo& scenario);  // in an innings that has just been wiped

// He wins with the last run that is needed. The first wicket or the last ball ends it too.
FinalResult JudgeScenario(const MatchInfo& match, const LegendaryMatchInfo& scenario);
