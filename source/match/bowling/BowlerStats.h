#pragma once

#include "core/defines/PlayerDefines.h"
#include "match/bowling/BowlingSide.h"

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

    bool isAIBowlerSideChanged = false;  // the computer has answered an expensive over from the other side of the wicket

    int facemapID      = 0;
    int hairBlendIndex = 0;
    int faceBlendIndex = 0;
    int hairType       = 0;
    int beardType      = 0;
    int ArmSleeve      = 0;

    std::string ID_CoopML = "NA";  // who plays him where two play together

    bool GetIsSpinner() const { return type == Defines::BowlerType::kOffSpin || type == Defines::BowlerType::kLegSpin; }
};

// Who has no action of his own gets that of his kind.
BowlerStats MakeBowlerStats(const PlayerDetails& player);
