#include "online/session/EventChannel.h"

#include "core/logging/VyreLog.h"
#include "engine/Log.h"
#include "online/wire/MLEventCodes.h"
#include "online/wire/PayloadText.h"

#include <algorithm>
#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
constexpr float       SecondsBetweenRepeats  = 0.1f;
constexpr float       SecondsBetweenRequests = 2;
constexpr int         LongestWait            = 200;  // milliseconds until the game handles what has arrived
constexpr int         HighestId              = 1'000'000'000;
constexpr const char* FirstMissing           = Params[0];

void LogEvent(std::string_view what, std::uint8_t code, const Table& content)
{
    if (VyreLog::logSettings.isDebuggingOn)
        VyreLog::Log(fmt::format("{} {} {}", what, IntToName(code), PayloadToText(content)));
}
}

EventChannel::EventChannel(RoomClient& client)
    : m_Client(client)
{
    m_Client.onJoined.Add(this, &EventChannel::OnJoined);
    m_Client.onEvent.Add(this, &EventChannel::Take);
}

EventChannel::~EventChannel()
{
    m_Client.onJoined.RemoveAll(this);
    m_Client.onEvent.RemoveAll(this);
}

void EventChannel::OnJoined(bool)
{
    BeginRoom(m_Client.GetRoom().name);
}

void EventChannel::BeginLate(const std::string& room)
{
    BeginRoom(room);
    m_IsLate = true;
}

// Two matches in a row against the same opponent must not mix up their numbers.
void EventChannel::BeginRoom(const std::string& room)
{
    if (m_Room == room)
        return;
    m_Room   = room;
    m_IsLate = false;
    m_Peers.clear();
    m_Sent.clear();
    m_EventSentCount = 0;
}

void EventChannel::RaiseEvent(std::uint8_t code, Table content)
{
    // Spectators send nothing.
    const RoomPlayer* self = m_Client.GetRoom().Find(m_Client.GetRoom().ownNumber);
    if (GetIsOrdered(code) && self && self->isSpectator)
        return;
    content.Set(RAISE_EVENT_PING, GetPing());
    if (GetIsOrdered(code))
    {
        content.Set(RAISE_EVENT_MESSAGE_ID, ++m_EventSentCount);
        const int oldest = m_Sent.empty() ? m_EventSentCount : m_Sent.begin()->first;
        if (oldest > 1)
            content.Set(RAISE_EVENT_OLDEST_ID, oldest);
        m_Sent[m_EventSentCount] = { code, content };
    }
    LogEvent("Event sent:", code, content);
    if (!m_Client.RaiseEvent(code, std::move(content)))
        Log::Info("The line is away. Not sent yet: " + std::string(IntToName(code)));
}

void EventChannel::RaisePassingEvent(std::uint8_t code, Table content)
{
    m_Client.RaiseEvent(code, std::move(content), RoomClient::Receivers::Others, true);
}

EventChannel::Peer* EventChannel::FindSender(const RoomEvent& event)
{
    // The sender is known from the connection, not from the content.
    const RoomPlayer* player = m_Client.GetRoom().Find(event.sender);
    return player && event.sender != m_Client.GetRoom().ownNumber ? &m_Peers[player->user] : nullptr;
}

void EventChannel::Take(const RoomEvent& event)
{
    if (event.sender == 0)  // an event of the server itself
        return onEvent.Call(event);
    Peer*        peer = FindSender(event);
    const Table* data = std::get_if<Table>(&event.payload);
    if (!peer)
        return;
    if (event.code == kPing)
        return;
    if (event.code == kRequestBuffer)
    {
        peer->nextRepeat = data ? std::max(data->Get<std::int32_t>(FirstMissing), 1) : 0;
        return;
    }
    if (GetIsOrdered(event.code) && !data)
        return;
    if (GetIsOrdered(event.code) && !IsValidEvent(*peer, event, *data))
        return LogEvent(fmt::format("Event dropped, because the last one was {}:", peer->lastId), event.code, *data);
    if (data)
        LogEvent("Event received:", event.code, *data);
    onEvent.Call(event);
}

bool EventChannel::IsValidEvent(Peer& peer, const RoomEvent& event, const Table& data)
{
    const int id     = data.Get<std::int32_t>(RAISE_EVENT_MESSAGE_ID);
    const int oldest = std::clamp(data.Get<std::int32_t>(RAISE_EVENT_OLDEST_ID, 1), 1, std::max(id, 1));
    if (id <= peer.lastId || id > HighestId)
        return false;
    // Events that a restarted game had sent before can't be repeated, so the numbers continue from here.
    if (id == std::max(peer.lastId + 1, oldest) || (m_IsLate && peer.lastId == 0))
    {
        peer.lastId   = id;
        peer.patience = 0;
        return true;
    }
    if (peer.patience <= 0)
        Request(peer, event.sender);
    return false;
}

void EventChannel::Request(Peer& peer, int number)
{
    peer.patience = SecondsBetweenRequests;
    m_Client.RaiseEvent(kRequestBuffer, Table{ { FirstMissing, peer.lastId + 1 } }, std::vector{ number });
}

Table EventChannel::GetLastIds() const
{
    Table ids{ { m_Client.GetUser(), m_EventSentCount } };
    for (const auto& [user, peer] : m_Peers)
        ids.Set(user, peer.lastId);
    return ids;
}

// Otherwise, if the line is lost before the next event, the others would repeat the whole match.
void EventChannel::BeginBehind(const Table& lastIds)
{
    for (const auto& [number, player] : m_Client.GetRoom().players)
        if (number != m_Client.GetRoom().ownNumber && m_Peers[player.user].lastId == 0)
            m_Peers[player.user].lastId = std::clamp(lastIds.Get<std::int32_t>(player.user), 0, HighestId);
}

void EventChannel::GoOnBehind(int lastId)
{
    const int count = std::clamp(lastId, 0, HighestId) + MarginOfRestart;
    if (count <= m_EventSentCount)
        return;
    m_EventSentCount = count;
    m_Sent.clear();  // or the others would ask for the numbers in between, which nobody has
}

void EventChannel::RequestBuffer()
{
    const RoomView& room = m_Client.GetRoom();
    for (const auto& [number, player] : room.players)
        if (number != room.ownNumber && !player.isAbsent && !player.isSpectator)
            Request(m_Peers[player.user], number);
}

void EventChannel::Update(float seconds)
{
    m_SpectatorRepeatIn -= seconds;
    for (auto& [user, peer] : m_Peers)
    {
        peer.patience -= seconds;
        peer.repeatIn -= seconds;
        if (peer.nextRepeat > 0)
            Repeat(peer, user);
    }
}

// Repeats events until the player has all of them, including new ones.
void EventChannel::Repeat(Peer& peer, const std::string& user)
{
    const RoomPlayer* player = m_Client.GetRoom().FindUser(user);
    const auto        next   = m_Sent.lower_bound(peer.nextRepeat);
    if (!player || player->isAbsent || next == m_Sent.end())
    {
        peer.nextRepeat = 0;
        return;
    }
    // All spectators together get as much as one player. Otherwise an opponent's friends could make this device send so much that
    // the server closes its line.
    float& repeatIn = player->isSpectator ? m_SpectatorRepeatIn : peer.repeatIn;
    if (repeatIn > 0)
        return;
    if (m_Client.RaiseEvent(next->second.code, next->second.data, std::vector{ player->number }))
        peer.nextRepeat = next->first + 1;
    repeatIn = SecondsBetweenRepeats;
}

int EventChannel::GetPing() const
{
    return LongestWait + static_cast<int>((m_Client.GetRoundTripSeconds() + m_Client.GetRoundTripVariance()) * 1000);
}
