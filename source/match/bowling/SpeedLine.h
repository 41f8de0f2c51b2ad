#pragma once

// The part of the speed bar in which a ball is bowled perfectly.
struct PerfectBand
{
    float middle = 0;
    float width  = 0;  // 0: no band
};

// What decides how hard the speed bar is for one ball.
struct SpeedBarSituation
{
    int   skill           = 0;  // the bowler's skill and, next, the striker's timing: from 0 to 100
    int   strikerTiming   = 0;
    int   difficultyIndex = 0;
    bool  isNets          = false;
    bool  isHardTest      = false;
    bool  hasBand         = false;
    bool  barsNoBall      = false;  // in lessons the line turns before the no-ball part
    float shoes           = 1;      // better shoes slow the line down: a factor from 1
    float randomiser      = 0;      // the bowler's random value for this ball
};

// The line of the speed bar. It moves up and down from 0 to 1 until the player stops it: the higher, the faster the ball, but
// near the top it is a no-ball.
class SpeedLine
{
public:
    static constexpr float NoBall      = 0.9f;
    static constexpr float HighestFair = 0.89f;

    // With a perfect band the line starts at the top. The band gets narrower each time the line has passed, faster for less
    // skilled bowlers, and after the third time it is gone.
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
    float       m_Speed      = 1;  // below 0 on the way down
    float       m_Top        = 1;
    int         m_Skill      = 0;
    int         m_TimesAtTop = 0;
    PerfectBand m_Perfect;
    float       m_FirstWidth = 0;
};
