#pragma once

// The kinds of balls, throws and contacts. Numbers are saved and sent: never change them.

// Who holds the ball, or what moves it.
enum class CurrentBallState {
    kNone = -1,
    InBowlerView,  // on its way from the bowler
    PostBounce,    // the same, after it has pitched
    InKeeperView,
    InFielderView,           // off the bat, a pad or the body
    InFielderHandsVicinity,  // in a fielder's hands, or about to be
    FielderThrow,
    PostFielderThrow,
    KeeperEdge,             // in the keeper's hands
    StumpHitAfterCollision  // dead: the ball broke the wicket, or hit a batsman and the umpire decides
};

enum class BowlingStyle { None, Fast, Spin };

// Where the ball pitches, from the batsman's feet to the middle of the pitch.
enum class BallLengthCategory { None, Yorker, Fuller, Good, Short };

// Where the ball reaches the batsman.
enum class BallLineCategory { None, OffSide, ExtremeOffSide, Straight, LegSide, ExtremeLegSide };
enum class BallHeightAtBatsman {
    None,
    UptoPad,
    BetweenKneeAndWaist,
    BetweenWaistAndChest,
    AboveChest,
    BetweenChestAndHead,
    AboveHead
};

enum class BatCollisionType { NONE, BACK_SURFACE, FRONT_SURFACE, OUTSIDE_EDGE, INSIDE_EDGE, TOP_EDGE, BOTTOM_EDGE, BODY };

enum class ShotTiming { EARLY, EARLY_PERFECT, PERFECT, LATE_PERFECT, LATE };

// The keeper's stumps are the striker's; the bowler's are at the other end.
enum class ThrowType {
    kNone,
    kDirectThrowAtKeeperStump,
    kDirectThrowAtBowlerStump,
    kDirectThrowAtKeeperHands,
    kDirectThrowAtBowlerHands,
    kDirectThrowAtKeeperHands_OneBounce,
    kDirectThrowAtBowlerHands_OneBounce
};
