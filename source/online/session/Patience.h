#pragma once

#include <algorithm>

// How long the players of a match wait for each other, in real seconds. All values follow from how long the server keeps the
// seat of a disconnected player: no device may give up earlier, or wait much longer.
class Patience
{
public:
    static constexpr int MostAttempts = 4;  // to open a lost line again

    explicit Patience(float seatSeconds = UsualSeat)
        : m_Seat(seatSeconds)
    {}

    // For another player who is disconnected
    float GetLostLine() const { return m_Seat; }
    // For this player's own line. The answer to the last attempt may take a while.
    float GetOwnLine() const { return m_Seat + 15; }
    float GetNextAttempt(bool isFirst) const { return isFirst ? 5 : m_Seat * 14 / UsualSeat; }

    // For a connected player who doesn't choose or arrive. Each choice also has its own limit, of up to half a minute.
    float GetChoice() const { return std::max(m_Seat, UsualSeat); }
    // During play, where a scene or a whole ball may come before the choice
    float GetPlay() const { return GetChoice() + 30; }
    // This player's limit: his device gives up before the others win because of him.
    float GetOwnPlay() const { return GetPlay() - 10; }

    // After the end of the match, for players who haven't seen it. The server may notice a lost line only after a while.
    float GetLastBall() const { return m_Seat + 30; }

private:
    static constexpr float UsualSeat = 60;

    float m_Seat;
};
