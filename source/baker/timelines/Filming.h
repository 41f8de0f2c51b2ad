#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// Works out the camera of one "shot" line, up to the next cut. If somebody would stand in the line of sight, the camera goes
// round to the nearest bearing that is clear. What is still wrong with it is added to the warnings.
TimelineShot FilmShot(Baking& baking, const Cue& cue, float until, const std::vector<StagedFigure>& figures,
                      std::vector<std::string>& warnings);
