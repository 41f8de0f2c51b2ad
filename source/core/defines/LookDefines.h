#pragma once

// How players and stadiums look. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
enum class FaceType {
    FAIR_1 = 1,
    FAIR_2,
    FAIR_3,
    FAIR_4,
    FAIR_5,
    FAIR_6,
    DUSKY_7,
    DUSKY_8,
    DUSKY_9,
    DUSKY_10,
    DUSKY_11,
    DUSKY_12,
    DARK_13,
    DARK_14,
    DARK_15,
    DARK_16,
    DARK_17,
    COUNT
};

enum class FaceStyle {
    STYLE_0,
    STYLE_1,
    STYLE_2,
    STYLE_3,
    STYLE_4,
    STYLE_5,
    STYLE_6,
    STYLE_7,
    STYLE_8,
    STYLE_9,
    STYLE_10,
    STYLE_11,
    STYLE_12,
    STYLE_13,
    STYLE_14,
    STYLE_15,
    STYLE_16,
    STYLE_17,
    STYLE_18,
    STYLE_19,
    STYLE_20,
    STYLE_21,
    STYLE_22,
    STYLE_23
};

enum class BeardStyle {
    STYLE_0,
    STYLE_1,
    STYLE_2,
    STYLE_3,
    STYLE_4,
    STYLE_5,
    STYLE_6,
    STYLE_7,
    STYLE_8,
    STYLE_9,
    STYLE_10,
    STYLE_11,
    STYLE_12,
    STYLE_13,
    STYLE_14,
    STYLE_15,
    STYLE_16,
    STYLE_17,
    STYLE_18,
    STYLE_19,
    STYLE_20,
    STYLE_21,
    STYLE_22,
    STYLE_23
};

enum class HairStyle {
    STYLE_0,
    STYLE_1,
    STYLE_2,
    STYLE_3,
    STYLE_4,
    STYLE_5,
    STYLE_6,
    STYLE_7,
    STYLE_8,
    STYLE_9,
    STYLE_10,
    STYLE_11,
    STYLE_12,
    STYLE_13,
    STYLE_14,
    STYLE_15,
    STYLE_16,
    STYLE_17,
    STYLE_18,
    STYLE_19,
    STYLE_20,
    STYLE_21,
    STYLE_22
};

enum class HalfHairStyle { STYLE_0, STYLE_1, STYLE_2, STYLE_3, STYLE_4, STYLE_5 };

enum class CapStyle { STYLE_0 };

enum class ArmSleeveType { Skin, ArmSleeve, Tattoo };

enum class StadiumGroups { kInida, kUK, kOthers };
}
