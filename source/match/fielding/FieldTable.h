#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/fielding/FieldSetting.h"

#include <optional>
#include <string>
#include <vector>

// One place of a field. Row n is place n.
struct FieldingArrangementData
{
    std::string      id;  // what cricketers call it
    FielderType      index            = FielderType::None;
    Vector3          _position        = Zero;    // for a right-handed striker
    Vector3          _spinnerPosition = Zero;    // the same while a spinner bowls
    Vector3          _ui_position     = Zero;    // on the field screen
    std::vector<int> Attacking, Defend, Normal;  // the types of each mode in which somebody stands here
};

// All places and all fields of one kind of match.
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
