#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

// What the laws say of a ball that nobody hit. `atStumps` is where it reaches the batsman's stumps, or would have.

struct LegBeforeCall
{
    bool isAppealed = false;
    bool isOut      = false;
};
LegBeforeCall JudgeLegBefore(Vector3 pitchPoint, Vector3 atStumps, Defines::BatsmanHand hand);

// What ball tracking shows, which may not be what the umpire saw. `impact` is where the ball met the pad.
bool GetIsReallyLegBefore(Vector3 pitchPoint, Vector3 impact, Vector3 atStumps, Defines::BatsmanHand hand,
                          bool isStrokeOffered);

// Near enough for the fielders to groan.
bool GetIsCloseToStumps(Vector3 atStumps);

// On the leg side a batsman who stands in its way makes it a fair one; Tests allow more there.
bool GetIsWide(float atStumps, float striker, Defines::BatsmanHand hand, bool isTest);
