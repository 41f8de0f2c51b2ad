#pragma once

// Where a device stands in an online match. A ball goes from Meeting to Between.
enum class BallStep {
    Loading,   // the ground
    Asking,    // the others for the match: this device doesn't have it, or has another score
    Meeting,   // until all players have come to the same ball, or to the toss
    Armed,     // the choices for the ball are open
    Live,      // from the run-up until the ball is dead
    Deciding,  // the ball is dead here, and the device that decides it hasn't said yet how
    Scoring,   // all know how it has ended. It isn't in the book yet
    Between,   // two balls: the toss, scenes, score cards, and who bats and bowls next
    Over,      // the match
};

bool GetMayFollow(BallStep step, BallStep next);
