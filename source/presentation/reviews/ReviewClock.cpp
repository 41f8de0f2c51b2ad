#include "presentation/reviews/ReviewClock.h"

#include "engine/time/Clock.h"
#include "user/manager/GameManager.h"

float GetReviewFrameSeconds()
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetTimeScale() == 0 ? 0 : Clock::Get().GetUnscaledFrameSeconds();
}

Routine HoldReview(float seconds)
{
    for (; seconds > 0; seconds -= GetReviewFrameSeconds())
        co_await NextPass();
}
