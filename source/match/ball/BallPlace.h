#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"

// Names for where a ball pitches and where it reaches the batsman. Places are in metres.

BallLengthCategory  GetBallLength(float pitchPointZ);
BallLineCategory    GetBallLine(float x, Defines::BatsmanHand hand);
BallHeightAtBatsman GetBallHeight(float y);
