#include "online/match/MatchHandover.h"

#include "online/match/MatchSnapshot.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"

#include <algorithm>

namespace
{
constexpr float SecondsBetweenAsks = 5;
constexpr float LongestDelay       = 5;  // of a question; within it nobody gets an answer, loses his game and returns
// To spectators, who could come and go to ask again at once. This device would send so much that the server closes its line.
constexpr float SecondsBetweenAnswers = 5;
}

void MatchHandover::Step(float seconds)
{
    for (auto& [number, secondsLeft] : m_Answered)
        secondsLeft -= seconds;
    std::erase_if(m_Answered, [](const auto& answered) { return answered.second < 0; });
    m_AskIn -= seconds;
    m_SpectatorsIn -= seconds;
}

void MatchHandover::Ask()
{
    if (m_AskIn > 0)
        return;
    m_AskIn = SecondsBetweenAsks;
    MLManager::Instance().AskForMatch();
}

bool MatchHandover::GetIsLost() const
{
    MLManager& session = MLManager::Instance();
    return std::ranges::all_of(session.GetRemotePlayers(), [&](const auto& remote) {
        const RoomPlayer* player = session.GetClient().GetRoom().FindUser(remote.first);
        return player && std::ranges::count(m_Askers, player->number) > 0;
    });
}

bool MatchHandover::Hear(int asker)
{
    if (std::ranges::count(m_Askers, asker) > 0 || m_Answered.contains(asker))
        return false;
    m_Askers.push_back(asker);
    return true;
}

// The first player who is here and has the match. All devices choose the same one. A partner who returns at the same time may still be
// loading, and hasn't asked yet.
const SeatedPlayer* MatchHandover::FindAnswerer() const
{
    MLManager&      session = MLManager::Instance();
    const RoomView& room    = session.GetClient().GetRoom();
    const auto      found   = std::ranges::find_if(session.GetSeats().GetPlayers(), [&](const SeatedPlayer& player) {
        const RoomPlayer* here = room.FindUser(player.user);
        return here && !here->isAbsent && std::ranges::count(m_Askers, here->number) == 0 &&
               (here->number == room.ownNumber || !here->properties.Get<bool>(MLEventCodes::PLAYER_PROPS_RESTARTING));
    });
    return found == session.GetSeats().GetPlayers().end() ? nullptr : &*found;
}

std::vector<int> MatchHandover::TakeAskers(bool isBallDue)
{
    if (m_Askers.empty())
        return {};
    MLManager&          session         = MLManager::Instance();
    const SeatedPlayer* answerer        = FindAnswerer();
    const bool          isSpectatorsDue = isBallDue && m_SpectatorsIn <= 0;
    std::vector<int>    due;
    std::erase_if(m_Askers, [&](int number) {
        const RoomPlayer* asker = session.GetClient().GetRoom().Find(number);
        if (asker && asker->isSpectator && !isSpectatorsDue)
            return false;
        if (asker && asker->isSpectator)
            m_SpectatorsIn = SecondsBetweenAnswers;
        m_Answered[number] = LongestDelay;
        if (asker)
            due.push_back(number);
        return true;
    });
    return answerer && answerer->user == session.GetSeats().GetOwnUser() ? due : std::vector<int>();
}

void MatchHandover::Send(MatchSnapshot match, const std::vector<int>& askers)
{
    MLManager& session = MLManager::Instance();
    match.lastEvents   = session.GetEvents().GetLastIds();
    std::vector<int> spectators;
    for (const int number : askers)
    {
        const RoomPlayer& asker = *session.GetClient().GetRoom().Find(number);
        if (asker.isSpectator)
        {
            spectators.push_back(number);
            continue;
        }
        match.lastEvent = match.lastEvents.Get<std::int32_t>(asker.user);
        session.GetClient().RaiseEvent(MLEventCodes::KSpecMatchData, ToTable(match), std::vector{ number });
    }
    if (spectators.empty())
        return;
    match.lastEvent      = 0;  // they have sent none
    Protocol::Table data = ToTable(match);
    if (const std::optional<MLUserData> saved = LoadSession())
        AddSession(data, *saved);
    session.GetClient().RaiseEvent(MLEventCodes::KSpecMatchData, std::move(data), spectators);
}
