#pragma once

#include "core/defines/PlayerDefines.h"
#include "match/bowling/BowlingSide.h"
#include "match/bowling/BowlingTypes.h"

#include <string>

struct PlayerDetails;

// One bowler in one match: details and figures. They are kept only here.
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
    int                      bowlingSkill    = 0;  // this and the next one are from 0 to 100
    int                      bowlingMovement = 0;

    int ballsBowled          = 0;  // without wides and no-balls
    int runsGiven            = 0;  // without byes and leg byes
    int wicketTaken          = 0;
    int maidenOver           = 0;
    int runsGivenInAnOver    = 0;  // this and the next two are of the latest over
    int wicketsTakenInAnOver = 0;
    int wicketsInARow        = 0;  // balls in a row that took a wicket
    int boundariesInARow     = 0;  // balls in a row that went for five runs or more
    int lastOverBowled       = 0;  // the number of the latest over in the innings, from 1
    int oversBowledInSpell   = 0;  // in a Test

    bool isAIBowlerSideChanged = false;  // the computer has changed this bowler's side in this over, because it went badly

    int facemapID      = 0;
    int hairBlendIndex = 0;
    int faceBlendIndex = 0;
    int hairType       = 0;
    int beardType      = 0;
    int ArmSleeve      = 0;

    std::string ID_CoopML = "NA";  // the user who controls this bowler where two play together

    float GetAttribute() const { return static_cast<float>(bowlingSkill + bowlingMovement) / 2; }
    bool  GetIsQuick() const { return type == Defines::BowlerType::kFast || type == Defines::BowlerType::kFastMedium; }
    bool  GetIsSpinner() const { return type == Defines::BowlerType::kOffSpin || type == Defines::BowlerType::kLegSpin; }
};

// A player without an action of his own gets the usual one of his type.
BowlerStats MakeBowlerStats(const PlayerDetails& player);

BowlerArmAndSide GetArmAndSide(const BowlerStats& bowler);

// This action if it suits the type (pace, off spin or leg spin), otherwise one that does.
Defines::BowlingAnimType GetAvailableBowlerAnimationType(Defines::BowlingAnimType action, Defines::BowlerType type);
Defines::BowlerType      GetBowlerTypeOfAction(Defines::BowlingAnimType action);
