#pragma once

#include "engine/scenes/Component.h"
#include "online/match/BallStep.h"

#include <string_view>

class MatchLink;
struct SeatedPlayer;

// Handles players who delay the match although their line is connected: shows the others whom they are waiting for, and ends
// the wait after a time.
class HoldUps : public Component
{
    REFLECTED(HoldUps);

protected:
    void OnFrame() override;

private:
    const SeatedPlayer* FindAwaited(const MatchLink& link) const;
    const char*         Describe(const SeatedPlayer* awaited) const;

    BallStep m_Step           = BallStep::Loading;
    float    m_WaitedSeconds  = 0;  // in this step, waiting for another player
    float    m_IdleSeconds    = 0;  // in this step, while others wait for this player
    float    m_StalledSeconds = 0;  // since the bowler's last choice, or the last entry of the current ball's record
    float    m_LeftSeconds    = 0;  // since a player has left who had told the end of the match

    std::string_view m_ShownWords;
};
