#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/PlayerDefines.h"
#include "core/defines/PresetFieldingMode.h"
#include "engine/Math.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

using FieldOfNine = std::array<FielderType, 9>;

// One place of a field. Row n is place n.
struct FieldingArrangementData
{
    std::string      id;  // what cricketers call it
    FielderType      index            = FielderType::None;
    Vector3          _position        = Zero;    // for a right-handed striker
    Vector3          _spinnerPosition = Zero;    // the same while a spinner bowls
    std::vector<int> Attacking, Defend, Normal;  // the types of each mood in which somebody stands here
};

// All places and all fields of one kind of match.
class FieldTable
{
public:
    FieldTable() = default;
    explicit FieldTable(std::vector<FieldingArrangementData> rows)
        : m_Rows(std::move(rows))
    {}

    bool Load(bool isTest);

    // None if there is no such type.
    std::optional<FieldOfNine> GetField(PresetFieldingMode mode, int type) const;

    Vector3 GetPlace(FielderType type, Defines::BatsmanHand striker, bool isSpinner) const;

private:
    std::vector<FieldingArrangementData> m_Rows;
};

// "ATTACKING 3"
std::string GetFieldName(PresetFieldingMode mode, int type);
