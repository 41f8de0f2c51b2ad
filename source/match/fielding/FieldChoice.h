#pragma once

#include "core/defines/PresetFieldingMode.h"
#include "match/fielding/FieldLaws.h"

// How bold the computer's field is. An innings of one over has no time for slips; longer ones go by their part and the run rate.
PresetFieldingMode ChooseFieldingMode(int overs, PowerPlay part, float runRate);

// What a player can choose for his side, step by step and round again. Bolder moods have to wait until the laws allow them.
PresetFieldingMode GetNextMode(PresetFieldingMode mode, PowerPlay part, int step);
int                GetNextType(PresetFieldingMode mode, int type, int step);

// Whether a ball makes it change the field: a boundary, or the second one that was good for more than a single. `shots` counts them.
bool GetIsFieldBeaten(int& shots, int runs, bool isBoundary);
