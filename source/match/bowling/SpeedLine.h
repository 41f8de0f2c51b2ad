#pragma once

// A part of the speed bar in which the ball is perfect.
struct PerfectBand
{
    float middle = 0;
    float width  = 0;  // 0: there is none
};

// What decides how hard the speed bar is on one ball.
struct SpeedBarSituation
{
    int   skill           = 0;  // the bowler's, and the striker's timing: from 0 to 100
    int   strikerTiming   = 0;
    int   difficultyIndex = 0;
    bool  isNets          = false;
    bool  isHardTest      = false;
    bool  hasBand         = false;
    bool  barsNoBall      = false;  // the line turns before it, for a learner
    float shoes           = 1;      // better ones slow the line down: a factor from 1
    float randomiser      = 0;      // the bowler's, of this ball
};

// The line of the speed bar. It goes up and down from 0 to 1 until the bowler stops it: the higher, the faster he bowls, but
// near the top he oversteps.
class SpeedLine
{
public:
    static constexpr float NoBall      = 0.9f;
    static constexpr float HighestFair = 0.89f;

    // With a band the line starts at the top. The band shrinks each time the line is there again, the faster the less skilled
    // the bowler is; the third time it is gone.
    void Begin(const SpeedBarSituation& situation);
    void Step(float seconds);
    void StopAt(float place);

    float       GetPlace() const { return m_Place; }
    PerfectBand GetPerfectBand() const { return m_Perfect; }
    bool        GetIsPerfect() const;
    bool        GetIsNoBall() const { return m_Place >= NoBall; }

private:
    void ShrinkBand();

    float       m_Place      = 0;
    float       m_Speed      = 1;  // negative on the way down
    float       m_Top        = 1;
    int         m_Skill      = 0;
    int         m_TimesAtTop = 0;
    PerfectBand m_Perfect;
    float       m_FirstWidth = 0;
};
