#pragma once

#include "engine/Service.h"

// How fast the game runs: pauses, slow motion and replays.
class GameSpeed : public Service<GameSpeed>
{
public:
    static constexpr float TimeStamp = 0.008f;  // seconds of a fixed step at full speed

    // The fixed step follows, so that play takes as many steps at any speed. 0 is a pause.
    void  SetTimeScale(float timeScale);
    float GetTimeScale() const { return m_TimeScale; }

    // A replay's slow motion, on top of that. The steps keep their length, so the ball does exactly what it did live.
    void SetPlaybackSpeed(float speed);

    // While it is held, time stands still. Then it goes on at the speed that was set last.
    void SetIsHeld(bool isHeld);

private:
    void Apply() const;

    float m_TimeScale     = 1;
    float m_PlaybackSpeed = 1;
    bool  m_IsHeld        = false;
};
