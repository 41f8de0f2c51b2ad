#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The client's side of the WebSocket protocol (RFC 6455), without a socket: converts between bytes and messages.
namespace WebSocketFrames
{
enum class Kind : std::uint8_t { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 };

struct Frame
{
    Kind  kind = Kind::Binary;
    Bytes payload;
};

// Clients must mask their data, so that proxies can't mistake it for something else.
Bytes Encode(Kind kind, BytesView payload, const std::array<std::byte, 4>& mask);

std::string        MakeUpgradeRequest(std::string_view host, std::string_view path, std::string_view key);
// Whether the header of the server's answer is correct for this key.
[[nodiscard]] bool GetIsUpgraded(std::string_view head, std::string_view key);

// Combines the server's frames into messages.
class Reader
{
public:
    explicit Reader(std::size_t largestMessage)
        : m_LargestMessage(largestMessage)
    {}

    void Add(BytesView bytes) { m_Bytes.insert(m_Bytes.end(), bytes.begin(), bytes.end()); }

    // The next complete message, or a control frame that came in between. None until more bytes arrive.
    std::optional<Frame> Take();
    // True if the server has violated the protocol or sent too much. Then no more messages can be read.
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
