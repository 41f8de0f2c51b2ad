#pragma once

#include "engine/Service.h"

#include <cstdint>

// The engine's time. Inside a fixed step every frame time reads the length of the step.
class Clock : public Service<Clock>
{
public:
    float  GetFrameSeconds() const;  // scaled
    float  GetUnscaledFrameSeconds() const;
    float  GetStepSeconds() const { return m_StepSeconds; }  // game time that one fixed step covers
    double GetGameSeconds() const { return m_GameSeconds; }  // scaled, since start: the sum of all steps
    double GetRealSeconds() const { return m_RealSeconds; }  // since start, at the start of this frame; loading scenes aside

    // What passed between this frame and the last one in the player's room, loading scenes and the computer's sleep included.
    // Setting the system's clock changes nothing.
    double GetPassedSeconds() const { return m_PassedSeconds; }

    std::int64_t GetFrameNumber() const { return m_FrameNumber; }
    std::int64_t GetStepNumber() const { return m_StepNumber; }
    bool         GetIsInStep() const { return m_IsInStep; }

    // Steps per real second are scale / length. Either one 0: no steps at all. A new value counts from the next step;
    // scale 0 set in a step cancels the rest of the frame's steps.
    float GetScale() const { return m_Scale; }
    void  SetScale(float scale);
    void  SetStepSeconds(float seconds);

    // The date, in UTC: 100-nanosecond ticks since the start of year 1.
    std::int64_t GetUtcTicks() const;
    std::int64_t GetLocalTicks() const;  // as the player's own clock shows it
    // Tests and replays set the date; it then advances with real time.
    void         SetUtcTicks(std::int64_t ticks);

private:
    friend class Engine;

    void BeginFrame(double realSeconds);
    bool BeginStep();  // false when this frame owes no more
    void EndStep();
    void Simulate();  // the date advances with the frames' lengths, not with the system's clock

    static std::int64_t ReadSystemTicks();
    static double       ReadSecondsSinceBoot();

    float  m_Scale                = 1;
    float  m_StepSeconds          = 0.008f;
    float  m_NextStepSeconds      = m_StepSeconds;  // differs only in the step that has set it
    float  m_UnscaledFrameSeconds = 0;
    double m_GameSeconds          = 0;
    double m_RealSeconds          = 0;
    double m_OwedRealSeconds      = 0;  // that no step has covered yet
    double m_PassedSeconds        = 0;
    double m_FrameBeganAt         = ReadSecondsSinceBoot();
    int    m_StepsThisFrame       = 0;

    std::int64_t m_FrameNumber         = 0;
    std::int64_t m_StepNumber          = 0;
    std::int64_t m_UtcOffsetTicks      = 0;
    std::int64_t m_SimulatedStartTicks = 0;  // 0: the system's clock tells the date
    bool         m_IsInStep            = false;
};
