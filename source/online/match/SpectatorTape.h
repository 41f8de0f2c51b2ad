#pragma once

#include "online/match/BallStep.h"
#include "online/rooms/RoomClient.h"

#include <deque>
#include <optional>

// What a spectator's device has heard of the match and not shown yet: it follows the players at its own pace.
class SpectatorTape
{
public:
    void                     Add(const RoomEvent& event);
    // The next event, once play here has come to it. `ball` is the one here.
    std::optional<RoomEvent> TakeDue(BallStep step, int ball);
    // This device takes over the match before a ball: what was said earlier is in it.
    void                     SkipTo(int ball);

    // Counts for how long the players have been in their next ball already. True each time when that is too long.
    bool GetIsLeftBehind(float seconds, float most);
    void ForgetDelay() { m_BehindSeconds = 0; }

private:
    std::deque<RoomEvent> m_Events;
    float                 m_BehindSeconds = 0;
};
