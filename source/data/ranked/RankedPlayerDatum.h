#pragma once

#include "core/defines/RankedTypes.h"
#include "data/tables/PlayerDetails.h"

// A player as a card that can be owned: a row of Data/RankedPlayers, which the build makes of all squads.
struct RankedPlayerDatum : PlayerDetails
{
    RankedCardType CardType     = RankedCardType::None;
    float          CardRating   = 0;  // about 60 to 95
    float          Probability  = 0;  // a weight among the cards of a pack
    int            PlayerPoints = 0;  // from 10 to 17: the more, the more deliveries he knows

    int  GetBattingScore() const { return (BattingTechnique + BattingTiming) / 2; }
    int  GetBowlingScore() const { return (BowlingSkill + BowlingMovement) / 2; }
    bool GetCanKeep() const { return PlayerCategory == Defines::PlayerCategory::kWK && KeepingSkill != 0; }
    // Part-time and occasional bowlers are none when an eleven is judged.
    bool GetCanBowl() const
    {
        return BowlingAIType >= Defines::BowlingAIType::kFrontlineSeamer &&
               BowlingAIType <= Defines::BowlingAIType::kFrontlineSpinner && BowlingSkill != 0;
    }
    bool GetIsSpinner() const
    {
        return BowlingType == Defines::BowlerType::kOffSpin || BowlingType == Defines::BowlerType::kLegSpin;
    }
};
