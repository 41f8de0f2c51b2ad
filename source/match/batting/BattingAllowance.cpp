/*
 * Picks the difficulty row that fits the conditions and turns it into the allowance for a shot.
 * Online play comes first, then a forced dismissal, then the ordinary rows.
 */
#include "match/batting/BattingAllowance.h"

#include "core/defines/Constants.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"

BattingAllowance GetBattingAllowance(const GameDataReader& tables, const BattingConditions& conditions)
{
    // Without a row for this technique, an online match uses the tables below.
    if (const auto* rated = conditions.isOnline ? tables.GetStatsBaseDifficultyData_ML(conditions.technique) : nullptr)
        return { rated->BatTimingManipulation, tables.GetGameDifficulty(conditions.difficulty, 0).CollisionScaleReduction,
                 rated->RangeReduction };

    using Row      = DifficultyRow;
    const Row& row = conditions.isTest
                         ? static_cast<const Row&>(tables.GetGameDifficulty_Test(conditions.difficulty, conditions.confidence))
                         : tables.GetGameDifficulty(conditions.difficulty, conditions.runRate);
    // `range` stays 0 here; GetHalfWindow takes the fixed seconds if they are above 0.
    if (conditions.isForcedOut)
    {
        const ForceOutDataHolder& forced = *tables.m_ForceOutData;
        return { .manipulation = forced.BatTimingManipulation * conditions.batTiming,
                 .batScale     = forced.CollisionScaleReduction,
                 .fixedSeconds = forced.RangeReduction };
    }
    // With a bat timing of 1.2, a range of 0.1 becomes 0.12 outside the helmet view.
    const float factor = conditions.batTiming * (conditions.isHelmetView ? Defines::kHelmetCamEaseInDifficulty : 1);
    return { row.BatTimingManipulation * factor, row.CollisionScaleReduction, row.RangeReduction * factor };
}
