#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// Creates the track of a prop or a spot. If it is held or flies, it gets a clip, `folder`/name, that follows the people's
// hands.
StagedFigure StageProp(Baking& baking, const Screenplay& play, const CastEntry& prop, const std::vector<StagedFigure>& people,
                       const std::string& folder);
