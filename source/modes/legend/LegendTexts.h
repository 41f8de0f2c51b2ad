#pragma once

#include "engine/Handle.h"

#include <string>

class Crest;
class PlayerPortrait;
struct LegendaryMatchInfo;

// How the legend's screens write what stands in his tables.
std::string FormatMatchDate(const std::string& date);          // "1998-04-05": "5 Apr,1998"
std::string FormatTarget(const LegendaryMatchInfo& scenario);  // runs, and balls in brackets: "38 (50)"
std::string FormatTeams(const LegendaryMatchInfo& scenario);   // "NZ vs AUS"

void ShowLegendCrest(const Handle<Crest>& crest, int team);  // by the ids of his own table of teams
void ShowLegend(const Handle<PlayerPortrait>& portrait, const LegendaryMatchInfo& scenario);  // as old as he was then
