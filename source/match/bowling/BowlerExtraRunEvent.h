#pragma once

// What kind of ball was bowled. Saved and sent: never renumber.
enum class BowlerExtraRunEvent {
    kNone,
    kNoBall,
    kWideBall,
    kFreeHit  // a fair ball, off which only run-outs count
};
