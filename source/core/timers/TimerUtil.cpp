#include "core/timers/TimerUtil.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

namespace
{
constexpr float SecondsOfTheEnd = 0.1f;  // the last tenth is skipped
}

REFLECT(TimerUtil)
{}

void TimerUtil::StartTimer(float seconds, std::function<void(float)> onTick, std::function<void()> onExpired,
                           bool autoDestroyOnFinish, bool isDeltaTime)
{
    m_SecondsLeft         = seconds;
    m_OnTick              = std::move(onTick);
    m_OnExpired           = std::move(onExpired);
    m_AutoDestroyOnFinish = autoDestroyOnFinish;
    m_IsDeltaTime         = isDeltaTime;
    IsTimerRunning        = true;
}

void TimerUtil::OnFrame()
{
    if (!IsTimerRunning || IsTimerPaused)
        return;

    const Clock& clock     = Clock::Get();
    const bool   countsAll = !m_IsDeltaTime && clock.GetScale() <= 0;
    m_SecondsLeft -= countsAll ? clock.GetUnscaledFrameSeconds() : clock.GetFrameSeconds();
    if (m_SecondsLeft <= SecondsOfTheEnd)
        Finish();
    else if (const auto onTick = m_OnTick)
        onTick(m_SecondsLeft);
}

void TimerUtil::Finish()
{
    IsTimerRunning = false;
    if (const auto onExpired = m_OnExpired)
        onExpired();
    if (m_AutoDestroyOnFinish && !IsTimerRunning)  // the callback may have started it again
        GetGameObject().Destroy();
}
