/*
 * Checks the client's side of WebSocket at three levels. Frames built by hand as a server would
 * send them go into a Reader through Add and come out of Take as whole messages, or leave it
 * broken. The answer to the handshake is checked as plain text, and a real connection attempt
 * shows what a proxy is asked.
 */
#include "engine/net/WebSocket.h"
#include "engine/net/WebSocketFrames.h"
#include "tests/LocalServer.h"

#include <future>
#include <gtest/gtest.h>
#include <random>

using namespace WebSocketFrames;

namespace
{
// As a server sends it: without a mask.
Bytes MakeServerFrame(Kind kind, std::string_view payload, bool isLast = true)
{
    // The top bit marks the last part of a message, the low bits hold its kind.
    Bytes frame{ static_cast<std::byte>(static_cast<int>(kind) | (isLast ? 0x80 : 0)) };
    // Up to 125 the length fits into one byte. Above that 126 announces two bytes, the high one
    // first: 300 becomes 126, 1, 44. The form for more than 65,535 bytes isn't built here.
    if (payload.size() <= 125)
        frame.push_back(static_cast<std::byte>(payload.size()));
    else
        for (const std::size_t byte : { std::size_t(126), payload.size() >> 8, payload.size() & 0xFF })
            frame.push_back(static_cast<std::byte>(byte));
    frame.insert(frame.end(), AsBytes(payload).begin(), AsBytes(payload).end());
    return frame;
}

Bytes Join(std::initializer_list<Bytes> parts)
{
    Bytes all;
    for (const Bytes& part : parts)
        all.insert(all.end(), part.begin(), part.end());
    return all;
}

// Must stand before Talk, which is made from it when the program starts.
const std::string Long(300, 'x');
// A ping may come between the parts of a message, here between "tw" and "o".
const Bytes       Talk = Join({ MakeServerFrame(Kind::Binary, "one"), MakeServerFrame(Kind::Binary, "tw", false),
                                MakeServerFrame(Kind::Ping, "there?"), MakeServerFrame(Kind::Continuation, "o"),
                                MakeServerFrame(Kind::Binary, Long) });
}

TEST(WebSocket, MessagesComeWholeHoweverTheirBytesArrive)
{
    for (const std::size_t size : { std::size_t(1), std::size_t(7), Talk.size() })
    {
        Reader                   reader(1000);
        std::vector<std::string> heard;
        for (std::size_t at = 0; at < Talk.size(); at += size)
        {
            reader.Add(BytesView(Talk).subspan(at, std::min(size, Talk.size() - at)));
            // One Add can complete several frames, so Take is called until it gives nothing.
            while (const auto frame = reader.Take())
                heard.emplace_back(AsText(frame->payload));
        }
        // The ping is complete before "two" is, and so is heard first.
        EXPECT_EQ(heard, (std::vector<std::string>{ "one", "there?", "two", Long }));
        EXPECT_FALSE(reader.GetIsBroken());
    }
}

TEST(WebSocket, AServerThatBreaksTheRulesIsLeft)
{
    // The limit of 1000 holds for the joined message as well: two parts of 600 bytes each fit, but
    // make 1200. A ping may not be split, and a server may not mask.
    const Bytes cases[] = {
        MakeServerFrame(Kind::Binary, std::string(1001, 'x')),  // too large
        Join({ MakeServerFrame(Kind::Binary, std::string(600, 'x'), false),
               MakeServerFrame(Kind::Continuation, std::string(600, 'x')) }),
        MakeServerFrame(Kind::Continuation, "of nothing"),
        Join({ MakeServerFrame(Kind::Binary, "a", false), MakeServerFrame(Kind::Binary, "b") }),
        MakeServerFrame(Kind::Ping, "in parts", false),
        Encode(Kind::Binary, AsBytes("masked"), {}),
        MakeServerFrame(static_cast<Kind>(3), "unknown"),
    };
    for (const Bytes& bytes : cases)
    {
        Reader reader(1000);
        reader.Add(bytes);
        EXPECT_FALSE(reader.Take());
        // Prints the place of the failed case in the table.
        EXPECT_TRUE(reader.GetIsBroken()) << &bytes - cases;
    }
}

TEST(WebSocket, DamagedBytesCrashNothing)
{
    // A fixed seed makes a failure come back in the next run.
    std::mt19937 random(1);
    for (int round = 0; round < 20'000; ++round)
    {
        Bytes bytes = Talk;
        // The first four frames take 5 + 4 + 8 + 3 = 20 bytes and the long one has a header of 4,
        // so the first 40 bytes hold every header, where damage does most.
        for (int flips = 0; flips < 3; ++flips)
            bytes[random() % 40] = static_cast<std::byte>(random());
        Reader reader(1000);
        reader.Add(bytes);
        while (const auto frame = reader.Take())
            ASSERT_LE(frame->payload.size(), 1000U);
    }
}

TEST(WebSocket, OnlyTheRightAnswerUpgradesTheLine)
{
    // The example of the protocol's own document
    const std::string key = "dGhlIHNhbXBsZSBub25jZQ==", head = "HTTP/1.1 101 Switching Protocols\r\nupgrade: WebSocket\r\n"
                                                               "Sec-WebSocket-Accept: s3pPLMBiTxaQ9kYGzzhZRbK+xOo=\r\n";
    // The header's name in small letters and the capitals in its value must not matter.
    EXPECT_TRUE(GetIsUpgraded(head, key));
    EXPECT_FALSE(GetIsUpgraded(head, "AAAAAAAAAAAAAAAAAAAAAA=="));
    EXPECT_FALSE(GetIsUpgraded("HTTP/1.1 200 OK\r\n", key));
}

TEST(WebSocket, AProxyLeadsToTheServer)
{
    std::promise<std::string> asked;
    LocalServer               proxy([&asked](const std::string& request) {
        asked.set_value(request.substr(0, request.find("\r\n")));
        return LocalServer::MakeAnswer("", "403 Forbidden");
    });
    // Set before the WebSocket is made, which has to find it there.
    setenv("http_proxy", proxy.GetAddress().c_str(), 1);
    const WebSocket line({ .address = "http://server.example:8017/rooms" });
    auto            request = asked.get_future();
    const bool      isAsked = request.wait_for(std::chrono::seconds(10)) == std::future_status::ready;
    // Taken back before the ASSERT, which may leave the test, so that later tests don't use the
    // proxy.
    unsetenv("http_proxy");
    ASSERT_TRUE(isAsked);
    // The proxy is asked for a tunnel to host and port, and doesn't hear of the path.
    EXPECT_EQ(request.get(), "CONNECT server.example:8017 HTTP/1.1");
}
