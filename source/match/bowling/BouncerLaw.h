#pragma once

struct BallOutcome;
struct MatchLaws;

bool GetIsLongMatch(const MatchLaws& laws);  // a Test, or more than 20 overs

int GetMaxBouncers(const MatchLaws& laws);  // in an over

// For a ball that comes at the batsman's chest, or higher. A bouncer beyond the allowed number in an over is a no-ball; the
// others are only counted.
void CallBouncer(BallOutcome& ball, int bouncersInOver, int allowed);
