#include "match/fielding/FieldChoice.h"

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

bool GetIsFieldBeaten(int& shots, int runs, bool isBoundary)
{
    shots += isBoundary || runs > 1;
    const bool isBeaten = isBoundary || shots > 1;
    if (isBeaten)
        shots = 0;
    return isBeaten;
}
