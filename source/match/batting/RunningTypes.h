#pragma once

// What a batsman does between the wickets.
enum class RBW_States {
    kNone,
    kRunning,
    KCancelled,  // they go back
    kSingleRun,  // he comes to a stop
    kDoubleRun,  // he turns for another one
    kDive,
    kIdle
};

// What the batting player can tell his batsmen beside the shot. Recorded for replays: never renumber.
enum class BattingButton {
    kButtonMoveRight,
    kButtonMoveLeft,
    kButtonStartRunning,  // once more: for another run
    kButtonCancelRunning,
    kButtonDiveRBW
};
