#pragma once

#include "engine/scenes/Component.h"

#include <functional>

// A countdown that somebody watches: the seconds of a turn, or until the game goes on. Those that outlive the game are
// TimerManager's.
class TimerUtil : public Component
{
    REFLECTED(TimerUtil);

public:
    bool IsTimerRunning = false;
    bool IsTimerPaused  = false;

    // `onTick` hears every frame how many seconds are left. With `isDeltaTime` the time stands still while the game does;
    // without, a paused game is no way to win some.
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
