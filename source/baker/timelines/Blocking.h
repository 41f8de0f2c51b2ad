#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// Turns each person's lines into a track. Walks, turns, gestures and greetings become one clip, named `folder`/role. Mistakes
// in these clips are added to the warnings.
std::vector<StagedFigure> StagePeople(Baking& baking, const Screenplay& play, const std::string& folder,
                                      std::vector<std::string>& warnings);

// Reads the cues "show" and "hide" of people and props. False for any other cue.
bool ReadVisibility(const Cue& cue, float at, TimelineTrack& track);
