#pragma once

#include "match/batting/BatsmanModel.h"
#include "match/batting/RunOut.h"
#include "match/batting/RunningTypes.h"

#include <array>

// Both batsmen as they run. Each runs, stops, turns and dives for himself; a run is one when both have made their ground. Where
// they are decides everything, so nobody can be run out who was in, and no end ever has two batsmen.
class BetweenWickets
{
public:
    void Reset(const BatsmanModel& striker, const BatsmanModel& nonStriker);

    // What they are told. False if it comes too late, or makes no sense.
    bool Start(float delay = 0);
    bool CallAnother();                                             // they turn at the end of this one
    bool Cancel();                                                  // once they are near enough, until they have crossed
    bool Dive(bool isDangerAtStrikersEnd);                          // once they have crossed
    void Plan(bool turns, bool dives, bool isDangerAtStrikersEnd);  // the same, decided before they set off

    void Advance(float seconds);
    void SetSpeed(float speed) { m_Speed = speed; }
    void SetIsSafe(bool isSafe) { m_IsSafe = isSafe; }  // nobody is run out

    bool GetIsRunning() const { return m_IsRunning; }
    int  GetRuns() const { return m_Runs; }
    bool GetHaveCrossed() const;  // in the run that goes on
    bool GetCanCancel() const;
    bool GetCanCallAnother() const;
    bool GetCanDive() const;
    bool GetTurnsForAnother() const { return m_TurnsForAnother; }

    // Until both have made their ground, about. 0: they have, and only come to a stand.
    float GetSecondsAtRisk() const;

    // A wicket is put down. Decided at this moment, once a ball; what they run afterwards doesn't count if one of them is out.
    void              BreakWicket(bool isAtStrikersEnd);
    bool              GetIsWicketBroken() const { return m_IsWicketBroken; }
    const RunOutCall& GetCall() const { return m_Call; }
    RunOutVictim      GetVictim() const { return m_Victim; }  // who was judged

private:
    struct Runner
    {
        BatsmanModel model;
        Vector3      target = Zero;
        RBW_States   state  = RBW_States::kIdle;
        int          legs   = 0;  // ways from one end to the other that he has finished
        float        pace   = 0;  // the part of his full speed
        bool         isIn   = true;
    };

    void  SetClipSpeeds() const;  // so that their feet keep up with the speed
    void  SetOff();
    void  SetOff(Runner& runner);
    void  RunTo(Runner& runner, bool isOtherEnd);  // than the one where the ball found him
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
