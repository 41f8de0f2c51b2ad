/*
 * Runs the room client against a fake line on which the tests speak as the server. The fixture
 * replaces the static line maker, so a connection gets a FakeLine, and Hear both says a message
 * and lets the client service it. The tests then look at the client's state, the events it has
 * raised and the causes of its disconnections. The last one feeds it a long random run of
 * messages, many of them damaged.
 */
#include "online/rooms/RoomClient.h"
#include "tests/FakeLine.h"

#include <gtest/gtest.h>
#include <random>

using Protocol::Kind;
using Protocol::RoomError;
using Protocol::Table;

namespace
{
class RoomLine : public testing::Test
{
protected:
    RoomLine()
    {
        RoomClient::makeLine = [this](const std::string& path) {
            auto made = std::make_unique<FakeLine>(path);
            // The client owns the line; the fixture only keeps a plain pointer to the newest one.
            // After a move to another node it therefore points to the new line.
            line      = made.get();
            return made;
        };
        client.onDisconnected.Add(this, [this](RoomClient::Cause cause) { causes.push_back(cause); });
    }
    // The maker is static and outlives the fixture. Left in place, it would hold a dangling
    // pointer to this object when the next client connects.
    ~RoomLine() override { RoomClient::makeLine = usual; }

    void Hear(Kind kind, Table fields = {})
    {
        line->Say(kind, std::move(fields));
        client.Service();
    }

    // The order is that of a real session: the client may ask for a room once it has been
    // welcomed, and is in it only when Joined arrives.
    void EnterRoom()
    {
        ASSERT_TRUE(client.Connect("token", "Asha", {}));
        Hear(Kind::Welcome, { { "user", "me" }, { "node", "a" } });
        ASSERT_TRUE(client.Join("room"));
        Hear(Kind::Joined, MakeRoom());
    }

    // The client is number 2 in this room, and its friend, number 1, is the master.
    static Table MakeRoom()
    {
        return { { "room", "room" },
                 { "number", 2 },
                 { "master", 1 },
                 { "properties", Table{ { "C1", "true" } } },
                 { "players", Table{ { 1, Table{ { "user", "friend" } } }, { 2, Table{ { "user", "me" } } } } } };
    }

    // Initialised before the constructor's body puts the fake maker in place, so it holds the
    // original one.
    const RoomClient::LineMaker    usual = RoomClient::makeLine;
    FakeLine*                      line  = nullptr;
    RoomClient                     client;
    std::vector<RoomClient::Cause> causes;
};
}

TEST_F(RoomLine, AMoveToAnotherNodeIsNotNoticed)
{
    int connections = 0;
    client.onConnected.Add(this, [&] { ++connections; });
    ASSERT_TRUE(client.Connect("token", "Asha", {}));
    Hear(Kind::Welcome, { { "node", "a" } });
    ASSERT_TRUE(client.Rejoin("room"));
    Hear(Kind::Moved, { { "node", "b" }, { "room", "room" } });
    // The client has opened a second line by itself, with the node's name in its path.
    EXPECT_EQ(line->path, "/rooms/b");
    Hear(Kind::Welcome, { { "node", "b" } });
    // After the second welcome the client asks for the room again without being told to. The
    // default of false makes the check fail if the field is absent.
    EXPECT_TRUE(line->sent.back().fields.Get("returns", false));
    Hear(Kind::Joined, MakeRoom());
    EXPECT_EQ(client.GetState(), RoomClient::State::InRoom);
    // The second welcome belongs to the same session, so it must not be announced as a new
    // connection.
    EXPECT_EQ(connections, 1);
    EXPECT_TRUE(causes.empty());
}

TEST_F(RoomLine, ARoomThatIsLeftOnTheWayThereIsNeverEntered)
{
    int joined = 0, left = 0;
    client.onJoined.Add(this, [&](bool) { ++joined; });
    client.onLeft.Add(this, [&] { ++left; });
    ASSERT_TRUE(client.Connect("token", "Asha", {}));
    Hear(Kind::Welcome);
    ASSERT_TRUE(client.Join("room"));
    ASSERT_TRUE(client.Leave());
    // Until the server has confirmed the leaving, no other room may be asked for.
    EXPECT_FALSE(client.Join("another"));
    // The answer to the first request still arrives, but the player has left by then, so onJoined
    // must stay silent.
    Hear(Kind::Joined, MakeRoom());
    Hear(Kind::Left);
    EXPECT_EQ(joined, 0);
    EXPECT_EQ(left, 1);
    EXPECT_TRUE(client.Join("another"));
}

TEST_F(RoomLine, OnlyTheServerEndsASession)
{
    EnterRoom();
    // Number 1 is another player, who can't sign this one out. The same event with number 0 comes
    // from the server and does end the session.
    Hear(Kind::Event, { { "code", Protocol::EventCode::DuplicateLogin }, { "number", 1 } });
    EXPECT_EQ(client.GetState(), RoomClient::State::InRoom);
    Hear(Kind::Event, { { "code", Protocol::EventCode::DuplicateLogin }, { "number", 0 } });
    // Comparing the whole list also shows that the first event left no cause behind.
    EXPECT_EQ(causes, std::vector{ RoomClient::Cause::SignedInElsewhere });

    ASSERT_TRUE(client.Connect("token", "Asha", {}));
    Hear(Kind::Refused, { { "request", static_cast<std::uint8_t>(Kind::Hello) },
                          { "error", static_cast<int>(RoomError::InvalidAuthentication) } });
    EXPECT_EQ(causes.back(), RoomClient::Cause::Refused);
    EXPECT_FALSE(client.GetIsOutdated());

    ASSERT_TRUE(client.Connect("token", "Asha", {}));
    Hear(Kind::Refused,
         { { "request", static_cast<std::uint8_t>(Kind::Hello) }, { "error", static_cast<int>(RoomError::GameIsOlder) } });
    EXPECT_TRUE(client.GetIsOutdated());
}

// Otherwise a player whose line is lost at such a moment would lose his match.
TEST_F(RoomLine, TheWayBackIntoARoomIsTriedAgainWhileTheServersDatabaseIsAway)
{
    // The order matters for the check at the end: UnknownReturner gives Left, which is final, and
    // Unavailable gives Lost.
    for (const RoomError error : { RoomError::UnknownReturner, RoomError::Unavailable })
    {
        ASSERT_TRUE(client.Connect("token", "Asha", {}));
        Hear(Kind::Welcome);
        ASSERT_TRUE(client.Rejoin("room"));
        Hear(Kind::Refused,
             { { "request", static_cast<std::uint8_t>(Kind::Join) }, { "error", static_cast<std::int32_t>(error) } });
        // Lets the next round begin with a new connection. It adds no cause of its own, as just
        // two are expected.
        client.Disconnect();
    }
    EXPECT_EQ(causes, (std::vector{ RoomClient::Cause::Left, RoomClient::Cause::Lost }));
}

TEST_F(RoomLine, WhateverAServerSaysTheGameGoesOn)
{
    const std::vector<Protocol::Message> sound = {
        { Kind::Joined, MakeRoom() },
        { Kind::PlayerEntered, { { "number", 3 }, { "player", Table{ { "user", "x" } } } } },
        { Kind::PlayerLeft, { { "number", 1 }, { "keepsSeat", true }, { "master", 2 } } },
        { Kind::Event, { { "code", std::uint8_t(33) }, { "number", 1 }, { "payload", Table{ { "RA", 1 } } } } },
        { Kind::Rooms, { { "rooms", Table{ { "room", Table{ { "players", 1 } } } } } } },
        { Kind::Lobbies, { { "lobbies", Table{ { "Ranked", 2 } } } } },
        { Kind::Moved, { { "node", "b" }, { "room", "room" } } },
        { Kind::Refused, { { "request", std::uint8_t(6) }, { "error", 32765 } } },
        { Kind::PlayerPropertiesChanged, { { "number", 1 }, { "properties", Table{ { "PA", 9 } } } } },
        { Kind::Left, {} },
    };
    // The fixed seed gives the same run each time, so a failure can be repeated.
    std::mt19937 random(1);
    for (int round = 0; round < 20'000; ++round)
    {
        // Messages such as a refusal may end the connection. The check comes first in the round
        // because there is no line to speak on before the first Connect.
        if (client.GetState() == RoomClient::State::Disconnected)
            ASSERT_TRUE(client.Connect("token", "Asha", {}));
        if (random() % 4 == 0)
            line->Say(Kind::Welcome, { { "node", "a" } });
        // The result is ignored, since in many states the client rightly refuses.
        if (random() % 4 == 0)
            client.Join("room");
        Bytes bytes = Protocol::Encode(sound[random() % sound.size()]);
        // In about half of the rounds one byte is replaced, so that both whole and damaged
        // messages reach the client in every state it gets into.
        if (random() % 2 == 0)
            bytes[random() % bytes.size()] = static_cast<std::byte>(random());
        // Put on the line directly, because the bytes are already encoded and may no longer be a
        // valid message.
        line->arrivals.push_back({ std::move(bytes), line->seconds });
        client.Service();
    }
}
