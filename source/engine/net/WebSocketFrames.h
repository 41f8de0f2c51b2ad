#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The WebSocket protocol (RFC 6455) as its client speaks it, without a socket: bytes in, messages out.
namespace WebSocketFrames
{
enum class Kind : std::uint8_t { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 };

struct Frame
{
    Kind  kind = Kind::Binary;
    Bytes payload;
};

// A client masks what it sends, so that no proxy between can be made to take it for something else.
Bytes Encode(Kind kind, BytesView payload, const std::array<std::byte, 4>& mask);

std::string        MakeUpgradeRequest(std::string_view host, std::string_view path, std::string_view key);
// Whether the head of the server's answer agrees, for that key.
[[nodiscard]] bool GetIsUpgraded(std::string_view head, std::string_view key);

// Puts the server's frames together.
class Reader
{
public:
    explicit Reader(std::size_t largestMessage)
        : m_LargestMessage(largestMessage)
    {}

    void Add(BytesView bytes) { m_Bytes.insert(m_Bytes.end(), bytes.begin(), bytes.end()); }

    // The next whole message, or the next control frame between its parts. None until more bytes have come.
    std::optional<Frame> Take();
    // The server breaks the protocol, or sends more than is allowed: there is nothing more to be had of it.
    bool                 GetIsBroken() const { return m_IsBroken; }

private:
    std::optional<Frame> TakeFrame(bool& isLast);
    std::optional<Frame> Break();

    std::size_t          m_LargestMessage;
    Bytes                m_Bytes;
    std::optional<Frame> m_Message;  // its parts so far
    bool                 m_IsBroken = false;
};
}
