#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// Computes the camera for a "shot" line, until the next cut. If somebody is in the line of sight, the camera moves to the
// nearest free bearing. Remaining problems are added to the warnings.
TimelineShot FilmShot(Baking& baking, const Cue& cue, float until, const std::vector<StagedFigure>& figures,
                      std::vector<std::string>& warnings);
