#pragma once

#include "match/batting/BatsmanStats.h"
#include "match/bowling/BowlerStats.h"
#include "match/gameplay/BallOutcome.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <vector>

enum class SceneCue;

// All that the choice of a scene depends on. The last ball is in these figures already.
struct CutSceneFacts
{
    float randomiser = 0;  // of this ball, the same for all peers

    bool isOnline      = false;
    bool isLegendMode  = false;
    bool isTest        = false;
    bool isSuperOver   = false;
    bool isWorldCup    = false;  // whose first innings opens with both sides and the trophy
    bool isInningsOver = false;
    bool isRaining     = false;  // so hard that play stops
    bool isTrophyWon   = false;  // by this match
    bool isInSpell     = false;  // the bowler goes on: he bowled the over before the last one, too
    bool isAfterReview = false;  // it has decided the last ball
    bool isFirstHello  = false;  // the commentators have not introduced themselves yet

    int partnershipRuns   = 0;
    int partnershipsShown = 0;  // of its fifties

    BallOutcome  lastBall;
    int          keeperId = -1;
    BowlerStats  bowler;
    BatsmanStats striker;  // of the next ball
    BatsmanStats lastStriker, dismissed, incoming;
};

// Which scene shows an occasion, and which scene follows which. Variants take turns, so it remembers the last of each family.
class CutSceneChoice
{
public:
    // kNone: there is nothing to show.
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

    CutSceneID lastFastBowlerChangeCutScene = CutSceneID::kNone;  // of pace and spin alike
    CutSceneID lastFillUpCutScene           = CutSceneID::kNone;
    CutSceneID lastFallOfWicketCutScene     = CutSceneID::kNone;
    CutSceneID lastBatsmanWalkoutCutScene   = CutSceneID::kNone;
    CutSceneID lastNewBatsmanWalkinCutScene = CutSceneID::kNone;
    CutSceneID lastCenturyCelebration       = CutSceneID::kNone;
    CutSceneID lastPartnerShipCutscene      = CutSceneID::kNone;
    CutSceneID lastTwoBoundaryCutScene      = CutSceneID::kNone;
    CutSceneID lastFieldChangeCutScene      = CutSceneID::kNone;
};
