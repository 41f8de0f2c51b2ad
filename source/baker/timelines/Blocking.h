#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// Turns the lines of every person into a track: walks, turns, gestures and greetings become one clip for each, named
// `folder`/role. What is wrong with those clips is added to the warnings.
std::vector<StagedFigure> StagePeople(Baking& baking, const Screenplay& play, const std::string& folder,
                                      std::vector<std::string>& warnings);

// "show" and "hide", which people and props share. False for any other line.
bool ReadVisibility(const Cue& cue, float at, TimelineTrack& track);
