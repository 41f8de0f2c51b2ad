// Feeds everything that reads bytes from outside, on both ends of the line, with whatever the fuzzer finds:
//     cmake --preset fuzzing && cmake --build build-fuzzing && build-fuzzing/fuzz_decoders -max_total_time=600
#include "engine/files/Encoding.h"
#include "engine/net/WebSocketFrames.h"
#include "online/rooms/RoomClient.h"
#include "protocol/RoomMessage.h"
#include "server/rooms/Filter.h"
#include "server/rooms/Room.h"
#include "server/services/Call.h"

#include <cstdlib>

namespace
{
void Require(bool isTrue)
{
    if (!isTrue)
        std::abort();
}

void ReadMessage(BytesView bytes)
{
    const auto message = Protocol::DecodeMessage(bytes);
    if (!message)
        return;
    const auto again = Protocol::DecodeMessage(Protocol::Encode(*message));
    Require(again && again->fields == message->fields);
    static_cast<void>(RoomState::FromOptions("room", message->fields));
}

void ReadText(BytesView bytes)
{
    const std::string text(AsText(bytes));
    if (const auto json = ParseJson(text))
        static_cast<void>(Reply(*json));
    if (const auto filter = Filter::Parse(text))
        static_cast<void>(filter->GetMatches({ { "C1", "true" }, { "C3", 4 } }));
    static_cast<void>(GetIsPlainText(text));
    static_cast<void>(GetIsRoomName(text));
    static_cast<void>(FromBase64(text));
}

// The messages must not depend on how the bytes are divided.
void ReadFrames(BytesView bytes)
{
    constexpr std::size_t LargestMessage = 4096;
    const auto            count          = [&](std::size_t step) {
        WebSocketFrames::Reader reader(LargestMessage);
        std::size_t             frames = 0;
        for (std::size_t at = 0; at < bytes.size(); at += step)
        {
            reader.Add(bytes.subspan(at, std::min(step, bytes.size() - at)));
            for (; const auto frame = reader.Take(); ++frames)
                Require(frame->payload.size() <= LargestMessage);
        }
        return frames;
    };
    Require(count(1) == count(bytes.size() + 1));
    static_cast<void>(WebSocketFrames::GetIsUpgraded(AsText(bytes), "key"));
}

// Messages from a server, while the game joins a room or is in one.
struct LineOfNonsense : MessageLine
{
    void                 Send(Bytes) override {}
    std::vector<Arrival> TakeArrivals() override { return std::exchange(arrivals, {}); }
    State                GetState() const override { return State::Open; }
    double               GetSeconds() const override { return 1; }

    std::vector<Arrival> arrivals;
};

void HearServer(BytesView bytes)
{
    LineOfNonsense* line = nullptr;
    RoomClient::makeLine = [&line](const std::string&) {
        auto made = std::make_unique<LineOfNonsense>();
        line      = made.get();
        return made;
    };
    RoomClient client;
    client.Connect("token", "name", {});
    line->arrivals.push_back({ Protocol::Encode({ Protocol::Kind::Welcome, {} }) });
    client.Service();
    client.Join("room");
    // Each message has its length before it.
    while (!bytes.empty() && client.GetState() != RoomClient::State::Disconnected)
    {
        const std::size_t size = std::min(std::to_integer<std::size_t>(bytes[0]), bytes.size() - 1);
        line->arrivals.push_back({ Bytes(bytes.begin() + 1, bytes.begin() + 1 + static_cast<std::ptrdiff_t>(size)) });
        client.Service();
        bytes = bytes.subspan(size + 1);
    }
}
}

RoomClient::LineMaker RoomClient::makeLine;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const BytesView bytes = std::as_bytes(std::span(data, size));
    if (bytes.empty())
        return 0;
    const BytesView rest = bytes.subspan(1);
    switch (data[0] % 4)
    {
    case 0: ReadMessage(rest); break;
    case 1: ReadText(rest); break;
    case 2: HearServer(rest); break;
    default: ReadFrames(rest); break;
    }
    return 0;
}
