/*
 * Registers the batting statuses and the fields of a batsman's record for reflection, and builds a
 * new record from a row of the player table. MakeBatsmanStats copies only what describes the
 * player; the figures of the match keep their defaults until play changes them.
 */
#include "match/batting/BatsmanStats.h"

#include "core/defines/Constants.h"
#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"

// Lists every value of the enum, so a new status has to be added here as well.
REFLECT_ENUM(BattingStatus, kNone, kOnStrikerEnd, kOnNonStrikerEnd, kYetToBat, kBowled, kOutEdge, kCatchOut, kLBW, kRunOut,
             kRunOutByKeeper, kStumped, kCaughtAndBowled, kNotOutLBW, kOutAfterLBWDRS, kNotOutAfterLBWDRS, kOutAfterEdgeDRS,
             kNotOutAfterEdgeDRS)

REFLECT(BatsmanStats)
{
    FIELD(ID);
    FIELD(name);
    FIELD(jerseyNumber);
    FIELD(battingHand);
    FIELD(batsmanType);
    FIELD(battingTechnique);
    FIELD(battingTiming);
    FIELD(battingAggression);
    FIELD(runScored);
    FIELD(ballFaced);
    FIELD(fours);
    FIELD(sixes);
    FIELD(batStatus);
    FIELD(bowledBy);
    FIELD(caughtBy);
    FIELD(stumpedBy);
    FIELD(runOutBy);
    FIELD(battingOrder);
    FIELD(totalShotsPlayed);
    FIELD(earlyShotsPlayed);
    FIELD(earlyPerfectShotsPlayed);
    FIELD(perfectShotsPlayed);
    FIELD(latePerfectShotsPlayed);
    FIELD(lateShotsPlayed);
    FIELD(celebrationCutScenePlayed);
    FIELD(gaurdTakingCutScenePlayed);
    FIELD(FiedlingMode);
    FIELD(FieldingType);
    FIELD(facemapID);
    FIELD(hairBlendIndex);
    FIELD(faceBlendIndex);
    FIELD(hairType);
    FIELD(beardType);
    FIELD(armSleeveID);
    FIELD(ID_CoopML);
}

// The new batsman is yet to bat, has no runs, no field set for him and "NA" as his user.
BatsmanStats MakeBatsmanStats(const PlayerDetails& player)
{
    BatsmanStats stats;
    stats.ID                = player.ID;
    stats.name              = player.Name;
    stats.jerseyNumber      = player.JerseyNo;
    // The player with this id bats right-handed whatever the table says.
    stats.battingHand       = player.ID == Defines::elvaneeID ? Defines::BatsmanHand::kRightHand : player.BattingHand;
    stats.batsmanType       = player.BatsmanType;
    // GetSkill adds these three up and divides by 300: 60, 75 and 90 give 0.75.
    stats.battingTechnique  = static_cast<float>(player.BattingTechnique);
    stats.battingTiming     = static_cast<float>(player.BattingTiming);
    stats.battingAggression = static_cast<float>(player.BattingAggression);
    stats.facemapID         = player.FaceMap;
    stats.hairBlendIndex    = player.HairBlendIndex;
    stats.faceBlendIndex    = player.FaceBlendIndex;
    stats.hairType          = player.HairType;
    stats.beardType         = player.BeardType;
    stats.armSleeveID       = player.ArmSleeveID;
    return stats;
}
