#pragma once

#include "engine/scenes/Component.h"
#include "online/match/BallStep.h"

class MatchLink;
struct SeatedPlayer;

// Who holds up play although his line stands: the others read whom they wait for, and nobody waits without an end.
class HoldUps : public Component
{
    REFLECTED(HoldUps);

protected:
    void OnFrame() override;

private:
    const SeatedPlayer* FindAwaited(const MatchLink& link) const;
    const char*         Describe(const SeatedPlayer* awaited) const;

    BallStep m_Step           = BallStep::Loading;
    float    m_WaitedSeconds  = 0;  // in this step, for another player
    float    m_IdleSeconds    = 0;  // in this step, while others wait for this one
    float    m_StalledSeconds = 0;  // without more of the ball in the air
    bool     m_IsShown        = false;
};
