#pragma once

#include "match/batting/BatsmanStats.h"
#include "match/bowling/BowlerStats.h"
#include "match/gameplay/BallOutcome.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <vector>

enum class SceneCue;

// Everything on which the choice of a scene depends. The last ball is already included.
struct CutSceneFacts
{
    float randomiser = 0;  // for this ball, the same on all devices

    bool isOnline      = false;
    bool isLegendMode  = false;
    bool isSuperOver   = false;
    bool isWorldCup    = false;  // its first innings opens with both sides and the trophy
    bool isInningsOver = false;
    bool isRaining     = false;  // so much that play stops
    bool isTrophyWon   = false;  // this match decides it
    bool isInSpell     = false;  // the bowler also bowled the over before the last one
    bool isAfterReview = false;  // a review has decided the last ball
    bool isFirstHello  = false;  // the commentators haven't introduced themselves yet

    int partnershipRuns   = 0;
    int partnershipsShown = 0;  // scenes for this partnership's fifties that were shown

    BallOutcome  lastBall;
    int          keeperId = -1;
    BowlerStats  bowler;
    BatsmanStats striker;  // for the next ball
    BatsmanStats lastStriker, dismissed, incoming;
};

// Chooses the scene for an occasion, and the scene that follows another. Variants take turns, so this class remembers the last
// one of each family.
class CutSceneChoice
{
public:
    // kNone if there is nothing to show.
    CutSceneID GetFirstScene(SceneCue cue, const CutSceneFacts& facts);
    CutSceneID GetFollowUp(CutSceneID ended, const CutSceneFacts& facts);

private:
    CutSceneID GetBowlingChange(const CutSceneFacts& facts);
    CutSceneID GetFillUp(const CutSceneFacts& facts);
    CutSceneID GetFallOfWicket(const CutSceneFacts& facts);
    CutSceneID GetWalkOff(const CutSceneFacts& facts);
    CutSceneID GetWalkIn(const CutSceneFacts& facts);
    CutSceneID getBatsmanCutScene(const CutSceneFacts& facts);
    CutSceneID GetCentury(const CutSceneFacts& facts);

    CutSceneID lastFastBowlerChangeCutScene = CutSceneID::kNone;  // for pace and spin together
    CutSceneID lastFillUpCutScene           = CutSceneID::kNone;
    CutSceneID lastFallOfWicketCutScene     = CutSceneID::kNone;
    CutSceneID lastBatsmanWalkoutCutScene   = CutSceneID::kNone;
    CutSceneID lastNewBatsmanWalkinCutScene = CutSceneID::kNone;
    CutSceneID lastCenturyCelebration       = CutSceneID::kNone;
    CutSceneID lastPartnerShipCutscene      = CutSceneID::kNone;
    CutSceneID lastTwoBoundaryCutScene      = CutSceneID::kNone;
    CutSceneID lastFieldChangeCutScene      = CutSceneID::kNone;
};
