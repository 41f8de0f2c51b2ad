#pragma once

// What a device is doing in an online match. Each ball goes from Meeting to Between.
enum class BallStep {
    Loading,   // loads the match scene
    Asking,    // asks the others for the match: this device doesn't have it, or has another score
    Meeting,   // waits until all players have come to the same ball, or to the toss
    Armed,     // the players make their choices for the ball
    Live,      // from the run-up until the ball is dead
    Deciding,  // the ball is dead here, but the device that decides it hasn't sent the outcome yet
    Scoring,   // all devices know the outcome, which isn't scored yet
    Between,   // two balls: the toss, scenes, score cards, and who bats and bowls next
    Over,      // the match is over
};

bool GetMayFollow(BallStep step, BallStep next);
