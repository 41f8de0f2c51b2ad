#pragma once

#include "engine/scenes/Component.h"

#include <functional>

// A countdown for the current scene, such as the seconds of a turn. For countdowns that continue while the game is closed, see
// TimerManager.
class TimerUtil : public Component
{
    REFLECTED(TimerUtil);

public:
    bool IsTimerRunning = false;
    bool IsTimerPaused  = false;

    // `onTick` gets the remaining seconds in every frame. With `isDeltaTime` the countdown stops while the game is paused;
    // without it, pausing gains no time.
    void StartTimer(float seconds, std::function<void(float)> onTick, std::function<void()> onExpired,
                    bool autoDestroyOnFinish = false, bool isDeltaTime = false);

protected:
    void OnFrame() override;

private:
    void Finish();

    float                      m_SecondsLeft = 0;
    std::function<void(float)> m_OnTick;
    std::function<void()>      m_OnExpired;
    bool                       m_AutoDestroyOnFinish = false;
    bool                       m_IsDeltaTime         = false;
};
