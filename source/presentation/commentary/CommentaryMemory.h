#pragma once

// What the commentator remembers, sorted by how long. Assign {} to a part to forget it.

// Events of the current ball, or else of the last one.
struct BallMemory
{
    bool isNoBall       = false;
    bool isMissTheBall  = false;
    bool isLeaveTheBall = true;
    bool isDefence      = false;
    bool isFlick        = false;
    bool bBatOnEdged    = false;
    bool bInsideEdged   = false;
    bool bHitOnBody     = false;
    bool isDeadBall     = false;

    bool isStraightToFielder = false;
    bool bGoodFieldPlacement = false;  // the commentator has already remarked on it
    bool isOutSideInCircle   = false;  // the ball first lands in the outfield
    bool bRunsTaken          = true;   // a line about the runs may still be spoken

    bool bBoundary                        = false;  // no fielder can stop the ball
    bool isSix                            = false;
    bool isLastBallBoudary                = false;
    bool IsBoundaryCommentaryPlayed       = false;
    bool IsReplayBoundaryCommentaryPlayed = false;

    bool isWicket         = false;
    bool isCaught         = false;
    bool isRunOut         = false;
    bool bEdgeNBowled     = false;
    bool isAppealToUmpire = false;
    bool isReviewable     = false;  // the call on the field may still be changed
    bool bSnicoPlay       = false;
    bool bHotspotPlay     = false;

    bool bManualFieldingChange = false;
    bool bTakenNewBall         = false;
};

// What was said in this over, so that it isn't repeated.
struct OverMemory
{
    bool bLongLegCommentarySection1 = false;
    bool isFieldingChange           = false;
    bool bCommentsOnFielding        = false;
    bool bFirstBallInBatsman        = false;
    bool bFavoriteEnd               = false;
    bool bInLastOver                = false;
    bool bMoreRRSecondINN           = false;
    bool bInMatchMoreRR             = false;
    bool bInMatchLessThan8RR        = false;
    bool bInMatchLessThan8RR1       = false;
    bool hasWarnedOfSlowerBall      = false;
    bool hasPraisedField            = false;
    bool hasPraisedChase            = false;
};

// What was said in this innings.
struct InningsMemory
{
    bool m_bFirstBallInInning        = false;
    bool m_bPowerPlayCommentary      = false;
    bool bBowlerStrideFast           = false;
    bool bBowlerStrideSpin           = false;
    bool bPitchHelpBowler            = false;
    bool bScoreInMind                = false;
    bool bInMatchLessRR              = false;
    bool bInMatchLessRRMidOver       = false;
    bool bInMatchLessRRCreateChance  = false;
    bool bInMatchLessRRCreateChance1 = false;
    bool hasMentionedOpenField       = false;
    bool hasMentionedChinMusic       = false;
    bool hasMentionedAttackingField  = false;
    bool hasMentionedLastBall        = false;
    bool hasMissedFineLeg            = false;
    bool hasPraisedEdge              = false;  // praised the bowler for it
};

struct CommentaryMemory
{
    BallMemory    ball;
    OverMemory    over;
    InningsMemory innings;

    int  rememberedOver       = -1;  // the over to which `over` belongs
    bool bRainFirstBall       = false;
    bool bRainThirdBall       = false;
    bool bAfterRain           = false;  // play was stopped by rain, and the players haven't returned yet
    bool bFastBowlerShortBall = false;  // expected one; said once a match
};
