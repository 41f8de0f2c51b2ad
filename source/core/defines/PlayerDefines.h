#pragma once

// What kind of player somebody is. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
enum class PlayerCategory { kNone, kBatsman, kAllRounder, kWK, kBowler };

enum class Nationality {
    Australia,
    England,
    India,
    Newzealand,
    Pakistan,
    Southafrica,
    Srilanka,
    Westindies,
    Zimbabwe,
    Bangladesh,
    Afghanistan,
    Ireland,
    Scotland,
    Uae,
    Netherland,
    Hongkong,
    Nepal,
    Oman
};

enum class BatsmanHand { kNone, kRightHand, kLeftHand };
enum class BatsmanType { kNone, kDefensive, kBalanced, kRadical, kBrute };

enum class BowlerArm { kNone, kRight, kLeft };
enum class BowlerType { kNone, kFast, kFastMedium, kMedium, kOffSpin, kLegSpin, kMediumFast };

// When the computer lets somebody bowl.
enum class BowlingAIType {
    kNone,
    kFrontlineSeamer,
    kFirstChangeSeamer,
    kPowerplaySpinner,
    kFrontlineSpinner,
    kPartTimeBowler,
    kOccasionalBowler
};

// Run-up and action, which name an animator and its cameras. Not every one suits every type of bowler.
enum class BowlingAnimType {
    None,
    FM_Corvath,
    FM_Belmure,
    Fast_Tarvok,
    Fast_Quenlow,
    Fast_Sarvane,
    Fast_Ferrow,
    LegSpin_Oskarel,
    Medium_Brenlow,
    Medium_Hadrix,
    LegSpin_Velmont,
    LegSpin_Torvin,
    OffSpin_Lisken,
    OffSpin_Mardell,
    OffSpin_Penrow,
    OffSpin_Kasdel,
    Fast_Drummel,
    LegSpin_Yarrick,
    Fast_Stelvan,
    OffSpin_Tilvane,
    Fast_Gorwen,
    OffSpin_Fennick,
    Fast_Varrow,
    LegSpin_Olbright,
    Fast_Wexley,
    KV_Fast_01,
    KV_Fast_02,
    KV_Fast_03,
    KV_LegSpin_01,
    KV_LegSpin_02,
    KV_OffSpin_01,
    KV_OffSpin_02,
    KV_Med_Fast_01,
    LegSpin_Elvane
};

// How old the legend is.
enum class ElvaneModelType { Sixteen_Years, Twenty_Five_Years, Thirty_Five_Years, FTUE_Sixteen_Years, None };
}
