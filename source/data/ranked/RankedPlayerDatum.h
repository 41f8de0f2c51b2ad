#pragma once

#include "core/defines/RankedTypes.h"
#include "data/tables/PlayerDetails.h"

// A cricketer as a collectable card: a row of Data/RankedPlayers, which the build creates from all squads.
struct RankedPlayerDatum : PlayerDetails
{
    RankedCardType CardType     = RankedCardType::None;
    float          CardRating   = 0;  // about 60 to 95
    float          Probability  = 0;  // of being drawn from a pack, compared with the other cards
    int            PlayerPoints = 0;  // 10 to 17: with more points he knows more deliveries

    int  GetBattingScore() const { return (BattingTechnique + BattingTiming) / 2; }
    int  GetBowlingScore() const { return (BowlingSkill + BowlingMovement) / 2; }
    bool GetCanKeep() const { return PlayerCategory == Defines::PlayerCategory::kWK && KeepingSkill != 0; }
    // Part-time and occasional bowlers don't count as bowlers of an eleven.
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
