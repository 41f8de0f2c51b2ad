#pragma once

#include <algorithm>

// How long the players of a match wait for each other, in real seconds. All of it follows from the time for which the server keeps the
// seat of a player whose line is lost: no game may give up before that, or wait much longer.
class Patience
{
public:
    static constexpr int MostAttempts = 4;  // to open a lost line again

    explicit Patience(float seatSeconds = UsualSeat)
        : m_Seat(seatSeconds)
    {}

    // For another player whose line is lost
    float GetLostLine() const { return m_Seat; }
    // For the own line. The answer to the last attempt may take a while.
    float GetOwnLine() const { return m_Seat + 15; }
    float GetNextAttempt(bool isFirst) const { return isFirst ? 5 : m_Seat * 14 / UsualSeat; }

    // For a player whose line stands, and who doesn't choose or arrive. Each choice has a time of its own, of up to half a minute.
    float GetChoice() const { return std::max(m_Seat, UsualSeat); }
    // The same during play, where a scene or a whole ball may come before the choice
    float GetPlay() const { return GetChoice() + 30; }
    // He gives up by himself before the others have won by it.
    float GetOwnPlay() const { return GetPlay() - 10; }

    // After the end, for those who haven't seen it. A line may be lost for a while before the server notices.
    float GetLastBall() const { return m_Seat + 30; }

private:
    static constexpr float UsualSeat = 60;

    float m_Seat;
};
