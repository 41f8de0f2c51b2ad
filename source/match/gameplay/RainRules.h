#pragma once

#include <string>

class MatchInfo;
class Random;

// Whether and when it will rain in this match. Nothing falls at lengths that no rule is made for.
void SetRainSchedule(MatchInfo& match, int percent, Random& random);

enum class Weather { Clear, DarkSky, Rain, Suspension };
Weather GetWeather(const MatchInfo& match);

// Rain has stopped play: what it cost counts from now on, and when it is over the match goes on.
void SuspendPlay(MatchInfo& match);
void ResumePlay(MatchInfo& match);

// The runs that level the scores for the side that bats second in the overs that it has left.
int GetRevisedScore(const MatchInfo& match);

// How much of its strength a side has left with so many overs to go and wickets lost, in percent of that in 50 overs.
float GetDLResourcePercentage(int overs, int wickets);

// "INNINGS ADJUSTED DUE TO WEATHER, TARGET: 131 RUNS IN 16 OVERS (DLS Method)."
std::string GetDLSSuspensionText(const MatchInfo& match);
