#pragma once

#include "core/defines/PlayerDefines.h"

#include <string>

// One player of a squad. Ratings go from 0 to 95.
struct PlayerDetails
{
    int                     ID = 0;  // unique in his squad, the same in all formats
    std::string             Name;
    Defines::Nationality    Nationality     = Defines::Nationality::Australia;
    Defines::PlayerCategory PlayerCategory  = Defines::PlayerCategory::kNone;
    int                     JerseyNo        = 0;
    int                     CaptainPriority = 0;  // the lowest of an eleven leads it

    Defines::BatsmanHand BattingHand       = Defines::BatsmanHand::kNone;
    Defines::BatsmanType BatsmanType       = Defines::BatsmanType::kNone;
    int                  BattingTechnique  = 0;
    int                  BattingTiming     = 0;
    int                  BattingAggression = 0;

    // Places in the order. The first eleven by them play, unless somebody chooses others.
    int BattingPosition     = 0;
    int TestBattingPosition = 0;
    int ODIBattingPosition  = 0;
    int T20BattingPosition  = 0;

    // All none for who doesn't bowl
    Defines::BowlerArm       BowlingHand     = Defines::BowlerArm::kNone;
    Defines::BowlerType      BowlingType     = Defines::BowlerType::kNone;
    Defines::BowlingAIType   BowlingAIType   = Defines::BowlingAIType::kNone;
    Defines::BowlingAnimType BowlingActions  = Defines::BowlingAnimType::None;
    int                      BowlingSkill    = 0;
    int                      BowlingMovement = 0;

    int FieldingRating       = 0;
    int KeepingSkill         = 0;
    int WicketkeeperPriority = 0;  // 0: never keeps; else the lowest of an eleven does

    // How he looks
    int FaceMap        = 0;
    int FaceBlendIndex = 0;
    int HairType       = 0;
    int HairBlendIndex = 0;
    int BeardType      = 0;
    int ArmSleeveID    = 0;
};
