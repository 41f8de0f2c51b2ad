#pragma once

#include "core/defines/PlayerDefines.h"

#include <string>

// One player of a squad. Ratings go from 0 to 95.
struct PlayerDetails
{
    int                     ID = 0;  // unique within a squad, and the same in all formats
    std::string             Name;
    Defines::Nationality    Nationality     = Defines::Nationality::Australia;
    Defines::PlayerCategory PlayerCategory  = Defines::PlayerCategory::kNone;
    int                     JerseyNo        = 0;
    int                     CaptainPriority = 0;  // the player with the lowest number in an eleven is its captain

    Defines::BatsmanHand BattingHand       = Defines::BatsmanHand::kNone;
    Defines::BatsmanType BatsmanType       = Defines::BatsmanType::kNone;
    int                  BattingTechnique  = 0;
    int                  BattingTiming     = 0;
    int                  BattingAggression = 0;

    // His place in the team's order. The first eleven play by default.
    int BattingPosition     = 0;
    int TestBattingPosition = 0;
    int ODIBattingPosition  = 0;
    int T20BattingPosition  = 0;

    // kNone for players who don't bowl
    Defines::BowlerArm       BowlingHand     = Defines::BowlerArm::kNone;
    Defines::BowlerType      BowlingType     = Defines::BowlerType::kNone;
    Defines::BowlingAIType   BowlingAIType   = Defines::BowlingAIType::kNone;
    Defines::BowlingAnimType BowlingActions  = Defines::BowlingAnimType::None;
    int                      BowlingSkill    = 0;
    int                      BowlingMovement = 0;

    int FieldingRating       = 0;
    int KeepingSkill         = 0;
    int WicketkeeperPriority = 0;  // 0: can't keep wicket; otherwise the lowest number in an eleven does

    // His looks
    int FaceMap        = 0;
    int FaceBlendIndex = 0;
    int HairType       = 0;
    int HairBlendIndex = 0;
    int BeardType      = 0;
    int ArmSleeveID    = 0;
};
