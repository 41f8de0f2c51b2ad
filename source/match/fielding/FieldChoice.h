#pragma once

#include "core/defines/PresetFieldingMode.h"
#include "match/fielding/FieldLaws.h"

#include <optional>

// How attacking the computer's field is. In an innings of one over it has no slips; in longer ones it depends on the phase and
// the run rate.
PresetFieldingMode ChooseFieldingMode(int overs, PowerPlay part, float runRate);

// In a Test the computer sets its field by the striker's confidence, from 0 to 100, and remembers the field of each batsman.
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

// Whether the computer should change its field after this ball: a boundary, a wide, or the second shot worth more than a
// single. `shots` counts such shots.
bool GetIsFieldBeaten(int& shots, int runs, bool isBoundaryOrWide);
