#pragma once

// The time that one player has for a choice, in real seconds. During the delay it isn't shown.
class Countdown
{
public:
    struct Limit
    {
        float delay   = 5;
        float seconds = 5;
    };

    void Start(Limit limit);
    void Stop() { m_IsRunning = false; }
    void SetIsPaused(bool isPaused) { m_IsPaused = isPaused; }

    // True once, when the time runs out.
    bool Step(float seconds);

    bool  GetIsRunning() const { return m_IsRunning; }
    bool  GetIsShown() const;  // from the end of the delay until just before the end
    float GetPart() const;     // the part that is left, from 1 to 0
    int   GetDigit() const;    // 5 to 0 in the second half of the time; before that, -1

private:
    Limit m_Limit;
    float m_DelayLeft = 0, m_Left = 0;
    bool  m_IsRunning = false, m_IsPaused = false;
};
