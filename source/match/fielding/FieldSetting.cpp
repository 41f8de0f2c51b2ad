/*
 * Checks whether a field setting can be used and puts it into words for the player.
 */
#include "match/fielding/FieldSetting.h"

#include "engine/reflection/Reflect.h"

#include <algorithm>

REFLECT_ENUM(FieldingMode, kPresetFielding, kManualFielding)

REFLECT(FieldSetting)
{
    FIELD(mode);
    FIELD(type);
    FIELD(category);
    FIELD(places);
}

namespace
{
// Indexed by the number of the mode, so the order must match PresetFieldingMode. The length is
// also the limit in GetIsValid.
constexpr std::array<std::string_view, 3> ModeNames{ "ATTACKING", "DEFEND", "NORMAL" };
}

bool GetAreNinePlaces(const FieldOfNine& places)
{
    return std::ranges::all_of(places, [&](FielderType place) {
        return place > FielderType::None && place < FielderType::TotalPos && std::ranges::count(places, place) == 1;
    });
}

bool GetIsValid(const FieldSetting& field)
{
    // The mode is tested first, so GetFieldCount only sees known ones; a negative mode becomes a
    // huge number and fails too. The category must be one of the two existing values.
    return static_cast<std::size_t>(field.mode) < ModeNames.size() && field.type >= 0 &&
           field.type < GetFieldCount(field.mode) && (field.GetIsManual() || field.category == FieldingMode::kPresetFielding) &&
           GetAreNinePlaces(field.places);
}

std::string_view GetModeName(PresetFieldingMode mode)
{
    return ModeNames.at(static_cast<std::size_t>(mode));
}

std::string GetFieldName(PresetFieldingMode mode, int type)
{
    return std::string(GetModeName(mode)) + " " + std::to_string(type + 1);
}

std::string GetFieldName(const FieldSetting& field)
{
    return field.GetIsManual() ? "MANUAL" : GetFieldName(field.mode, field.type);
}
