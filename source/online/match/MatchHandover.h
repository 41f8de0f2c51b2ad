#pragma once

#include <map>
#include <optional>
#include <vector>

struct MatchSnapshot;
struct SeatedPlayer;

// Hands the running match to devices that don't have it: one whose game was killed and has come back, or one that begins to watch.
// They ask again and again, and one of the others answers.
class MatchHandover
{
public:
    void Step(float seconds);

    // This device asks.
    void Ask();
    // All players do, so nobody has the match any more.
    bool GetIsLost() const;

    // Another one does, by its number in the room. False if that was heard before.
    bool             Hear(int asker);
    // Those whom this device answers, once it has the match between two balls. A spectator follows from the moment when the next one is
    // about to be bowled: all choices for it are in the book by then.
    std::vector<int> TakeAskers(bool isBallDue);
    static void      Send(MatchSnapshot match, const std::vector<int>& askers);

private:
    const SeatedPlayer* FindAnswerer() const;

    std::vector<int>     m_Askers;
    std::map<int, float> m_Answered;   // for how many seconds their older questions may still arrive
    float                m_AskIn = 0;  // seconds
};
