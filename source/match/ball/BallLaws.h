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

// So near to the stumps that the fielders groan.
bool GetIsCloseToStumps(Vector3 atStumps);

// A ball down the leg side is no wide if the batsman stands in its way. Tests allow a wider ball there.
bool GetIsWide(float atStumps, float striker, Defines::BatsmanHand hand, bool isTest);
