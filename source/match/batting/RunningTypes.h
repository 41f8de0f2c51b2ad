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

// One batsman calls to the other.
struct RunCall
{
    enum class Kind { Yes, No, Another, Dive };

    Kind  kind    = Kind::Yes;
    int   runs    = 1;     // that the ball seems to be worth
    bool  isAloud = true;  // an easy run needs no call
    float delay   = 0;     // seconds until it is heard
};
