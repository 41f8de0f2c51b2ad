/*
 * Picks how attacking a field is and which of its types comes next, from the state of the match or
 * a button press. Nothing is stored here: the caller keeps the batsman's last field and the shot
 * count and passes them in again.
 */
#include "match/fielding/FieldChoice.h"

#include <algorithm>

PresetFieldingMode ChooseFieldingMode(int overs, PowerPlay part, float runRate)
{
    constexpr float Slow = 6, Fast = 10;

    if (part == PowerPlay::First)
        return PresetFieldingMode::kFieldingAttacking;
    if (overs == 1)
        return PresetFieldingMode::kFieldingDefend;
    if (overs == 50)
        return part == PowerPlay::Middle ? PresetFieldingMode::kFieldingNormal : PresetFieldingMode::kFieldingDefend;
    return runRate <= Slow   ? PresetFieldingMode::kFieldingAttacking
           : runRate <= Fast ? PresetFieldingMode::kFieldingNormal
                             : PresetFieldingMode::kFieldingDefend;
}

BatsmansField ChooseTestField(float confidence, std::optional<BatsmansField> last)
{
    using enum PresetFieldingMode;
    constexpr float Nervous = 25, Settled = 75;

    const BatsmansField fresh = confidence < Nervous   ? BatsmansField{ kFieldingAttacking, 2 }
                                : confidence < Settled ? BatsmansField{ kFieldingNormal, 2 }
                                                       : BatsmansField{ kFieldingDefend, 1 };
    // While the mode stays the same the old field is returned whole, so its type survives even if
    // it differs from the fresh one.
    return last && last->mode == fresh.mode ? *last : fresh;
}

PresetFieldingMode GetNextMode(PresetFieldingMode mode, PowerPlay part, int step)
{
    using enum PresetFieldingMode;
    constexpr int Modes = 3;

    const int now = static_cast<int>(mode);
    switch (part)
    {
    case PowerPlay::Last: return static_cast<PresetFieldingMode>((now + step + Modes) % Modes);
    case PowerPlay::Middle: return mode == kFieldingAttacking ? kFieldingNormal : kFieldingAttacking;
    default: return step < 0 && mode == kFieldingNormal ? kFieldingDefend : kFieldingAttacking;
    }
}

int GetNextType(PresetFieldingMode mode, int type, int step)
{
    const int offered = mode == PresetFieldingMode::kFieldingAttacking ? 6 : 5;
    // The clamp brings a type beyond this mode's list back into it. Adding the count keeps a step
    // left from 0 positive: (0 - 1 + 5) % 5 is 4.
    return (std::min(type, offered - 1) + step + offered) % offered;
}

bool GetIsFieldBeaten(int& shots, int runs, bool isBoundaryOrWide)
{
    // A single neither counts nor clears the count: 2, 1 and 2 runs give 1, 1 and 2, and the field
    // is beaten.
    shots += isBoundaryOrWide || runs > 1;
    const bool isBeaten = isBoundaryOrWide || shots > 1;
    if (isBeaten)
        shots = 0;
    return isBeaten;
}
