#pragma once

struct BallOutcome;
struct MatchLaws;

bool GetIsLongMatch(const MatchLaws& laws);  // a Test, or more than 20 overs: nobody has to hurry

int GetMaxBouncers(const MatchLaws& laws);  // in an over

// The ball comes at the batsman's chest, or higher. One too many in an over is a no-ball; the scorers count the others.
void CallBouncer(BallOutcome& ball, int bouncersInOver, int allowed);
