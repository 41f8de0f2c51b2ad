#pragma once

// The bowler's choices and positions. Numbers are saved and sent: never change them.

// Which choice of a delivery comes next.
enum class BowlerDeliveryState {
    kNone,  // no choice yet: the camera still shows the field
    kAdjustPitchPointer,
    kSelectDeliveryType,
    kAdjustSwingOrSpin,
    kAdjustSpeedoMeter,
    kStartBowling,
    kReadyToBowl
};

enum class BowlerArmAndSide { LeftArmRoundTheWicket, LeftArmOverTheWicket, RightArmRoundTheWicket, RightArmOverTheWicket };

constexpr bool GetIsLeftArm(BowlerArmAndSide armAndSide)
{
    return armAndSide == BowlerArmAndSide::LeftArmRoundTheWicket || armAndSide == BowlerArmAndSide::LeftArmOverTheWicket;
}
constexpr bool GetIsOverTheWicket(BowlerArmAndSide armAndSide)
{
    return armAndSide == BowlerArmAndSide::LeftArmOverTheWicket || armAndSide == BowlerArmAndSide::RightArmOverTheWicket;
}

// As seen by the player behind the bowler.
constexpr bool GetIsRightOfStumps(BowlerArmAndSide armAndSide)
{
    return GetIsLeftArm(armAndSide) == GetIsOverTheWicket(armAndSide);
}

// What the view from behind the bowler should show. Its camera follows this.
enum class BowlingView { Mark, ToPitch, Pitch, BackToMark, RunUp };

// Where the player sends the bowler, as seen from behind him.
enum class ButtonTag { kNone = -1, kMoveLeft, kMoveRight, kChangeManually };

// Events that the clips of a run-up send.
enum class BowlingEvents {
    kNone,
    kTriggerReady,
    kSetRandomBowlingSpeed,  // everything about the delivery is decided now
    kReleaseBall,
    kHideBowlingControls,  // the bowler leaps: the striker lifts the bat
    kSetAIBowlingControls,
    kBallCollectionAroundStump,
    kAppealFinished,
    kActionStarted,
    kCelebrationJumpBallUpwards
};
