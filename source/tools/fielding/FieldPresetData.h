#pragma once

#include "engine/Math.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

class Random;

// Fields as positions on the ground, from content/Data/GamePlay/FieldPresets.json. Matches use Fields.json instead, with named
// positions.
struct FieldPreset
{
    enum class BowlerType { OFFSPIN, LEFGSPIN, FAST, MEDIUM, POWERPLAY, FTUE, NONE };
    enum class PresetType { NORMAL, ATTACK, DEFEND };
    enum class Hand { LEFT, RIGHT };

    std::string              _Name;
    BowlerType               _BowlerType  = BowlerType::NONE;
    PresetType               _PresetType  = PresetType::NORMAL;
    Hand                     _BatsmanHand = Hand::RIGHT;
    std::vector<std::string> _Values;  // variations: x and z of fielders 1 to 9, eighteen numbers with commas between them
};

using NinePositions = std::array<Vector3, 9>;

// None for a text that isn't eighteen numbers.
std::optional<NinePositions> ReadPositions(const std::string& values);

// The first preset that fits. None if there is no such preset, or if it can't be read.
std::optional<NinePositions> LoadPosition(const std::vector<FieldPreset>& presets, FieldPreset::BowlerType bowler,
                                          FieldPreset::Hand batsman, Random& random);
