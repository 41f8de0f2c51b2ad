/*
 * Turns payloads into masked client frames, and the server's byte stream back into whole messages.
 * A connection begins with MakeUpgradeRequest, and GetIsUpgraded checks the answer with the same
 * key. After that, received bytes go to Reader::Add, and Take is called until it returns none,
 * since one read can hold several frames. Take gets single frames from TakeFrame and joins their
 * payloads in m_Message. A violation ends in Break, and the reader then stays broken.
 */
#include "engine/net/WebSocketFrames.h"

#include "engine/Words.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace WebSocketFrames
{
namespace
{
constexpr std::byte     IsLastBit{ 0x80 }, ReservedBits{ 0x70 }, KindBits{ 0x0F }, IsMaskedBit{ 0x80 };
constexpr std::size_t   LongestShortLength = 125, ShortHeader = 2;
constexpr unsigned char LengthInTwoBytes = 126, LengthInEightBytes = 127;

bool GetIsControl(Kind kind)
{
    return kind >= Kind::Close;
}

bool GetIsKnown(Kind kind)
{
    return kind <= Kind::Binary || (kind >= Kind::Close && kind <= Kind::Pong);
}

// The answer that shows that the server has understood this very key: SHA-1 of the key and the
// protocol's fixed suffix, in Base64.
std::string GetAcceptance(std::string_view key)
{
    return ToBase64(Crypto::Sha1(AsBytes(std::string(key) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11")));
}

// The value of a header; empty if it is missing.
std::string_view FindValue(std::string_view head, std::string_view name)
{
    // Starts at the first line break, which skips the status line.
    for (std::size_t at = head.find("\r\n"); at != std::string_view::npos; at = head.find("\r\n", at))
    {
        at += 2;
        const std::string_view line  = head.substr(at, head.find("\r\n", at) - at);
        const std::size_t      colon = std::min(line.find(':'), line.size());
        if (!GetIsSameWord(line.substr(0, colon), name))
            continue;
        const std::size_t first = line.find_first_not_of(" \t:", colon);
        return first == std::string_view::npos ? "" : line.substr(first, line.find_last_not_of(" \t") + 1 - first);
    }
    return {};
}
}

Bytes Encode(Kind kind, BytesView payload, const std::array<std::byte, 4>& mask)
{
    // The last-frame bit is set for any size, because a message is sent as one frame.
    Bytes      frame{ IsLastBit | static_cast<std::byte>(kind) };
    const auto addLength = [&](unsigned char sign, int bytes) {
        frame.push_back(IsMaskedBit | static_cast<std::byte>(sign));
        for (int i = bytes; i-- > 0;)
            frame.push_back(static_cast<std::byte>(payload.size() >> (8 * i)));
    };
    // Uses the shortest form that fits, as the protocol demands: 100 bytes give the single length
    // byte 100, while 300 bytes give 126 and then 0x01 0x2C, highest byte first.
    if (payload.size() <= LongestShortLength)
        addLength(static_cast<unsigned char>(payload.size()), 0);
    else if (payload.size() <= 0xFFFF)
        addLength(LengthInTwoBytes, 2);
    else
        addLength(LengthInEightBytes, 8);

    frame.insert(frame.end(), mask.begin(), mask.end());
    frame.reserve(frame.size() + payload.size());
    for (std::size_t i = 0; i < payload.size(); ++i)
        frame.push_back(payload[i] ^ mask[i % mask.size()]);
    return frame;
}

std::string MakeUpgradeRequest(std::string_view host, std::string_view path, std::string_view key)
{
    return fmt::format("GET {} HTTP/1.1\r\nHost: {}\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                       "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: {}\r\n\r\n",
                       path, host, key);
}

bool GetIsUpgraded(std::string_view head, std::string_view key)
{
    return head.starts_with("HTTP/1.1 101") && GetIsSameWord(FindValue(head, "Upgrade"), "websocket") &&
           FindValue(head, "Sec-WebSocket-Accept") == GetAcceptance(key);
}

std::optional<Frame> Reader::Break()
{
    m_IsBroken = true;
    m_Bytes.clear();
    m_Message.reset();
    return std::nullopt;
}

// Removes a frame from m_Bytes once all of it has arrived. Until then nothing is consumed, and the
// next call parses the header again. None can also mean that the reader is broken.
std::optional<Frame> Reader::TakeFrame(bool& isLast)
{
    if (m_IsBroken || m_Bytes.size() < ShortHeader)
        return std::nullopt;
    const Kind kind = static_cast<Kind>(m_Bytes[0] & KindBits);
    isLast          = (m_Bytes[0] & IsLastBit) != std::byte{};
    const auto sign = std::to_integer<unsigned char>(m_Bytes[1]);
    // Frames from a server are never masked.
    if ((m_Bytes[0] & ReservedBits) != std::byte{} || (m_Bytes[1] & IsMaskedBit) != std::byte{} || !GetIsKnown(kind) ||
        (GetIsControl(kind) && (!isLast || sign > LongestShortLength)))
        return Break();

    const std::size_t lengthBytes = sign == LengthInTwoBytes ? 2 : sign == LengthInEightBytes ? 8 : 0;
    if (m_Bytes.size() < ShortHeader + lengthBytes)
        return std::nullopt;
    std::uint64_t length = lengthBytes == 0 ? sign : 0;
    for (std::size_t i = 0; i < lengthBytes; ++i)
        length = length << 8 | std::to_integer<std::uint64_t>(m_Bytes[ShortHeader + i]);
    // Checked before the payload arrives, so that a huge length is refused without collecting it.
    // With a limit of 1000 and 700 bytes joined so far, a continuation may bring 300. The
    // subtraction can't wrap, as the parts in m_Message have passed this same check.
    if (length > m_LargestMessage - (m_Message && !GetIsControl(kind) ? m_Message->payload.size() : 0))
        return Break();

    const auto first = m_Bytes.begin() + static_cast<std::ptrdiff_t>(ShortHeader + lengthBytes);
    if (static_cast<std::uint64_t>(m_Bytes.end() - first) < length)
        return std::nullopt;
    const auto last = first + static_cast<std::ptrdiff_t>(length);
    Frame      frame{ kind, Bytes(first, last) };
    m_Bytes.erase(m_Bytes.begin(), last);
    return frame;
}

std::optional<Frame> Reader::Take()
{
    bool isLast = false;
    while (std::optional<Frame> frame = TakeFrame(isLast))
    {
        // Control frames may come between the parts of a message, so they are returned at once and
        // leave m_Message as it is.
        if (GetIsControl(frame->kind))
            return frame;
        // The first frame of a message has its kind, the others are continuations.
        if (m_Message.has_value() != (frame->kind == Kind::Continuation))
            return Break();
        if (m_Message)
            m_Message->payload.insert(m_Message->payload.end(), frame->payload.begin(), frame->payload.end());
        else
            m_Message = std::move(frame);
        // Empties m_Message, so that the next data frame has to start a new message.
        if (isLast)
            return std::exchange(m_Message, std::nullopt);
    }
    return std::nullopt;
}
}
