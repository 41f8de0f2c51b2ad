/*
 * Keeps a player's line to the room server and a local picture of the room, driven by a state that
 * decides which requests may go out. Connect opens a line with a hello; the server's welcome makes
 * the client Ready, and an answer to Create, Join or JoinRandom brings it InRoom. Service has to
 * be called regularly: it decodes what has arrived, and Take hands each message to a method that
 * updates the state and the room before it calls the listeners. The request to enter is kept until
 * it is settled, because the server may send the client to another node, where it is repeated.
 */
#include "online/rooms/RoomClient.h"

#include "engine/Log.h"

#include <algorithm>
#include <cmath>
#include <utility>

using Protocol::Kind;
using Protocol::RoomError;
using Protocol::Table;

namespace
{
// Counted from the sending of the last ping. While its answer is missing, no other ping is sent.
constexpr double SecondsBetweenPings = 2;
constexpr float  WeightOfNewPing     = 0.125f;

// A list of names travels as a table with the names as keys, each with the value true.
Table ToKeys(const std::vector<std::string>& names)
{
    Table keys;
    for (const std::string& name : names)
        keys.Set(name, true);
    return keys;
}

Table ToTable(const RoomOptions& options)
{
    return { { "lobby", options.lobby },
             { "maxPlayers", options.maxPlayers },
             { "open", options.isOpen },
             { "visible", options.isVisible },
             { "properties", options.properties },
             { "listed", ToKeys(options.listedProperties) },
             { "expected", ToKeys(options.expectedUsers) } };
}
}

// The pointer is valid until the player is erased or another room replaces this one, so don't keep
// it beyond the next Service.
const RoomPlayer* RoomView::Find(int number) const
{
    const auto found = players.find(number);
    return found == players.end() ? nullptr : &found->second;
}

// Searches in the order of the numbers; if a user were there twice, the lowest number would be
// found.
const RoomPlayer* RoomView::FindUser(const std::string& user) const
{
    const auto found = std::ranges::find_if(players, [&](const auto& player) { return player.second.user == user; });
    return found == players.end() ? nullptr : &found->second;
}

RoomClient::RoomClient()  = default;
RoomClient::~RoomClient() = default;

bool RoomClient::Connect(const std::string& token, const std::string& name, const Table& playerProperties, const Table& game,
                         bool takesOver)
{
    if (token.empty())
        Log::Error("User is not authenticated!");
    if (m_State != State::Disconnected || token.empty())
        return false;
    m_Token      = token;
    m_Name       = name;
    m_Properties = playerProperties;
    m_Game       = game;
    m_TakesOver  = takesOver;
    m_State      = State::Connecting;
    // Without an entry, the welcome leads to Ready instead of repeating a request from an earlier
    // connection.
    m_Entry.reset();
    OpenLine(m_Node);
    return true;
}

// A returning player connects to the same node as before: it has the room, or knows whether another node takes it over.
void RoomClient::OpenLine(const std::string& node)
{
    const std::string path = node.empty() ? "/rooms" : "/rooms/" + node;
    m_Line                 = makeLine(path);
    // An answer to a ping on the old line can't come any more. If the flag stayed set, the new
    // line would not be pinged.
    m_IsPinging            = false;
    // Sent directly, because Send refuses while the state is Connecting. After a move, the
    // properties include the changes that SetPlayerProperties has merged.
    m_Line->Send(Protocol::Encode({ Kind::Hello,
                                    { { "token", m_Token },
                                      { "version", Protocol::Version },
                                      { "name", m_Name },
                                      { "properties", m_Properties },
                                      { "game", m_Game },
                                      { "takesOver", m_TakesOver } } }));
}

void RoomClient::Disconnect()
{
    if (m_State != State::Disconnected)
        End(Cause::Left);
}

// The line and the state are cleared before the listeners are called, so one of them may call
// Connect at once. The room and the node are kept: GetRoom still shows the last room, and Connect
// returns to the same node.
void RoomClient::End(Cause cause)
{
    m_Line.reset();
    m_State = State::Disconnected;
    m_Entry.reset();
    onDisconnected.Call(cause);
}

void RoomClient::Service()
{
    if (!m_Line)
        return;
    // Read before the arrivals are taken, so that messages which came before the closing are still
    // handled. A refused hello followed by a closed line is thus reported as Refused, not as Lost.
    const bool         isClosed = m_Line->GetState() == MessageLine::State::Closed;
    // A listener may close this line, or replace it with another.
    const MessageLine* line = m_Line.get();
    for (const MessageLine::Arrival& arrival : m_Line->TakeArrivals())
    {
        const std::optional<Protocol::Message> message = Protocol::DecodeMessage(arrival.message);
        if (!message)
        {
            Log::Warning("The room server sends nonsense. The line is closed.");
            return End(Cause::Lost);
        }
        Take(*message, arrival.seconds);
        // Move or End has dropped the line while the message was handled. The remaining arrivals
        // came over the old one and no longer count.
        if (m_Line.get() != line)
            return;
    }
    if (isClosed)
        return End(Cause::Lost);
    // If the answer takes 0.1 seconds, the next ping follows 2 seconds after the last one; if it
    // takes 3, the next ping leaves in the same Service that handles the answer.
    if (GetIsConnected() && m_Line->GetSeconds() - m_PingedAt >= SecondsBetweenPings && !m_IsPinging)
    {
        m_IsPinging = true;
        m_PingedAt  = m_Line->GetSeconds();
        Send(Kind::Ping, { { "timed", true } });
    }
}

// Relies on the order of State: everything from Ready on counts as connected, and the line exists
// in all those states.
bool RoomClient::Send(Kind kind, Table fields)
{
    if (!GetIsConnected())
        return false;
    m_Line->Send(Protocol::Encode({ kind, std::move(fields) }));
    return true;
}

// Possible in Ready only, so a player must leave one room before he enters another. The fields are
// copied for sending, because m_Entry needs them too: Move builds the next request from them, and
// TakeRefusal looks there for `returns`.
bool RoomClient::Enter(Kind kind, Table fields)
{
    if (m_State != State::Ready || !Send(kind, fields))
        return false;
    m_State      = State::Joining;
    m_Entry      = Protocol::Message{ kind, std::move(fields) };
    m_OtherMatch = {};
    return true;
}

bool RoomClient::Create(const std::string& name, const RoomOptions& options)
{
    Table fields{ { "options", ToTable(options) } };
    if (!name.empty())
        fields.Set("room", name);
    return Enter(Kind::Create, std::move(fields));
}

bool RoomClient::Join(const std::string& name, bool asSpectator, const Table& wanted)
{
    return Enter(Kind::Join, { { "room", name }, { "spectates", asSpectator }, { "wanted", wanted } });
}

// `returns` also changes how a refusal is treated: if the server is unavailable, TakeRefusal ends
// the connection as Lost instead of going back to Ready.
bool RoomClient::Rejoin(const std::string& name)
{
    // `moved` tells the server to wait with its answer until it knows whether the room's old node is gone.
    return Enter(Kind::Join, { { "room", name }, { "returns", true }, { "moved", true } });
}

bool RoomClient::JoinRandom(const RoomSearch& search)
{
    Table fields{ { "lobby", search.lobby },
                  { "filter", search.filter },
                  { "properties", search.properties },
                  { "maxPlayers", search.maxPlayers } };
    if (search.elseCreate)
        fields.Set("options", ToTable(*search.elseCreate));
    return Enter(Kind::JoinRandom, std::move(fields));
}

bool RoomClient::Leave(bool keepsSeat)
{
    if ((m_State != State::InRoom && m_State != State::Joining) || !Send(Kind::Leave, { { "keepsSeat", keepsSeat } }))
        return false;
    m_State = State::Leaving;
    // A Joined, Moved or refused entry that is still on its way is ignored from now on. The state
    // remains Leaving until the server answers the Leave itself.
    m_Entry.reset();
    return true;
}

bool RoomClient::RaiseEvent(std::uint8_t code, Protocol::Value payload, Receivers receivers, bool mayBeLost)
{
    Table fields{ { "code", code }, { "payload", std::move(payload) } };
    if (receivers == Receivers::All)
        fields.Set("toAll", true);
    if (mayBeLost)
        fields.Set("mayBeLost", true);
    return m_State == State::InRoom && Send(Kind::RaiseEvent, std::move(fields));
}

bool RoomClient::RaiseEvent(std::uint8_t code, Protocol::Value payload, const std::vector<int>& receivers)
{
    return m_State == State::InRoom &&
           Send(Kind::RaiseEvent,
                { { "code", code }, { "payload", std::move(payload) }, { "receivers", Protocol::IntList(receivers) } });
}

// Doesn't touch m_Room. The change shows there once the server reports it with
// RoomPropertiesChanged; the same holds for SetRoomAccess.
bool RoomClient::SetRoomProperties(const Table& changes)
{
    return m_State == State::InRoom && Send(Kind::SetRoomProperties, { { "properties", changes } });
}

bool RoomClient::SetRoomAccess(bool isOpen, bool isVisible)
{
    return m_State == State::InRoom && Send(Kind::SetRoomProperties, { { "open", isOpen }, { "visible", isVisible } });
}

bool RoomClient::SetPlayerProperties(const Table& changes)
{
    // Merged here as well as sent, so that the hello to another node carries the current
    // properties.
    m_Properties.Merge(changes);
    return Send(Kind::SetPlayerProperties, { { "properties", changes } });
}

bool RoomClient::Speak(Bytes packet, bool toTeam)
{
    return m_State == State::InRoom && Send(Kind::Speak, { { "payload", std::move(packet) }, { "toTeam", toTeam } });
}

bool RoomClient::Tell(const std::string& friendId, const std::string& invite)
{
    return Send(Kind::Tell, { { "user", friendId }, { "payload", invite } });
}

bool RoomClient::ListLobbies()
{
    return Send(Kind::ListLobbies);
}

bool RoomClient::WatchLobby(const std::string& lobby)
{
    return Send(Kind::ListRooms, { { "lobby", lobby }, { "watch", true } });
}

void RoomClient::Take(const Protocol::Message& message, double arrivedAt)
{
    const Table& fields = message.fields;
    switch (message.kind)
    {
    case Kind::Welcome: return TakeWelcome(fields);
    case Kind::Pong:
        // Answers without this mark say nothing about the time and are ignored.
        if (fields.Get("timed", false))
            MeasureLine(arrivedAt);
        return;
    case Kind::Joined: return TakeJoined(fields);
    case Kind::Moved: return Move(fields);
    case Kind::Refused: return TakeRefusal(fields);
    case Kind::Left: return TakeLeave();
    case Kind::PlayerEntered:
        // Number 0 means the server in events, so no player may have it.
        if (const int number = fields.Get<std::int32_t>("number"); number > 0)
        {
            // Replaces the whole entry, so a player who returns is no longer marked as absent.
            TakePlayer(number, fields.Get<Table>("player"));
            onPlayerEntered.Call(m_Room.players[number]);
        }
        return;
    case Kind::PlayerLeft: return TakeDeparture(fields);
    case Kind::Event: return TakeEvent(fields);
    case Kind::RoomPropertiesChanged:
        m_Room.properties.Merge(fields.Get<Table>("properties"));
        // The field is missing if the access hasn't changed; then the old value stays. The
        // listeners get just the changed properties, while GetRoom already has them all.
        m_Room.isOpen = fields.Get("open", m_Room.isOpen);
        return onRoomPropertiesChanged.Call(fields.Get<Table>("properties"));
    case Kind::PlayerPropertiesChanged:
        if (const auto player = m_Room.players.find(fields.Get<std::int32_t>("number")); player != m_Room.players.end())
            player->second.properties.Merge(fields.Get<Table>("properties"));
        return;
    case Kind::Voice: return onVoice.Call(fields.Get<std::int32_t>("number"), fields.Get<Bytes>("payload"));
    case Kind::Lobbies: return TakeLobbies(fields.Get<Table>("lobbies"));
    case Kind::Rooms: return TakeRooms(fields.Get<Table>("rooms"));
    default: return;  // a message of a newer server
    }
}

void RoomClient::TakeWelcome(const Table& fields)
{
    m_IsOutdated = false;

    m_User = fields.Get<std::string>("user");
    m_Node = fields.Get<std::string>("node");
    // Connect clears the entry, so this line was opened by Move. The listeners aren't told of the
    // new connection: for them, the client is still entering the room.
    if (m_Entry)  // continue entering a room on this node
    {
        m_State = State::Joining;
        m_Line->Send(Protocol::Encode(*m_Entry));
        return;
    }
    m_State = State::Ready;
    onConnected.Call();
}

// Whatever the first request was, it becomes a Join of the room that the server names, because a
// Create or JoinRandom has its room chosen by now. It waits in m_Entry until the new node's
// welcome. After a Leave, the message is ignored.
void RoomClient::Move(const Table& fields)
{
    if (m_State != State::Joining || !m_Entry)
        return;
    const bool returns = m_Entry->fields.Get("returns", false), spectates = m_Entry->fields.Get("spectates", false);
    m_Entry = Protocol::Message{
        Kind::Join,
        { { "room", fields.Get<std::string>("room") }, { "returns", returns }, { "spectates", spectates }, { "moved", true } }
    };
    m_State = State::Connecting;
    OpenLine(fields.Get<std::string>("node"));
}

void RoomClient::TakeJoined(const Table& fields)
{
    // The player has cancelled the entry. The answer to his Leave will follow and make the client
    // Ready.
    if (m_State == State::Leaving)
        return;
    // Assigned as a whole, so that no players or properties of the previous room remain.
    // seatSeconds is kept between 1 second and an hour: 0 becomes 1, and 7200 becomes 3600.
    m_Room              = { .name         = fields.Get<std::string>("room"),
                            .ownNumber    = fields.Get<std::int32_t>("number"),
                            .masterNumber = fields.Get<std::int32_t>("master"),
                            .isOpen       = fields.Get("open", true),
                            .seatSeconds  = static_cast<float>(std::clamp(fields.Get<std::int32_t>("seatSeconds", 60), 1, 3600)),
                            .properties   = fields.Get<Table>("properties") };
    const Table players = fields.Get<Table>("players");
    for (const Protocol::Entry& entry : players.GetEntries())
        if (const auto* number = std::get_if<std::int32_t>(&entry.key))
            if (const auto* described = std::get_if<Table>(&entry.value))
                TakePlayer(*number, *described);
    // Settled before the listeners are called, because they may want to raise events at once,
    // which needs InRoom.
    m_Entry.reset();
    m_State = State::InRoom;
    onJoined.Call(fields.Get("created", false));
}

void RoomClient::TakePlayer(int number, const Table& described)
{
    auto name = described.Get<std::string>("name");
    // The name "<b>Ann" becomes "bAnn".
    std::erase_if(name, [](char letter) { return letter == '<' || letter == '>'; });  // it is shown in texts with tags
    m_Room.players[number] = { .number      = number,
                               .user        = described.Get<std::string>("user"),
                               .name        = std::move(name),
                               .isAbsent    = described.Get("absent", false),
                               .isSpectator = described.Get("spectates", false),
                               .properties  = described.Get<Table>("properties") };
}

void RoomClient::TakeRefusal(const Table& fields)
{
    const auto request = static_cast<Kind>(fields.Get<std::uint8_t>("request"));
    const auto error   = static_cast<RoomError>(fields.Get<std::int32_t>("error"));
    // Each refusal sets both of these anew, so they describe the latest one: a full room, for
    // example, clears the properties of another match.
    m_IsOutdated       = request == Kind::Hello && error == RoomError::GameIsOlder;
    m_OtherMatch       = error == RoomError::AnotherMatch ? fields.Get<Table>("properties") : Table();
    const bool isEntry = request == Kind::Create || request == Kind::Join || request == Kind::JoinRandom;
    // The server also refuses while its database is away. That is worth another try: a returning player still has his seat.
    const bool isAway   = error == RoomError::Unavailable;
    // Must be read before m_Entry is reset below. After a Leave there is no entry, so a cancelled
    // return doesn't end the connection.
    const bool isReturn = m_Entry && m_Entry->fields.Get("returns", false);
    // A refused hello ends the connection whatever the error. Of the refused entries, just a
    // return to an unavailable server does; a Create with the same error goes on to onRefused, and
    // the client stays connected.
    if (request == Kind::Hello || (isEntry && isReturn && isAway))
        return End(isAway ? Cause::Lost : error == RoomError::PlaysElsewhere ? Cause::PlaysElsewhere : Cause::Refused);
    if (m_State == State::Leaving && request == Kind::Leave)
        return TakeLeave();  // there was no room to leave
    // The refused entry was cancelled by Leave, whose own answer is still to come.
    if (m_State == State::Leaving && isEntry)
        return;
    if (m_State == State::Joining && isEntry)
    {
        // Ready again before onRefused, so that a listener can try another room. Refusals of other
        // requests leave the state as it is.
        m_State = State::Ready;
        m_Entry.reset();
    }
    onRefused.Call(request, error);
}

void RoomClient::TakeLeave()
{
    // Also accepted in InRoom, when the server removes the player without his asking. m_Room is
    // left as it was.
    if (m_State != State::InRoom && m_State != State::Leaving)
        return;
    m_State = State::Ready;
    onLeft.Call();
}

void RoomClient::TakeDeparture(const Table& fields)
{
    const auto found = m_Room.players.find(fields.Get<std::int32_t>("number"));
    if (found == m_Room.players.end())
        return;
    found->second.isAbsent  = true;
    // A copy, because erasing would destroy the player before the listeners see him. He is marked
    // as absent in both cases; whether his seat is kept shows in whether Find still has him.
    const RoomPlayer player = found->second;
    if (!fields.Get("keepsSeat", false))
        m_Room.players.erase(found);
    // Set before the listeners are called, so that GetIsMaster is already right if this device
    // takes over.
    m_Room.masterNumber = fields.Get<std::int32_t>("master");
    onPlayerLeft.Call(player);
}

void RoomClient::TakeEvent(const Table& fields)
{
    const Protocol::Value* payload = fields.Find("payload");
    const RoomEvent        event{ .code    = fields.Get<std::uint8_t>("code"),
                                  .sender  = fields.Get<std::int32_t>("number"),
                                  .user    = fields.Get<std::string>("user"),
                                  .payload = payload ? *payload : Protocol::Value() };
    // Some events may only come from the server.
    const bool             isFromServer = event.sender == 0;
    // The sender is checked too: the same code from another player is an ordinary event and can't
    // end the connection.
    if (isFromServer && event.code == Protocol::EventCode::DuplicateLogin)
        return End(Cause::SignedInElsewhere);
    // Events of numbers that aren't in the room are dropped. Those of the server pass even outside
    // a room, where an invite can arrive.
    if (isFromServer || m_Room.Find(event.sender))
        onEvent.Call(event);
}

void RoomClient::TakeLobbies(const Table& lobbies)
{
    std::map<std::string, int> counts;
    for (const Protocol::Entry& entry : lobbies.GetEntries())
    {
        const auto* name  = std::get_if<std::string>(&entry.key);
        const auto* count = std::get_if<std::int32_t>(&entry.value);
        // Entries of another type are skipped, and the rest of the list is still used.
        if (name && count)
            counts[*name] = *count;
    }
    onLobbies.Call(counts);
}

void RoomClient::TakeRooms(const Table& rooms)
{
    std::vector<ListedRoom> listed;
    for (const Protocol::Entry& entry : rooms.GetEntries())
    {
        const auto* name = std::get_if<std::string>(&entry.key);
        const auto* room = std::get_if<Table>(&entry.value);
        if (name && room)
            listed.push_back({ *name, room->Get<std::int32_t>("players"), room->Get<std::int32_t>("maxPlayers"),
                               room->Get("open", false), room->Get<Table>("properties") });
    }
    onRooms.Call(listed);
}

void RoomClient::MeasureLine(double arrivedAt)
{
    // Clears the mark, so that a second answer to the same ping isn't measured and the next ping
    // may go.
    if (!std::exchange(m_IsPinging, false))
        return;
    const auto seconds   = static_cast<float>(std::max(arrivedAt - m_PingedAt, 0.0));
    const bool isFirst   = m_RoundTripSeconds == 0;
    // Measured against the old average, so it must come before the update below. The first
    // measurement has no average to differ from and is taken over whole.
    const auto deviation = isFirst ? 0 : std::abs(seconds - m_RoundTripSeconds);
    // After a first 0.1 seconds, a ping of 0.18 deviates by 0.08: the variance rises from 0 to
    // 0.01, and the average from 0.1 to 0.11.
    m_RoundTripVariance += (deviation - m_RoundTripVariance) * WeightOfNewPing;
    m_RoundTripSeconds += (seconds - m_RoundTripSeconds) * (isFirst ? 1 : WeightOfNewPing);
}
