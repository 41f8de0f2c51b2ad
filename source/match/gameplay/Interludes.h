#pragma once

#include "match/gameplay/Presenters.h"

#include <optional>

class MatchInfo;
struct BallScored;
struct ModeFeatures;

// The short scenes between two balls of an over.
struct InterludeState
{
    int  ballsSinceScene  = 0;      // without wides and no-balls
    int  extrasInARow     = 0;      // wides and no-balls
    bool isBowlerPunished = false;  // the last ball was at least the third boundary in a row off this bowler
    bool hasFieldChanged  = false;
};

void NoteBall(InterludeState& state, const BallScored& ball);

// The next scene to show, which then counts as shown. None: play goes on.
std::optional<SceneCue> TakeInterlude(MatchInfo& match, const ModeFeatures& features, InterludeState& state);
