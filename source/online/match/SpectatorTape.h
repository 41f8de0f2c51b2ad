#pragma once

#include "online/match/BallStep.h"
#include "online/rooms/RoomClient.h"

#include <deque>
#include <optional>

// Events of the match that a spectator's device hasn't shown yet: it follows the players at its own pace.
class SpectatorTape
{
public:
    void                     Add(const RoomEvent& event);
    // The next event, if play on this device has reached it. `ball` is the ball on this device.
    std::optional<RoomEvent> TakeDue(BallStep step, int ball);
    void                     Clear() { m_Events.clear(); }
    // This device has just received the match before that ball, which includes all earlier events.
    void                     SkipTo(int ball);

    // Counts how long the players have already been in their next ball. True each time that is too long.
    bool GetIsLeftBehind(float seconds, float most);
    void ForgetDelay() { m_BehindSeconds = 0; }

private:
    std::deque<RoomEvent> m_Events;
    float                 m_BehindSeconds = 0;
};
