/*
 * Loads the table of fielding places and answers from it which nine places form a preset and where
 * each place is on the ground. Load must succeed before the other calls can give results.
 * Positions are stored for a right-handed striker and mirrored when asked for.
 */
#include "match/fielding/FieldTable.h"

#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"

#include <algorithm>

REFLECT(FieldingArrangementData)
{
    FIELD(id);
    FIELD(index);
    FIELD(_position);
    FIELD(_spinnerPosition);
    FIELD(_ui_position);
    FIELD(Attacking);
    FIELD(Defend);
    FIELD(Normal);
}

namespace
{
const std::vector<int>& GetTypes(const FieldingArrangementData& row, PresetFieldingMode mode)
{
    // A mode other than Defend and Normal reads the Attacking list.
    switch (mode)
    {
    case PresetFieldingMode::kFieldingDefend: return row.Defend;
    case PresetFieldingMode::kFieldingNormal: return row.Normal;
    default: return row.Attacking;
    }
}

Vector3 MirrorFor(Defines::BatsmanHand striker, Vector3 place)
{
    // Changing the sign of x swaps off and leg; the distance along the pitch stays.
    return striker == Defines::BatsmanHand::kLeftHand ? place * Vector3(-1, 1, 1) : place;
}
}

bool FieldTable::Load(bool isTest)
{
    return LoadTable(isTest ? "Data/GamePlay/TestFielingArrangeMent_AI" : "Data/GamePlay/FieldingArrangement_AI", m_Rows);
}

std::optional<FieldOfNine> FieldTable::GetField(PresetFieldingMode mode, int type) const
{
    FieldOfNine field{};
    std::size_t count = 0;
    for (const FieldingArrangementData& row : m_Rows)
    {
        const std::vector<int>& types = GetTypes(row, mode);
        // A row belongs to each preset whose number is in its list. Places fill up in table order,
        // and matches after the ninth are ignored.
        if (std::ranges::find(types, type) != types.end() && count < field.size())
            field[count++] = row.index;
    }
    // With only eight matching rows there is no field at all, rather than one with a gap.
    return count == field.size() ? std::optional(field) : std::nullopt;
}

std::optional<FieldSetting> FieldTable::GetPreset(PresetFieldingMode mode, int type) const
{
    const std::optional<FieldOfNine> places = GetField(mode, type);
    return places ? std::optional(FieldSetting{ .mode = mode, .type = type, .places = *places }) : std::nullopt;
}

Vector3 FieldTable::GetPlace(FielderType type, Defines::BatsmanHand striker, bool isSpinner) const
{
    // Expects the row of place n at index n; a number outside the table throws.
    const FieldingArrangementData& row = m_Rows.at(static_cast<std::size_t>(type));
    return MirrorFor(striker, isSpinner ? row._spinnerPosition : row._position);
}

Vector3 FieldTable::GetViewPoint(FielderType type, Defines::BatsmanHand striker) const
{
    return MirrorFor(striker, m_Rows.at(static_cast<std::size_t>(type))._ui_position);
}
