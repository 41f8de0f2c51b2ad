#pragma once

#include "engine/time/Routine.h"

// Reviews use real time, because they examine a frozen replay. This time stops while the game is paused.
float   GetReviewFrameSeconds();
Routine HoldReview(float seconds);
