#pragma once

#include <string>

class MatchInfo;
class Random;

// Decides whether and when it will rain in this match. It never does in matches of a length without rain rules.
void SetRainSchedule(MatchInfo& match, int percent, Random& random);

enum class Weather { Clear, DarkSky, Rain, Suspension };
Weather GetWeather(const MatchInfo& match);

// Rain stops play: the lost overs count from now on. ResumePlay continues the match afterwards.
void SuspendPlay(MatchInfo& match);
bool GetIsEndedByRain(const MatchInfo& match);  // a Test: no time is left after it
void ResumePlay(MatchInfo& match);

// The runs with which the side batting second levels the scores, in the overs that are left to it.
int GetRevisedScore(const MatchInfo& match);

// How much of its strength a side has left with so many overs to go and wickets lost, in percent of the strength at the start
// of 50 overs.
float GetDLResourcePercentage(int overs, int wickets);

// "INNINGS ADJUSTED DUE TO WEATHER, TARGET: 131 RUNS IN 16 OVERS (DLS Method)."
std::string GetDLSSuspensionText(const MatchInfo& match);
