/*
 * Puts the kind as one byte before the encoded table and takes it off again; an empty or malformed
 * message gives nullopt.
 */
#include "protocol/RoomMessage.h"

namespace Protocol
{
Bytes Encode(const Message& message)
{
    Bytes bytes = Encode(message.fields);
    bytes.insert(bytes.begin(), static_cast<std::byte>(message.kind));
    return bytes;
}

std::optional<Message> DecodeMessage(BytesView bytes)
{
    std::optional<Table> fields = bytes.empty() ? std::nullopt : Decode(bytes.subspan(1));
    if (!fields)
        return std::nullopt;
    return Message{ static_cast<Kind>(bytes[0]), std::move(*fields) };
}
}
