#pragma once

// Kinds of cricketers. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
enum class PlayerCategory { kNone = 0, kBatsman = 1, kAllRounder = 2, kWK = 3, kBowler = 4 };

enum class Nationality {
    Australia   = 0,
    England     = 1,
    India       = 2,
    Newzealand  = 3,
    Pakistan    = 4,
    Southafrica = 5,
    Srilanka    = 6,
    Westindies  = 7,
    Zimbabwe    = 8,
    Bangladesh  = 9,
    Afghanistan = 10,
    Ireland     = 11,
    Scotland    = 12,
    Uae         = 13,
    Netherland  = 14,
    Hongkong    = 15,
    Nepal       = 16,
    Oman        = 17
};

enum class BatsmanHand { kNone = 0, kRightHand = 1, kLeftHand = 2 };
enum class BatsmanType { kNone = 0, kDefensive = 1, kBalanced = 2, kRadical = 3, kBrute = 4 };

enum class BowlerArm { kNone = 0, kRight = 1, kLeft = 2 };
enum class BowlerType { kNone = 0, kFast = 1, kFastMedium = 2, kMedium = 3, kOffSpin = 4, kLegSpin = 5, kMediumFast = 6 };

// Decides when the computer lets a player bowl.
enum class BowlingAIType {
    kNone              = 0,
    kFrontlineSeamer   = 1,
    kFirstChangeSeamer = 2,
    kPowerplaySpinner  = 3,
    kFrontlineSpinner  = 4,
    kPartTimeBowler    = 5,
    kOccasionalBowler  = 6
};

// Run-up and bowling action. Animators and their cameras are named after it. Each suits only some types of bowlers.
enum class BowlingAnimType {
    None             = 0,
    FM_Corvath       = 1,
    FM_Belmure       = 2,
    Fast_Tarvok      = 3,
    Fast_Quenlow     = 4,
    Fast_Sarvane     = 5,
    Fast_Ferrow      = 6,
    LegSpin_Oskarel  = 7,
    Medium_Brenlow   = 8,
    Medium_Hadrix    = 9,
    LegSpin_Velmont  = 10,
    LegSpin_Torvin   = 11,
    OffSpin_Lisken   = 12,
    OffSpin_Mardell  = 13,
    OffSpin_Penrow   = 14,
    OffSpin_Kasdel   = 15,
    Fast_Drummel     = 16,
    LegSpin_Yarrick  = 17,
    Fast_Stelvan     = 18,
    OffSpin_Tilvane  = 19,
    Fast_Gorwen      = 20,
    OffSpin_Fennick  = 21,
    Fast_Varrow      = 22,
    LegSpin_Olbright = 23,
    Fast_Wexley      = 24,
    KV_Fast_01       = 25,
    KV_Fast_02       = 26,
    KV_Fast_03       = 27,
    KV_LegSpin_01    = 28,
    KV_LegSpin_02    = 29,
    KV_OffSpin_01    = 30,
    KV_OffSpin_02    = 31,
    KV_Med_Fast_01   = 32,
    LegSpin_Elvane   = 33
};

// The legend's age.
enum class ElvaneModelType { Sixteen_Years, Twenty_Five_Years, Thirty_Five_Years, FTUE_Sixteen_Years, None };
}
