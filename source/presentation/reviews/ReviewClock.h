#pragma once

#include "engine/time/Routine.h"

// A review examines a frozen replay, so it runs in real time. That time stands still while the game is paused.
float   GetReviewFrameSeconds();
Routine HoldReview(float seconds);
