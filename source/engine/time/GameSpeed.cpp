/*
 * Combines three independent speed settings into the clock's scale and step length, and sends both
 * again after each change.
 */
#include "engine/time/GameSpeed.h"

#include "engine/time/Clock.h"

void GameSpeed::SetTimeScale(float timeScale)
{
    m_TimeScale = timeScale;
    Apply();
}

void GameSpeed::SetPlaybackSpeed(float speed)
{
    m_PlaybackSpeed = speed;
    Apply();
}

void GameSpeed::SetIsHeld(bool isHeld)
{
    m_IsHeld = isHeld;
    Apply();
}

void GameSpeed::Apply() const
{
    Clock::Get().SetScale(m_IsHeld ? 0 : m_TimeScale * m_PlaybackSpeed);
    // At a time scale of 0.5, scale and step both halve, which leaves 125 steps per real second.
    Clock::Get().SetStepSeconds(m_TimeScale * TimeStamp);
}
