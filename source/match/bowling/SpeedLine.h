#pragma once

// A part of the speed bar in which the ball is perfect.
struct PerfectBand
{
    float middle = 0;
    float width  = 0;  // 0: there is none
};

// The line of the speed bar. It goes up and down from 0 to 1 until the bowler stops it: the higher, the faster he bowls, but
// near the top he oversteps.
class SpeedLine
{
public:
    static constexpr float NoBall = 0.9f;

    // The band shrinks each time the line has been at the top, the faster the less skilled he is; the third time it is gone.
    void Begin(float secondsToTop, int skill, PerfectBand perfect = {});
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
    int         m_Skill      = 0;
    int         m_TimesAtTop = 0;
    PerfectBand m_Perfect;
    float       m_FirstWidth = 0;
};
