#pragma once

#include "engine/Service.h"

#include <cstdint>

inline constexpr std::int64_t TicksInASecond = 10'000'000;  // dates are UTC ticks since the start of year 1

// The engine's time. Inside a fixed step, frame times are the length of the step.
class Clock : public Service<Clock>
{
public:
    float  GetFrameSeconds() const;  // scaled
    float  GetUnscaledFrameSeconds() const;
    float  GetStepSeconds() const { return m_StepSeconds; }  // game time that one fixed step covers
    double GetGameSeconds() const { return m_GameSeconds; }  // scaled, since start: the sum of all steps
    double GetRealSeconds() const { return m_RealSeconds; }  // since the start, until this frame; without loading

    // The real time since the last frame, including loading scenes and the computer's sleep. Changes of the system's clock have
    // no effect.
    double GetPassedSeconds() const { return m_PassedSeconds; }

    static double ReadSecondsSinceBoot();  // of the device; now, and with its sleep

    std::int64_t GetFrameNumber() const { return m_FrameNumber; }
    std::int64_t GetStepNumber() const { return m_StepNumber; }
    bool         GetIsInStep() const { return m_IsInStep; }

    // There are scale / length steps per real second; if either is 0, there are none. A new value counts from the next step on;
    // a scale of 0 set in a step cancels the remaining steps of the frame.
    float GetScale() const { return m_Scale; }
    void  SetScale(float scale);
    void  SetStepSeconds(float seconds);

    // The date
    std::int64_t GetUtcTicks() const;
    std::int64_t GetLocalTicks() const;  // in the player's time zone
    // For tests and replays. After this, the date advances with real time.
    void         SetUtcTicks(std::int64_t ticks);

private:
    friend class Engine;

    void BeginFrame(double realSeconds);
    bool BeginStep();  // false if this frame needs no more steps
    void EndStep();
    void Simulate();  // the date then follows the lengths of frames, not the system's clock

    static std::int64_t ReadSystemTicks();

    float  m_Scale                = 1;
    float  m_StepSeconds          = 0.008f;
    float  m_NextStepSeconds      = m_StepSeconds;  // only differs during the step that has changed it
    float  m_UnscaledFrameSeconds = 0;
    double m_GameSeconds          = 0;
    double m_RealSeconds          = 0;
    double m_OwedRealSeconds      = 0;  // time that isn't covered by steps yet
    double m_PassedSeconds        = 0;
    double m_FrameBeganAt         = ReadSecondsSinceBoot();
    int    m_StepsThisFrame       = 0;

    std::int64_t m_FrameNumber         = 0;
    std::int64_t m_StepNumber          = 0;
    std::int64_t m_UtcOffsetTicks      = 0;
    std::int64_t m_SimulatedStartTicks = 0;  // 0: the date comes from the system's clock
    bool         m_IsInStep            = false;
};
