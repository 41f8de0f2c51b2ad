/*
 * Counts down a time limit after an initial delay, reports its end once through Step, and gives
 * the part and digit to show.
 */
#include "online/match/turns/Countdown.h"

#include <algorithm>

namespace
{
constexpr float OverAt       = 0.1f;   // seconds left
constexpr float HiddenBelow  = 0.03f;  // part left
constexpr int   FirstDigit   = 5;
constexpr float PartPerDigit = 0.09f;
}

void Countdown::Start(Limit limit)
{
    m_Limit     = limit;
    m_DelayLeft = limit.delay;
    m_Left      = limit.seconds;
    m_IsRunning = true;
    m_IsPaused  = false;
}

bool Countdown::Step(float seconds)
{
    if (!m_IsRunning || m_IsPaused)
        return false;
    // A step can span both phases: with 0.5 s of delay left, 0.75 s takes 0.25 s from the limit.
    const float delay = std::min(seconds, m_DelayLeft);
    m_DelayLeft -= delay;
    m_Left -= seconds - delay;
    if (m_DelayLeft > 0 || m_Left > OverAt)
        return false;
    m_IsRunning = false;
    return true;
}

bool Countdown::GetIsShown() const
{
    return m_IsRunning && m_DelayLeft <= 0 && GetPart() >= HiddenBelow;
}

float Countdown::GetPart() const
{
    return m_Limit.seconds > 0 ? std::clamp(m_Left / m_Limit.seconds, 0.0f, 1.0f) : 0;
}

int Countdown::GetDigit() const
{
    const float inSecondHalf = 0.5f - GetPart();
    if (inSecondHalf < 0)
        return -1;
    // At part 0.5 the digit is 5, at 0.4 it is 4, at 0 it is 0.
    return std::max(FirstDigit - static_cast<int>(inSecondHalf / PartPerDigit), 0);
}
