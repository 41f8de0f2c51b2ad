#include "presentation/reviews/ReviewClock.h"

#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"

float GetReviewFrameSeconds()
{
    return GameSpeed::Get().GetTimeScale() == 0 ? 0 : Clock::Get().GetUnscaledFrameSeconds();
}

Routine HoldReview(float seconds)
{
    for (; seconds > 0; seconds -= GetReviewFrameSeconds())
        co_await NextPass();
}
