#pragma once

#include "core/defines/PresetFieldingMode.h"
#include "match/fielding/FieldLaws.h"

#include <optional>

// How bold the computer's field is. An innings of one over has no time for slips; longer ones go by their phase and the run rate.
PresetFieldingMode ChooseFieldingMode(int overs, PowerPlay part, float runRate);

// In a Test the computer sets its field by the striker's confidence, from 0 to 100, and remembers one for each batsman.
struct BatsmansField
{
    PresetFieldingMode mode = PresetFieldingMode::kFieldingAttacking;
    int                type = 0;

    bool operator==(const BatsmansField&) const = default;
};
BatsmansField ChooseTestField(float confidence, std::optional<BatsmansField> last);

// The buttons of the field screen; `step` is 1 for the right one and -1 for the left. Only the last phase offers every mode.
PresetFieldingMode GetNextMode(PresetFieldingMode mode, PowerPlay part, int step);
int                GetNextType(PresetFieldingMode mode, int type, int step);

// Whether a ball makes the computer change its field: a boundary, a wide, or the second shot that was good for more than a
// single. `shots` counts those.
bool GetIsFieldBeaten(int& shots, int runs, bool isBoundaryOrWide);
