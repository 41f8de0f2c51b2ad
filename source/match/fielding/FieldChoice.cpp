#include "match/fielding/FieldChoice.h"

#include <algorithm>
#include <array>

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

PresetFieldingMode GetNextMode(PresetFieldingMode mode, PowerPlay part, int step)
{
    using enum PresetFieldingMode;
    constexpr std::array ByDaring{ kFieldingAttacking, kFieldingNormal, kFieldingDefend };
    const int            offered = part == PowerPlay::First ? 1 : part == PowerPlay::Middle ? 2 : 3;
    const auto           now     = static_cast<int>(std::ranges::find(ByDaring, mode) - ByDaring.begin());
    return ByDaring[static_cast<std::size_t>((std::min(now, offered - 1) + step + offered) % offered)];
}

int GetNextType(PresetFieldingMode mode, int type, int step)
{
    const int offered = mode == PresetFieldingMode::kFieldingAttacking ? 6 : 5;
    return (std::min(type, offered - 1) + step + offered) % offered;
}

bool GetIsFieldBeaten(int& shots, int runs, bool isBoundary)
{
    shots += isBoundary || runs > 1;
    const bool isBeaten = isBoundary || shots > 1;
    if (isBeaten)
        shots = 0;
    return isBeaten;
}
