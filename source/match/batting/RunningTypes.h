#pragma once

// What a batsman is doing between the wickets.
enum class RBW_States {
    kNone,
    kRunning,
    KCancelled,  // the run is called off: both go back
    kSingleRun,  // comes to a stop after the run
    kDoubleRun,  // turns for another run
    kDive,
    kIdle
};

// What the player can ask the batsmen to do, apart from shots. Recorded for replays: never renumber.
enum class BattingButton {
    kButtonMoveRight,
    kButtonMoveLeft,
    kButtonStartRunning,  // pressed again, it asks for another run
    kButtonCancelRunning,
    kButtonDiveRBW
};

// One batsman calls to the other.
struct RunCall
{
    enum class Kind { Yes, No, Another, Dive };

    Kind  kind    = Kind::Yes;
    int   runs    = 1;     // that the ball seems to be worth
    bool  isAloud = true;  // easy runs need no call
    float delay   = 0;     // seconds until it is heard
};
