#pragma once

// How attacking a field is. Each mode has several types, counted from 0. Saved and sent.
enum class PresetFieldingMode { kFieldingAttacking = 0, kFieldingDefend = 1, kFieldingNormal = 2 };

constexpr int GetFieldCount(PresetFieldingMode mode)
{
    constexpr int Counts[]{ 37, 34, 35 };
    return Counts[static_cast<int>(mode)];
}
