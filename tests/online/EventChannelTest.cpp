/*
 * Plays both ends of a match in memory to show that events survive a line that loses some of them.
 * Each device has a real client and channel on a false line, and the test speaks the server's part
 * by putting messages on that line and letting the client read them. Relay carries the events from
 * one device to the other and drops some on the way, so the channels have to notice the gaps and
 * repeat what is missing. Further tests cover a restarted game, a crowd of spectators, senseless
 * ids and the text made of a payload.
 */
#include "online/session/EventChannel.h"

#include "online/wire/MLEventCodes.h"
#include "online/wire/PayloadText.h"

#include <gtest/gtest.h>
#include <limits>

using namespace MLEventCodes;
using Protocol::Kind;
using Protocol::Table;

namespace
{
// A line without a network: what the client sends piles up in one list, and what it is to hear
// waits in the other until it asks. Arrivals are handed over once, as taking them empties the
// list.
struct RelayedLine : MessageLine
{
    // A message that can't be decoded makes value() throw, so the client can't send nonsense
    // unnoticed.
    void                 Send(Bytes message) override { sent.push_back(Protocol::DecodeMessage(message).value()); }
    std::vector<Arrival> TakeArrivals() override { return std::exchange(arrivals, {}); }
    State                GetState() const override { return State::Open; }
    // The clock stands still. In these tests time passes only through what is given to the
    // channel's Update.
    double               GetSeconds() const override { return 1; }

    void Say(Kind kind, Table fields) { arrivals.push_back({ Protocol::Encode({ kind, std::move(fields) }), 1 }); }

    std::vector<Protocol::Message> sent;
    std::vector<Arrival>           arrivals;
};

struct Device
{
    // The maker of lines is shared by all clients, so it is replaced only while this one connects
    // and then put back. The client owns the line; the pointer kept here is good as long as the
    // client keeps it.
    explicit Device(int number)
        : number(number)
    {
        const RoomClient::LineMaker usual = std::exchange(RoomClient::makeLine, [this](const std::string&) {
            auto made = std::make_unique<RelayedLine>();
            line      = made.get();
            return made;
        });
        client.Connect("token", "Asha", {});
        RoomClient::makeLine = usual;
        // The line exists only after Connect, and the welcome is read only in Service, so this
        // order can't change.
        line->Say(Kind::Welcome, { { "user", number == 1 ? "a" : "b" } });
        client.Service();
        channel.onEvent.Add(this, [this](const RoomEvent& event) {
            taken.push_back(std::get<Table>(event.payload).Get<std::int32_t>("ball"));
        });
    }

    void Enter(const std::string& room)
    {
        // The server's answer is made up here: both players are listed, with "a" as number 1 and
        // "b" as number 2, to fit the names given in the welcome.
        client.Join(room);
        line->Say(Kind::Joined, { { "room", room },
                                  { "number", number },
                                  { "players", Table{ { 1, Table{ { "user", "a" } } }, { 2, Table{ { "user", "b" } } } } } });
        client.Service();
        // Whatever was sent on the way in is dropped, so a test starts with an empty line.
        line->sent.clear();
    }

    int              number;
    RelayedLine*     line = nullptr;
    RoomClient       client;
    EventChannel     channel{ client };
    std::vector<int> taken;
};

// What one has said reaches the other, but for each seventh event.
void Relay(Device& from, Device& to, int& count)
{
    // Only events are counted, since the count is raised after the kind is checked. Both
    // directions share it, so the 7th, the 14th and so on are lost whoever sent them, and that
    // includes requests and repeats. As the server would, it adds the number of the sender.
    for (const Protocol::Message& message : std::exchange(from.line->sent, {}))
        if (message.kind == Kind::RaiseEvent && ++count % 7 != 0)
            to.line->Say(Kind::Event, { { "code", message.fields.Get<std::uint8_t>("code") },
                                        { "number", from.number },
                                        { "payload", message.fields.Get<Table>("payload") } });
    to.client.Service();
}
}

TEST(EventChannel, EachEventArrivesOnceAndInOrderInEveryMatch)
{
    Device first(1), second(2);
    // One room is played in twice, so that the ids and events of its first match could be mistaken
    // for those of the second.
    for (const std::string room : { "one match", "a friend's", "a friend's" })
    {
        first.Enter(room);
        second.Enter(room);
        first.taken.clear();
        second.taken.clear();
        std::vector<int> sent;
        int              count = 0;
        // Balls are bowled in the first 100 rounds only. The other 500 leave time to fetch what
        // was lost.
        for (int round = 0; round < 600; ++round)
        {
            if (round < 100)
            {
                // Both sides raise the same numbers, so one list tells what each of them should
                // take.
                sent.push_back(round);
                first.channel.RaiseEvent(kBowlingEvents, { { "ball", round } });
                second.channel.RaiseEvent(kClientStateSync, { { "ball", round } });
            }
            else if (round % 100 == 0)  // the last one may have been lost: nothing that follows would tell
            {
                first.channel.RequestBuffer();
                second.channel.RequestBuffer();
            }
            Relay(first, second, count);
            Relay(second, first, count);
            first.channel.Update(0.11f);
            second.channel.Update(0.11f);
        }
        // Comparing the whole lists finds a lost, a doubled and a swapped event alike.
        EXPECT_EQ(first.taken, sent) << room;
        EXPECT_EQ(second.taken, sent) << room;
        // The two ways to leave a match behind: one device is told to forget it, the other just
        // enters another room.
        first.channel.Forget();
        second.Enter("somebody else's");
    }
}

// The line is lost right after a restarted game has received the match. If it heard of an old ball again, it would take it for the
// next one, which was never bowled then.
TEST(EventChannel, ARestartedGameOnlyHearsWhatFollowsTheMatchItReceived)
{
    Device first(1), second(2);
    first.Enter("room");
    // The late start is announced before the room is entered, so the channel already knows of it
    // when the first event comes.
    second.channel.BeginLate("room");
    second.Enter("room");
    // These ten balls are never relayed on their own. They belong to the match that the second
    // device receives as a whole.
    for (int ball = 0; ball < 10; ++ball)
        first.channel.RaiseEvent(kBowlingEvents, { { "ball", ball } });
    second.channel.GoOnBehind(0);
    // The ids that the first device has reached are taken over, so balls 0 to 9 count as known and
    // the next one expected is ball 10.
    second.channel.BeginBehind(first.channel.GetLastIds());
    EXPECT_GT(second.channel.GetLastIds().Get<std::int32_t>("b"), 0);  // or the next to restart would hear old balls from it
    first.channel.RaiseEvent(kBowlingEvents, { { "ball", 10 } });
    // This loses ball 10 as well. It can only arrive because the second device asks for it.
    first.line->sent.clear();
    second.channel.RequestBuffer();
    int count = 0;
    for (int round = 0; round < 20; ++round)
    {
        Relay(second, first, count);
        first.channel.Update(0.11f);
        Relay(first, second, count);
    }
    // One of the balls 0 to 9 in this list would mean that an old ball was played again.
    EXPECT_EQ(second.taken, std::vector{ 10 });
}

// The server closes a line that sends too much, and whoever loses it often enough has lost the match.
TEST(EventChannel, AnOpponentsFriendsCantMakeADeviceSendTooMuch)
{
    constexpr int FirstSpectator = 3, LastSpectator = 10;

    Device device(1);
    device.Enter("room");
    for (int number = FirstSpectator; number <= LastSpectator; ++number)
        device.line->Say(
            Kind::PlayerEntered,
            { { "number", number }, { "player", Table{ { "user", std::to_string(number) }, { "spectates", true } } } });
    // There has to be something to repeat, or the requests below would cost nothing anyway.
    for (int event = 0; event < 100; ++event)
        device.channel.RaiseEvent(kBowlingEvents, { { "ball", event } });
    device.line->sent.clear();
    // Sixty frames of a sixtieth make one second, in which eight spectators ask 60 times each.
    // Answering each of the 480 requests would send at least as many messages.
    for (int frame = 0; frame < 60; ++frame)
    {
        for (int number = FirstSpectator; number <= LastSpectator; ++number)
            device.line->Say(Kind::Event,
                             { { "code", std::uint8_t(kRequestBuffer) }, { "number", number }, { "payload", Table() } });
        device.client.Service();
        device.channel.Update(1.0f / 60);
    }
    // About ten messages a second are allowed. The lower bound matters too: a channel that fell
    // silent would let the crowd cut off the real opponent.
    EXPECT_GE(device.line->sent.size(), 9u);
    EXPECT_LE(device.line->sent.size(), 11u);
}

TEST(EventChannel, AnotherPlayersNumbersDoNoHarm)
{
    Device device(1);
    device.Enter("room");
    // One more than this overflows an int, so an id or an oldest id of this size tests each sum
    // the channel makes with them.
    constexpr int Most = std::numeric_limits<int>::max();
    const auto    say  = [&](int id, int oldest) {
        device.line->Say(Kind::Event,
                             { { "code", std::uint8_t(kBowlingEvents) },
                           { "number", 2 },
                           { "payload", Table{ { RAISE_EVENT_MESSAGE_ID, id }, { RAISE_EVENT_OLDEST_ID, oldest } } } });
        device.client.Service();
    };
    // The first event would be number 1, and the sender claims to have it still. The ids below it
    // are no events, and those above it leave a gap, so nothing may be taken yet.
    for (const int id : { -Most, -1, 0, 2, Most })
        say(id, 1);
    EXPECT_TRUE(device.taken.empty());
    say(1, Most);
    say(Most, Most);
    say(Most, Most);
    say(1, 1);
    device.channel.RequestBuffer();
    // The events carry no ball, so only their number tells anything: all these claims together may
    // let one through.
    EXPECT_EQ(device.taken.size(), 1u);
}

TEST(PayloadText, TellsWhatAnEventSays)
{
    // The names count from 1, so Params[0] is written as PARAM_1 and Params[17] as PARAM_18. The
    // ping is left out, a state is written by its name, bytes only by their length, and the
    // message's id comes first though it was set last.
    const Table state{ { Params[0], 7 },
                       { RAISE_EVENT_PING, 90 },
                       { RAISE_EVENT_INGAME_STATE, static_cast<int>(MLInGameStates::kOnStumpingTriggered) },
                       { Params[17], Table{ { "XY", Bytes(3) } } },
                       { RAISE_EVENT_MESSAGE_ID, 5 } };
    EXPECT_EQ(PayloadToText(state), "{M_ID=5, PARAM_1=7, INGAME_STATE=kOnStumpingTriggered, PARAM_18={XY=byte[3]}}");
}
