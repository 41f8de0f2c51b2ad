#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/fielding/FieldSetting.h"

#include <optional>
#include <string>
#include <vector>

// One fielding position. Row n is position n.
struct FieldingArrangementData
{
    std::string      id;  // the name that cricketers use
    FielderType      index            = FielderType::None;
    Vector3          _position        = Zero;    // for a right-handed striker
    Vector3          _spinnerPosition = Zero;    // the same while a spinner bowls
    Vector3          _ui_position     = Zero;    // on the field screen
    std::vector<int> Attacking, Defend, Normal;  // the types of each mode that have a fielder here
};

// All positions and all fields for one kind of match.
class FieldTable
{
public:
    bool Load(bool isTest);

    // None if there is no such type.
    std::optional<FieldOfNine>  GetField(PresetFieldingMode mode, int type) const;
    std::optional<FieldSetting> GetPreset(PresetFieldingMode mode, int type) const;

    Vector3 GetPlace(FielderType type, Defines::BatsmanHand striker, bool isSpinner) const;
    Vector3 GetViewPoint(FielderType type, Defines::BatsmanHand striker) const;

    const std::vector<FieldingArrangementData>& GetRows() const { return m_Rows; }

private:
    std::vector<FieldingArrangementData> m_Rows;
};
