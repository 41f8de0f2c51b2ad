/*
 * Keeps one node's player connections: it checks what each may send, hands its messages to a
 * handler, and lets the database work happen in jobs. A message goes from OnMessage through
 * Dispatch to a handler; one that needs an answer from the database goes on through Ask, whose
 * second half runs later on the host's thread and finds the session again by its id. Changes that
 * must not get lost go through Write. OnTick drives the rest: it moves the clock, lets OnSecond
 * enforce limits and retry failed writes, and polls for notices from other nodes. Sessions, their
 * index by account and the rooms are touched only on the host's thread.
 */
#include "server/rooms/RoomHost.h"

#include "engine/Words.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Secrets.h"
#include "server/services/Social.h"

#include <algorithm>

using Protocol::Kind;
using Protocol::RoomError;
namespace EventCode = Protocol::EventCode;

namespace
{
constexpr std::size_t LongestInvite = 2048, LongestUserId = 64, MostWaitingRequests = 8, SecondsOfBurst = 8;
constexpr std::size_t SpectatorBytesPerSecond = 1024;  // eight of them share a player's line with his opponent

// From one player to one friend, with answers. A game answers each invitation by itself, so without a limit two friends could make
// a player's device send so much that his line is closed, also during a match.
constexpr std::int64_t InvitesPerMinute = 10;

// These messages wait for the player's earlier requests: they use the database, or concern a room that he may still be joining.
bool GetKeepsOrder(Kind kind)
{
    constexpr Kind Requests[] = { Kind::ListLobbies, Kind::ListRooms, Kind::Create, Kind::Join,
                                  Kind::JoinRandom,  Kind::Leave,     Kind::Tell };
    return std::ranges::count(Requests, kind) > 0;
}
}

RoomHost::RoomHost(std::string node, Worker worker, std::shared_ptr<const Config> config, std::int64_t now)
    : m_Node(std::move(node))
    , m_Worker(std::move(worker))
    , m_Config(std::move(config))
    , m_Now(now)
{}

void RoomHost::OnOpened(LineId id, std::shared_ptr<Line> line)
{
    // Both times start at the present. OnSecond measures openedAt until the player has signed in,
    // and heardAt after that.
    m_Sessions[id] = { .id = id, .line = std::move(line), .openedAt = m_Now, .heardAt = m_Now };
}

void RoomHost::OnMessage(LineId id, const std::optional<Message>& message, std::size_t bytes)
{
    Session* session = FindSession(id);
    if (!session)
        return;
    // A burst may use the limits of several seconds, because a line that has stalled delivers all at once what its player has said
    // meanwhile. OnSecond works it off.
    session->bytesThisSecond += bytes;
    // With 20 messages per second, the counter may reach 160, and the 161st message closes the
    // line. A spectator's bytes may reach 8 * 1024 = 8192 if the node's limit isn't lower, and
    // nobody's may exceed LargestMessageBytes.
    if (++session->messagesThisSecond > SecondsOfBurst * static_cast<std::size_t>(m_Config->limits.messagesPerSecond) ||
        session->bytesThisSecond > std::min(SecondsOfBurst * GetBytesPerSecond(*session), Protocol::LargestMessageBytes))
        return Drop(id);
    session->heardAt = m_Now;

    // Games also send their heartbeat while the database looks for their player.
    const bool isBeingGreeted = session->account.empty() && session->isWaiting;
    // Without an account only Hello is accepted, and with one Hello is not. The one exception is a
    // Ping during the greeting.
    if (!message ||
        (session->account.empty() != (message->kind == Kind::Hello) && !(isBeingGreeted && message->kind == Kind::Ping)))
        return Drop(id);
    Dispatch(*session, *message);
}

std::size_t RoomHost::GetBytesPerSecond(const Session& session) const
{
    const auto most = static_cast<std::size_t>(m_Config->limits.bytesPerSecond);
    // The number means something only while the session is in a room, so the room is tested first.
    // With a limit of 4000 a spectator gets 1024, with a limit of 500 he gets 500.
    return !session.room.empty() && Room::GetIsSpectator(session.number) ? std::min(SpectatorBytesPerSecond, most) : most;
}

void RoomHost::Dispatch(Session& session, const Message& message)
{
    const Table& fields = message.fields;
    const LineId id     = session.id;
    // A ninth message isn't stored. It goes on to its handler, and if that comes as far as Ask,
    // the player gets TooManyRequests. Kinds that don't keep order, such as Ping, are handled at
    // once even while the session waits.
    if (session.isWaiting && GetKeepsOrder(message.kind) && session.waiting.size() < MostWaitingRequests)
        return session.waiting.push_back(message);
    switch (message.kind)
    {
    case Kind::Hello: return Greet(session, fields);
    case Kind::Ping: return Send(id, { Kind::Pong, fields });
    case Kind::Tell: return Tell(session, fields);
    case Kind::SetPlayerProperties: return SetPlayerProperties(session, fields);
    case Kind::ListLobbies:
        // The list is read in the job, on the worker, and sent by the function that the job
        // returns. That one holds the id and not the session, which may be gone by then.
        return Ask(session, message.kind, [=, this](Database&, Directory& directory) -> Then {
            return [=, this, lobbies = directory.ListLobbies()] { Send(id, { Kind::Lobbies, { { "lobbies", lobbies } } }); };
        });
    case Kind::ListRooms: return ListRooms(session, fields);
    default: break;
    }

    // A session's room is either empty or a key of m_Rooms; otherwise `at` below throws. A kind
    // that doesn't suit the state, such as Join inside a room or Speak outside one, falls through
    // to the refusal at the end.
    if (session.room.empty())
        switch (message.kind)
        {
        case Kind::Create: return Create(session, fields);
        case Kind::Join: return Join(session, fields);
        case Kind::JoinRandom: return JoinRandom(session, fields);
        default: break;
        }
    else
        switch (Room& room = m_Rooms.at(session.room); message.kind)
        {
        case Kind::RaiseEvent: return RaiseEvent(session, room, fields);
        case Kind::Speak: return Speak(session, room, fields);
        case Kind::SetRoomProperties: return SetRoomProperties(session, room, fields);
        case Kind::Leave: Leave(session, fields.Get("keepsSeat", false)); return Send(id, { Kind::Left });
        default: break;
        }
    Refuse(id, message.kind, RoomError::InvalidRequest);
}

void RoomHost::DispatchWaiting(LineId id)
{
    // The session is looked up anew after each message, because handling it may have dropped the
    // line. The loop also ends when a message has started another request; the rest then waits for
    // that one's answer.
    for (Session* session = FindSession(id); session && !session->isWaiting && !session->waiting.empty();
         session          = FindSession(id))
    {
        // Taken out of the queue before Dispatch, which may add to the queue or remove the whole
        // session with it.
        const Message next = std::move(session->waiting.front());
        session->waiting.pop_front();
        Dispatch(*session, next);
    }
}

void RoomHost::ListRooms(Session& session, const Table& fields)
{
    const std::string lobby = fields.Get<std::string>("lobby");
    const bool        watch = fields.Get("watch", false);
    // Each request ends the earlier watch, even if it is refused afterwards. To watch an empty
    // lobby means just that: stop, without an answer.
    session.watchedLobby.clear();
    if (watch && lobby.empty())
        return;
    if (!GetIsRoomName(lobby))
        return Refuse(session.id, Kind::ListRooms, RoomError::InvalidRequest);
    if (watch)
        session.watchedLobby = lobby;
    Ask(session, Kind::ListRooms, [=, this, id = session.id](Database&, Directory& directory) -> Then {
        return [=, this, rooms = directory.ListRooms(lobby)] {
            Send(id, { Kind::Rooms, { { "rooms", rooms } } });
            // Keeps a list that is already there. Others may have been sent that older one, and if
            // it were replaced here, ShowWatchedLobbies would find no difference and never tell
            // them of the change.
            if (watch)
                m_WatchedLobbies.try_emplace(lobby, rooms);
        };
    });
}

// Reads each watched lobby once, for all who watch it.
void RoomHost::ShowWatchedLobbies()
{
    std::erase_if(m_WatchedLobbies, [this](const auto& lobby) {
        return std::ranges::none_of(m_Sessions,
                                    [&](const auto& session) { return session.second.watchedLobby == lobby.first; });
    });
    // The order of the two tests matters: with no lobby to read, the flag must stay false, since
    // no job would follow to clear it.
    if (m_WatchedLobbies.empty() || std::exchange(m_IsListing, true))
        return;
    std::vector<std::string> names;
    // The job gets copies of the names, as m_WatchedLobbies may change on the host's thread while
    // the worker reads.
    for (const auto& [name, shown] : m_WatchedLobbies)
        names.push_back(name);
    m_Worker(
        [this, names, node = m_Node, now = m_Now](Database& database) -> Then {
            std::map<std::string, Table> lobbies;
            for (const std::string& name : names)
                lobbies[name] = Directory(database, node, now).ListRooms(name);
            return [this, lobbies = std::move(lobbies)] {
                m_IsListing = false;
                // A lobby may have lost its last watcher while the job ran, so its entry is looked
                // up again. Watchers are sent the list only if it differs from the one sent
                // before.
                for (const auto& [name, rooms] : lobbies)
                    if (const auto shown = m_WatchedLobbies.find(name);
                        shown != m_WatchedLobbies.end() && shown->second != rooms)
                    {
                        shown->second = rooms;
                        for (const auto& [id, session] : m_Sessions)
                            if (session.watchedLobby == name)
                                Send(id, { Kind::Rooms, { { "rooms", rooms } } });
                    }
            };
        },
        [this] { m_IsListing = false; });
}

void RoomHost::OnSessionEnded(const std::string& account, const std::string& signIn)
{
    // If the player has signed in again since, his line has another signIn and stays open.
    if (const auto line = m_LinesByAccount.find(account);
        line != m_LinesByAccount.end() && m_Sessions.at(line->second).signIn == signIn)
    {
        // The refusal must come before Drop, because Send finds no session afterwards.
        Refuse(line->second, Kind::Hello, RoomError::InvalidAuthentication);
        Drop(line->second);
    }
}

void RoomHost::Greet(Session& session, const Table& fields)
{
    session.name       = fields.Get<std::string>("name");
    session.properties = fields.Get<Table>("properties");
    session.game       = fields.Get<Table>("game");
    if (const auto version = fields.Get<std::string>("version"); version != Protocol::Version)
    {
        // A version that can't be read as a number counts as 0, and so as older. For example, 1.2
        // against 1.3 gives GameIsOlder.
        const bool isOlder = ReadNumber<float>(version).value_or(0) < ReadNumber<float>(Protocol::Version).value();
        Refuse(session.id, Kind::Hello, isOlder ? RoomError::GameIsOlder : RoomError::GameIsNewer);
        return Drop(session.id);
    }
    if (session.name.size() > Accounts::LongestNameBytes || !GetIsPlainText(session.name) || !GetFits(session.properties) ||
        !GetFits(session.game))
    {
        Refuse(session.id, Kind::Hello, RoomError::InvalidRequest);
        return Drop(session.id);
    }

    Ask(session, Kind::Hello,
        [this, id = session.id, token = fields.Get<std::string>("token"),
         takesOver = fields.Get("takesOver", false)](Database& database, Directory& directory) -> Then {
            const std::string account = Accounts::FindByToken(database, token);
            const auto        refuse  = [this, id](RoomError error) {
                return [=, this] {
                    Refuse(id, Kind::Hello, error);
                    Drop(id);
                };
            };
            if (account.empty())
                return refuse(RoomError::InvalidAuthentication);
            // Each device has a token of its own. It may always replace its old line, which the server may still take for alive.
            const std::string    device = Secrets::HashToken(token);
            // Read before SetOnline, so that it is the earlier sign-in which the notice below
            // names.
            const Database::Rows older  = database.Query("SELECT line FROM online WHERE account = $1", { account });
            if (!older.empty() && !takesOver && directory.GetPlaysElsewhere(account, device))
                return refuse(RoomError::PlaysElsewhere);
            // The same device gets the same beginning, but each sign-in a new end. So a notice or
            // a late SetOffline can name one sign-in exactly, even if the device has come back
            // meanwhile.
            const std::string signIn = device + Secrets::MakeId();
            directory.SetOnline(account, signIn);
            if (!older.empty())
                database.Notify(Json{ { "to", account }, { "replaced", older[0].Text(0) } }.dump());
            // If the line has closed during the job, the account is already stored as online.
            // OnClosed couldn't undo that, as the session had no account yet, so it is done here.
            return [=, this] {
                if (Session* greeted = FindSession(id))
                    Welcome(*greeted, account, signIn);
                else
                    Write([=](Database&, Directory& later) { return later.SetOffline(account, signIn), Then(); });
            };
        });
}

void RoomHost::Welcome(Session& session, const std::string& account, const std::string& signIn)
{
    // The older line on this node must be closed before the new one is entered. OnClosed erases
    // the index by account, and would later remove the new line's entry. It also stores the bytes
    // of the old line, which are added to the new one below: 3000 old and 200 new bytes count as
    // 3200.
    if (const auto older = m_LinesByAccount.find(account); older != m_LinesByAccount.end())
        OnNotice(Json{ { "to", account }, { "replaced", m_Sessions.at(older->second).signIn } }.dump());
    session.account           = account;
    session.signIn            = signIn;
    m_LinesByAccount[account] = session.id;
    if (const auto before = m_BytesBefore.extract(account))
        session.bytesThisSecond += before.mapped();
    session.line->OnSignedIn();
    Send(session.id, { Kind::Welcome, { { "user", account }, { "node", m_Node } } });
}

void RoomHost::Tell(Session& session, const Table& fields)
{
    const std::string user = fields.Get<std::string>("user"), invite = fields.Get<std::string>("payload");
    if (user.size() > LongestUserId || !GetIsPlainWord(user) || invite.size() > LongestInvite || !GetIsPlainText(invite))
        return Refuse(session.id, Kind::Tell, RoomError::InvalidRequest);
    // Counted by direction: what one friend sends doesn't use up what the other may send. It is
    // taken before the database is asked, so refused friends count too.
    if (!m_Invites.Take(session.account + ' ' + user, InvitesPerMinute, m_Now))
        return Refuse(session.id, Kind::Tell, RoomError::TooManyRequests);

    Ask(session, Kind::Tell,
        [=, this, id = session.id, sender = session.account, node = m_Node](Database& database, Directory&) -> Then {
            if (!Friends::GetAreFriends(database, sender, user))
                return [=, this] { Refuse(id, Kind::Tell, RoomError::InvalidRequest); };
            const std::string notice = Json{ { "to", user }, { "from", sender }, { "invite", invite } }.dump();
            // A receiver on this node gets the invitation directly, others through the database.
            // The sender hears only of failure; the empty function that is returned means that
            // nothing is left to do.
            if (database.GetHasRow("SELECT 1 FROM online WHERE account = $1 AND node = $2", { user, node }))
                return [=, this] { OnNotice(notice); };
            database.Notify(notice);
            return {};
        });
}

// A notice from any node, for an account or a room that may be here.
void RoomHost::OnNotice(const std::string& text)
{
    // Text that can't be parsed becomes an empty object. It then names no account, and is ignored
    // like a notice for a player on another node.
    const Json notice = ParseJson(text).value_or(Json::object());
    if (notice.contains("outdated"))
        return TellOutdated(notice.value("outdated", ""));
    const auto found = m_LinesByAccount.find(notice.value("to", ""));
    if (found == m_LinesByAccount.end())
        return;
    const LineId id = found->second;
    if (notice.contains("invite"))
        Send(id, { Kind::Event,
                   { { "code", EventCode::Invite },
                     { "number", 0 },
                     { "user", notice.value("from", "") },
                     { "payload", notice.value("invite", "") } } });
    else if (notice.contains("room"))
    {
        // PostgreSQL also brings a node its own notices, and by then the player may be there. He would leave, and come again.
        if (const std::string room = notice.value("room", ""); room != m_Sessions.at(id).room)
            Send(id, { Kind::Event, { { "code", EventCode::OtherRoom }, { "number", 0 }, { "payload", room } } });
    }
    else if (notice.value("replaced", "") == m_Sessions.at(id).signIn)
    {
        // Only the sign-in that was replaced gets here. When Greet's own notice comes back to this
        // node, the new line has another signIn and isn't closed by it.
        Send(id, { Kind::Event, { { "code", EventCode::DuplicateLogin }, { "number", 0 } } });
        Drop(id);
    }
}

void RoomHost::OnClosed(LineId id)
{
    Session* session = FindSession(id);
    if (!session)
        return;
    // Must happen while the session still exists. A closed line keeps its seat, so that the player
    // can return to it.
    if (!session->room.empty())
        Leave(*session, true);
    if (!session->account.empty())
    {
        m_LinesByAccount.erase(session->account);
        m_BytesBefore[session->account] = session->bytesThisSecond;
        // Goes through Write and not Ask, because the session is erased right after this and
        // nobody waits for an answer.
        Write([account = session->account, signIn = session->signIn](Database&, Directory& directory) {
            return directory.SetOffline(account, signIn), Then();
        });
    }
    m_Sessions.erase(id);
}

void RoomHost::OnTick(std::int64_t now, std::shared_ptr<const Config> config)
{
    constexpr std::int64_t LongestBetweenTicks = 60;

    m_Config = std::move(config);
    // From 1000, a tick at 1060 is passing time, but one at 1061 or 999 is a changed clock. Stored
    // times are moved before m_Now, so what was 10 seconds ago still is.
    if (now < m_Now || now > m_Now + LongestBetweenTicks)
        OnClockSet(now - m_Now);
    // Runs OnSecond at most once per tick, and not at all while the second is the same. A tick
    // that skips seconds works off the allowance of only one.
    if (std::exchange(m_Now, now) != now)
        OnSecond();
    PollNotices();
}

// Moves all stored times with the clock. Otherwise all connections would count as silent, or none until the clock has caught
// up.
void RoomHost::OnClockSet(std::int64_t seconds)
{
    for (auto& [id, session] : m_Sessions)
    {
        session.openedAt += seconds;
        session.heardAt += seconds;
        // Here 0 means that the player isn't searching, and must stay 0; a shifted 0 would look
        // like a search. The same holds for claimantLeft below.
        session.searchesSince += session.searchesSince != 0 ? seconds : 0;
    }
    for (auto& [name, room] : m_Rooms)
    {
        room.claimantLeft += room.claimantLeft != 0 ? seconds : 0;
        room.gatheredAt += seconds;
        room.begunAt += seconds;
        for (auto& [number, player] : room.players)
            player.absentSince += seconds;
    }
    for (HeldJoin& held : m_HeldJoins)
        held.until += seconds;
}

void RoomHost::OnSecond()
{
    const Config::Limits& limits = m_Config->limits;
    std::vector<LineId>   silent;
    for (auto& [id, session] : m_Sessions)
    {
        // Subtracts no more than is there, because these counters are unsigned and would wrap
        // around to a huge value. At 20 per second, a burst of 100 messages is worked off in five
        // seconds.
        session.messagesThisSecond -= std::min(session.messagesThisSecond, static_cast<std::size_t>(limits.messagesPerSecond));
        session.bytesThisSecond -= std::min(session.bytesThisSecond, GetBytesPerSecond(session));
        // Who has said hello may have to wait for the answer, such as when thousands return after a restart. If he were dropped at
        // once, he would come again, and make the others wait longer. But a database that never answers mustn't hold him for ever.
        const int longestGreeting = session.isWaiting ? limits.seatSeconds : limits.helloSeconds;
        // Before sign-in the time since opening counts, so heartbeats during the greeting don't
        // extend it. Afterwards each accepted message starts the time anew.
        if (session.account.empty() ? m_Now - session.openedAt > longestGreeting
                                    : m_Now - session.heardAt > limits.silenceSeconds)
            silent.push_back(id);
    }
    // Dropped after the loop, since Drop erases from the map that the loop walks through.
    for (const LineId id : silent)
        Drop(id);
    const auto bytesPerSecond = static_cast<std::size_t>(limits.bytesPerSecond);
    // Entries that would reach 0 are removed first, so the subtraction can't wrap. At 1000 per
    // second, 3500 becomes 2500, 1500 and 500, and is then removed.
    std::erase_if(m_BytesBefore, [=](const auto& before) { return before.second <= bytesPerSecond; });
    for (auto& [account, bytes] : m_BytesBefore)
        bytes -= bytesPerSecond;

    // The list is emptied before it is worked through, so a join that has to be held again can go
    // into the new list. Players who have left meanwhile are forgotten.
    for (const HeldJoin& held : std::exchange(m_HeldJoins, {}))
        if (Session* session = FindSession(held.line))
        {
            // A held player still counts as waiting, which keeps his later messages in the queue.
            // Ask would refuse him if this weren't cleared first.
            session->isWaiting = false;
            AskToJoin(*session, held.request, held.until);
        }
    ExpireSeats();
    RemoveSilent();
    SeekForMarked();
    ShowWatchedLobbies();
    StartNextWrite();
}

void RoomHost::Drop(LineId id)
{
    if (const Session* session = FindSession(id))
        session->line->Close();
    // Removes the session at once, so a caller must not use its Session reference after Drop. A
    // later OnClosed for the same line finds nothing and does nothing.
    OnClosed(id);
}

RoomHost::Session* RoomHost::FindSession(LineId id)
{
    // The pointer holds until that session is erased; other sessions may come and go. Functions
    // that run later should keep the id instead.
    const auto found = m_Sessions.find(id);
    return found == m_Sessions.end() ? nullptr : &found->second;
}

void RoomHost::Send(LineId id, const Message& message, bool mayBeLost)
{
    // A line that is gone is passed over silently, so answers from the database need no check of
    // their own.
    if (const Session* session = FindSession(id))
        session->line->Send(Encode(message), mayBeLost);
}

void RoomHost::Refuse(LineId id, Kind request, RoomError error, const Table& properties)
{
    Send(id, { Kind::Refused,
               { { "request", static_cast<std::uint8_t>(request) },
                 { "error", static_cast<std::int32_t>(error) },
                 { "properties", properties } } });
}

void RoomHost::Ask(Session& session, Kind kind, Request request)
{
    const LineId id = session.id;
    if (session.isWaiting)
        return Refuse(id, kind, RoomError::TooManyRequests);
    // Until all failed writes are repeated, the database lacks changes of this node's rooms.
    if (!m_FailedWrites.empty())
        return Refuse(id, kind, RoomError::Unavailable);

    session.isWaiting = true;
    // Wraps the answer and the failure alike, so the session can't stay marked as waiting. The
    // mark is cleared first, because `then` may ask again. The queue comes last, so that waiting
    // messages see the result, such as the room that was joined.
    const auto finish = [this, id](Then then) -> Then {
        return [this, id, then = std::move(then)] {
            if (Session* asker = FindSession(id))
                asker->isWaiting = false;
            if (then)
                then();
            DispatchWaiting(id);
        };
    };
    m_Worker(
        [=, node = m_Node, now = m_Now](Database& database) {
            Directory directory(database, node, now);
            return finish(request(database, directory));
        },
        finish([=, this] { Refuse(id, kind, RoomError::Unavailable); }));
}

void RoomHost::Write(Request write)
{
    // While earlier writes are to be repeated, a new one joins the end of the queue and isn't
    // tried yet, since it could overtake them. A write may run more than once, so it must bear
    // repetition and hold copies of what it needs.
    if (!m_FailedWrites.empty())
        return m_FailedWrites.push_back(std::move(write));
    m_Worker(
        [write, node = m_Node, now = m_Now](Database& database) {
            Directory directory(database, node, now);
            return write(database, directory);
        },
        [this, write] { m_FailedWrites.push_back(write); });
}

// One at a time, to keep their order.
void RoomHost::StartNextWrite()
{
    if (m_FailedWrites.empty() || std::exchange(m_IsRetrying, true))
        return;
    // The write stays at the front until it has succeeded. Until then the queue isn't empty, which
    // makes Ask refuse and Write append.
    m_Worker(
        [this, write = m_FailedWrites.front(), node = m_Node, now = m_Now](Database& database) -> Then {
            Directory directory(database, node, now);
            return [this, then = write(database, directory)] {
                m_FailedWrites.pop_front();
                m_IsRetrying = false;
                if (then)
                    then();
                // After a success the next one follows at once. After a failure only the flag is
                // cleared, and OnSecond tries the same write again.
                StartNextWrite();
            };
        },
        [this] { m_IsRetrying = false; });
}

void RoomHost::PollNotices()
{
    // Ticks come faster than a slow database answers. Without the flag, each would add another job
    // for the worker.
    if (std::exchange(m_IsPolling, true))
        return;
    m_Worker(
        [this](Database& database) -> Then {
            return [this, notices = database.TakeNotices()] {
                m_IsPolling = false;
                for (const std::string& notice : notices)
                    OnNotice(notice);
            };
        },
        [this] { m_IsPolling = false; });
}
