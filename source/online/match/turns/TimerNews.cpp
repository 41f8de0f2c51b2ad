#include "online/match/turns/TimerNews.h"

#include "online/match/turns/Countdown.h"
#include "online/wire/MLEventCodes.h"

#include <cmath>

using MLEventCodes::Params;
using Protocol::Table;

namespace
{
constexpr const char* IsStart  = Params[0];
constexpr const char* Delay    = Params[1];
constexpr const char* Duration = Params[2];
constexpr const char* User     = Params[3];
constexpr const char* IsPause  = Params[5];

constexpr float LongestLimit = 60;  // seconds; all choices have less

bool GetIsLimit(float seconds)
{
    return std::isfinite(seconds) && seconds >= 0 && seconds <= LongestLimit;
}
}

Table TellTimerStart(const std::string& user, float seconds)
{
    return { { IsStart, true }, { Delay, 0.0f }, { Duration, seconds }, { User, user } };
}

Table TellTimerStop(const std::string& user)
{
    return { { IsStart, false }, { User, user } };
}

Table TellTimerPause(const std::string& user, bool isPaused)
{
    return { { IsPause, isPaused }, { User, user } };
}

void FollowTimer(Countdown& time, const Table& news)
{
    const float* delay   = news.Find<float>(Delay);
    const float* seconds = news.Find<float>(Duration);
    if (const bool* isPaused = news.Find<bool>(IsPause))
        time.SetIsPaused(*isPaused);
    else if (!news.Get<bool>(IsStart))
        time.Stop();
    else if (delay && seconds && GetIsLimit(*delay) && GetIsLimit(*seconds))
        time.Start({ *delay, *seconds });
}
