#pragma once

#include "engine/Handle.h"

#include <string>

class Crest;
class PlayerPortrait;
struct LegendaryMatchInfo;

// Formats values of the legend's tables for the screens.
std::string FormatMatchDate(const std::string& date);         // "1998-04-05": "5 Apr,1998"
std::string FormatTeams(const LegendaryMatchInfo& scenario);  // "NZ vs AUS"

void ShowLegendCrest(const Handle<Crest>& crest, int team);  // by the ids of the legend's own table of teams
void ShowLegend(const Handle<PlayerPortrait>& portrait, const LegendaryMatchInfo& scenario);  // at his age then
