#pragma once

#include "baker/timelines/Figure.h"
#include "baker/timelines/Screenplay.h"

// The track of a prop or spot. One that is held or flies gets a clip, `folder`/name, that follows the people's hands.
StagedFigure StageProp(Baking& baking, const Screenplay& play, const CastEntry& prop, const std::vector<StagedFigure>& people,
                       const std::string& folder);
