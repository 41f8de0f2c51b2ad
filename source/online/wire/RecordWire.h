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

// Each kind of decision must be known: the other device would wait for it.
std::optional<Message>     Pack(const ReplayEntry& entry);
// None for any other event, and for a decision that no match could have made.
std::optional<ReplayEntry> Unpack(const Protocol::Table& data);

// How a ball has ended, and the luck of the next one
using Outcome = std::pair<BallOutcome, RoleValues>;
Protocol::Table        PackOutcome(const Outcome& outcome);
std::optional<Outcome> UnpackOutcome(const Protocol::Table& data);

// Of the records that devices send each other. Their values travel without names, so only games with the same records can play
// together.
std::string GetFingerprint();

std::optional<RoleValues> ReadLuck(const Protocol::Table& data, const char* key);
}
