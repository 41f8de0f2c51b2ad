#pragma once

// What can be said of a bowler and his next ball. Numbers are saved and sent: never change them.

// What is decided next.
enum class BowlerDeliveryState {
    kNone,  // nothing yet: the camera still shows the field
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

// As the person behind him sees it.
constexpr bool GetIsRightOfStumps(BowlerArmAndSide armAndSide)
{
    return GetIsLeftArm(armAndSide) == GetIsOverTheWicket(armAndSide);
}

// What the view from behind the bowler should show. Its camera follows this.
enum class BowlingView { Mark, ToPitch, Pitch, BackToMark, RunUp };

// Where the bowler is sent, as the person behind him sees it.
enum class ButtonTag { kNone = -1, kMoveLeft, kMoveRight, kChangeManually };

// What his clips tell him on the way.
enum class BowlingEvents {
    kNone,
    kTriggerReady,
    kSetRandomBowlingSpeed,  // all is decided now
    kReleaseBall,
    kHideBowlingControls,  // he leaps: the striker lifts his bat
    kSetAIBowlingControls,
    kBallCollectionAroundStump,
    kAppealFinished,
    kActionStarted,
    kCelebrationJumpBallUpwards
};
