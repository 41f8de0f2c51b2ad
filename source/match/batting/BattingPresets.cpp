/*
 * Loads and saves a player's shot presets in the cache and looks up the shot for a foot, type and
 * direction.
 */
#include "match/batting/BattingPresets.h"

#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"

REFLECT(BattingPresets)
{
    FIELD(currentPreset);
    FIELD(otherBatsManCurrPresetIndex);
    FIELD(elvaneCurrPresetIndex);
    FIELD(lstQzProShots);
    FIELD(lstQzShots);
    FIELD(otherBatsmanPresets);
    FIELD(elvanePresets);
}

namespace
{
constexpr std::string_view kPresetDataPref = "BAT_PRESET_DATA";

// Passes a null list on, so nested calls need one check at the end. A negative index becomes huge
// in the cast and finds nothing.
template <class Entry, class Index>
const Entry* FindEntry(const std::vector<Entry>* list, Index index)
{
    const auto place = static_cast<std::size_t>(index);
    return list && place < list->size() ? &(*list)[place] : nullptr;
}
}

BattingPresets BattingPresets::Initialize()
{
    // The defaults are saved first, so that the read below finds an entry.
    if (!CachedData::HasKey(kPresetDataPref))
        BattingPresets().SaveData();
    return CachedData::Get<BattingPresets>(kPresetDataPref);
}

void BattingPresets::SaveData() const
{
    CachedData::Set(kPresetDataPref, *this);
}

std::optional<int> BattingPresets::GetProShot(Defines::ProShotType foot, Defines::ShotType type,
                                              Defines::JoystickDirection direction) const
{
    // Read from the inside out: preset, foot, type, direction.
    const int* shot = FindEntry(FindEntry(FindEntry(FindEntry(&lstQzProShots, currentPreset), foot), type), direction);
    return shot ? std::optional(*shot) : std::nullopt;
}
