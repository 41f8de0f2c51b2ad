#pragma once

#include "match/gameplay/ReplayData.h"
#include "online/rooms/RoomClient.h"

#include <optional>

// A ball's record on its way to the other device, one event for each decision.
namespace RecordWire
{
struct Message
{
    std::uint8_t    code = 0;
    Protocol::Table data;
};

// None for what the other device decides for itself.
std::optional<Message>     Pack(const ReplayEntry& entry);
// None for any other event, and for a decision that no match could have made.
std::optional<ReplayEntry> Unpack(const Protocol::Table& data);

Protocol::Table            PackOutcome(const BallOutcome& outcome, const RoleValues& next);
std::optional<BallOutcome> UnpackOutcome(const Protocol::Table& data);
std::optional<RoleValues>  UnpackValues(const Protocol::Table& data);
}
