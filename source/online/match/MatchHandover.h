#pragma once

#include <map>
#include <optional>
#include <vector>

struct MatchSnapshot;
struct SeatedPlayer;

// Sends the running match to devices that don't have it: because the game was killed and has restarted, or because a spectator
// joins. They keep asking until one of the other devices answers.
class MatchHandover
{
public:
    void Step(float seconds);

    // this device asks for the match
    void Ask();
    // All players are asking, so no device has the match any more.
    bool GetIsLost() const;

    // Another device asks. False if this was already known.
    bool             Hear(int asker);
    // The devices that this one must answer, once no ball is in play. Spectators only get the match when the next ball is about
    // to be bowled, because all choices for it are then part of the match.
    std::vector<int> TakeAskers(bool isBallDue);
    static void      Send(MatchSnapshot match, const std::vector<int>& askers);

private:
    const SeatedPlayer* FindAnswerer() const;

    std::vector<int>     m_Askers;
    std::map<int, float> m_Answered;          // seconds in which older questions of these players may still arrive
    float                m_AskIn        = 0;  // seconds
    float                m_SpectatorsIn = 0;  // seconds until they can get the match again: one message for all who ask
};
