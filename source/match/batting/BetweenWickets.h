#pragma once

#include "match/batting/RunOut.h"
#include "match/batting/RunningTypes.h"

#include <array>

class BatsmanModel;

// Both batsmen as they run. Each runs, stops, turns and dives on his own; a run counts when both have made their ground.
// Run-outs are decided by where the two really are, and no end ever has two batsmen.
class BetweenWickets
{
public:
    // Keeps the models themselves, because each may still take the bat into his other hand.
    void Reset(const BatsmanModel& striker, const BatsmanModel& nonStriker);

    // Calls to the batsmen. False if a call comes too late, or makes no sense.
    bool Start(float delay = 0);
    bool CallAnother();                     // both turn at the end of this run
    bool Cancel();                          // possible once the batsmen are far enough from their ends, until they have crossed
    bool Dive(bool isDangerAtStrikersEnd);  // possible once they have crossed
    void Plan(bool turns, bool dives, bool isDangerAtStrikersEnd);  // CallAnother and Dive, decided before the run begins

    void Advance(float seconds);
    void SetSpeed(float speed) { m_Speed = speed; }
    void SetIsSafe(bool isSafe) { m_IsSafe = isSafe; }  // no run-outs

    bool GetIsRunning() const { return m_IsRunning; }
    int  GetRuns() const { return m_Runs; }
    bool GetHaveCrossed() const;  // in the current run
    bool GetCanCancel() const;
    bool GetCanCallAnother() const;
    bool GetCanDive() const;
    bool GetTurnsForAnother() const { return m_TurnsForAnother; }
    bool GetIsCancelled() const { return m_IsCancelled; }

    // About how long until both have made their ground. 0: they have, even if they are still slowing down.
    float GetSecondsAtRisk() const;

    // Decides the run-out when a wicket is broken. Only once a ball; runs after that don't count if a batsman is out.
    void              BreakWicket(bool isAtStrikersEnd);
    bool              GetIsWicketBroken() const { return m_IsWicketBroken; }
    const RunOutCall& GetCall() const { return m_Call; }
    RunOutVictim      GetVictim() const { return m_Victim; }  // the batsman on whom it was decided

private:
    struct Runner
    {
        const BatsmanModel* model  = nullptr;
        Vector3             target = Zero;
        RBW_States          state  = RBW_States::kIdle;
        int                 legs   = 0;  // how often the batsman has run from one end to the other
        float               pace   = 0;  // as a part of full speed
        bool                isIn   = true;
    };

    void  SetClipSpeeds() const;  // so that the feet match the speed
    void  SetOff();
    void  SetOff(Runner& runner);
    void  RunTo(Runner& runner, bool isOtherEnd);  // than the one where he stood when the ball was bowled
    void  PlayRun(Runner& runner);
    void  Advance(Runner& runner, float seconds);
    void  Move(Runner& runner, float seconds);
    void  Turn(Runner& runner);
    bool  GetAreBoth(RBW_States state) const;
    float GetGap() const;

    std::array<Runner, 2> m_Runners;  // the striker first
    float                 m_Speed              = 0;
    float                 m_Delay              = 0;
    int                   m_Runs               = 0;
    bool                  m_IsRunning          = false;
    bool                  m_IsCancelled        = false;
    bool                  m_TurnsForAnother    = false;
    bool                  m_HasTurned          = false;
    bool                  m_Dives              = false;
    bool                  m_IsDangerAtStrikers = false;
    bool                  m_IsWicketBroken     = false;
    bool                  m_IsSafe             = false;
    RunOutCall            m_Call;
    RunOutVictim          m_Victim = RunOutVictim::None;
};
