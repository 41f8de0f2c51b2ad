#pragma once

// What the commentator remembers, by how long he remembers it. Each part is forgotten by assigning {}.

// What happened on the ball that is in play, or was last.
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
    bool bGoodFieldPlacement = false;  // that was remarked on
    bool isOutSideInCircle   = false;  // it first comes down in the outfield
    bool bRunsTaken          = true;   // a line about the runs may still be spoken

    bool bBoundary                        = false;  // nobody can stop it
    bool isSix                            = false;
    bool isLastBallBoudary                = false;
    bool IsBoundaryCommentaryPlayed       = false;
    bool IsReplayBoundaryCommentaryPlayed = false;

    bool isWicket         = false;
    bool isLBW            = false;
    bool isCaught         = false;
    bool isRunOut         = false;
    bool bEdgeNBowled     = false;
    bool isAppealToUmpire = false;
    bool bSnicoPlay       = false;
    bool bHotspotPlay     = false;

    bool bManualFieldingChange = false;
    bool bTakenNewBall         = false;
};

// What he has said in this over, and doesn't say again.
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
    bool m_bInTheAirBoundary        = false;
    bool hasWarnedOfSlowerBall      = false;
    bool hasPraisedField            = false;
    bool hasPraisedChase            = false;
};

// The same for the innings.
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
    bool hasPraisedEdge              = false;  // to the bowler
};

struct CommentaryMemory
{
    BallMemory    ball;
    OverMemory    over;
    InningsMemory innings;

    int  rememberedOver       = -1;  // of which `over` is
    bool bRainFirstBall       = false;
    bool bRainThirdBall       = false;
    bool bAfterRain           = false;  // rain has stopped play, and the players are not yet back
    bool bFastBowlerShortBall = false;
};
