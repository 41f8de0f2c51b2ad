#pragma once

#include "core/defines/PlayerDefines.h"
#include "match/bowling/BowlingSide.h"
#include "match/bowling/BowlingTypes.h"

#include <string>

struct PlayerDetails;

// One bowler in one match: who he is and what he has done. Nothing else keeps his figures.
struct BowlerStats
{
    int                      ID = 0;
    std::string              name;
    int                      jerseyNumber    = 0;
    Defines::BowlerType      type            = Defines::BowlerType::kFast;
    Defines::BowlerArm       bowlingHand     = Defines::BowlerArm::kLeft;
    BowlingSide              bowlingSide     = BowlingSide::kOverTheWicket;
    Defines::BowlingAnimType bowlingAnimType = Defines::BowlingAnimType::None;
    Defines::BowlingAIType   bowlingAIType   = Defines::BowlingAIType::kNone;
    int                      bowlingSkill    = 0;  // these two from 0 to 100
    int                      bowlingMovement = 0;

    int ballsBowled          = 0;  // without wides and no-balls
    int runsGiven            = 0;  // without byes and leg byes
    int wicketTaken          = 0;
    int maidenOver           = 0;
    int runsGivenInAnOver    = 0;  // in his latest one, as the next
    int wicketsTakenInAnOver = 0;
    int wicketsInARow        = 0;  // balls that each took one
    int boundariesInARow     = 0;  // balls that each went for five runs or more
    int lastOverBowled       = 0;  // its number in the innings, from 1
    int oversBowledInSpell   = 0;  // in a Test

    bool isAIBowlerSideChanged = false;  // in this over, because it went badly

    int facemapID      = 0;
    int hairBlendIndex = 0;
    int faceBlendIndex = 0;
    int hairType       = 0;
    int beardType      = 0;
    int ArmSleeve      = 0;

    std::string ID_CoopML = "NA";  // who plays him where two play together

    float GetAttribute() const { return static_cast<float>(bowlingSkill + bowlingMovement) / 2; }
    bool  GetIsQuick() const { return type == Defines::BowlerType::kFast || type == Defines::BowlerType::kFastMedium; }
    bool  GetIsSpinner() const { return type == Defines::BowlerType::kOffSpin || type == Defines::BowlerType::kLegSpin; }
};

// A player without an action of his own gets the usual one of his type.
BowlerStats MakeBowlerStats(const PlayerDetails& player);

BowlerArmAndSide GetArmAndSide(const BowlerStats& bowler);

// The action if it suits the type: pace, off spin or leg spin. Otherwise one that does.
Defines::BowlingAnimType GetAvailableBowlerAnimationType(Defines::BowlingAnimType action, Defines::BowlerType type);
Defines::BowlerType      GetBowlerTypeOfAction(Defines::BowlingAnimType action);
