#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/PresetFieldingMode.h"

#include <array>
#include <string>
#include <string_view>

using FieldOfNine = std::array<FielderType, 9>;  // the place of each fielder

enum class FieldingMode { kPresetFielding = 0, kManualFielding = 1 };  // saved and sent

// A whole field as one value, which can be chosen, saved, recorded and sent. A manual field also keeps the mode and type of the
// preset from which it was made.
struct FieldSetting
{
    PresetFieldingMode mode     = PresetFieldingMode::kFieldingAttacking;
    int                type     = 0;  // within the mode, from 0
    FieldingMode       category = FieldingMode::kPresetFielding;
    FieldOfNine        places{};

    bool GetIsManual() const { return category == FieldingMode::kManualFielding; }
    bool operator==(const FieldSetting&) const = default;
};

// Check every field that comes from a file or a peer.
bool GetAreNinePlaces(const FieldOfNine& places);  // all exist, and no two are the same
bool GetIsValid(const FieldSetting& field);

std::string_view GetModeName(PresetFieldingMode mode);             // "ATTACKING"
std::string      GetFieldName(PresetFieldingMode mode, int type);  // "ATTACKING 3"
std::string      GetFieldName(const FieldSetting& field);          // the same for a preset, "MANUAL" for any other
