#pragma once

#include "match/gameplay/ReplayData.h"
#include "online/rooms/RoomClient.h"

#include <optional>

struct InGameDataPrefs;

// Sends the record of a ball to the other devices, one event for each decision.
namespace RecordWire
{
struct Message
{
    std::uint8_t    code = 0;
    Protocol::Table data;
};

// The kind of the decision must be registered, or the other device would wait for it.
std::optional<Message>     Pack(const ReplayEntry& entry);
// None if it is another event, or if the decision isn't possible in a match.
std::optional<ReplayEntry> Unpack(const Protocol::Table& data);

// The outcome of a ball, and the random values of the next one
using Outcome = std::pair<BallOutcome, RoleValues>;
Protocol::Table        PackOutcome(const Outcome& outcome);
std::optional<Outcome> UnpackOutcome(const Protocol::Table& data);

// A hash of all records that devices send each other. Their values are sent without names, so only games with equal records can
// play together.
std::string GetFingerprint();

std::optional<RoleValues> ReadLuck(const Protocol::Table& data, const char* key);

// Whether each enumeration of a match that comes from another device has a valid value. Others would read beyond the end of tables.
bool GetAreNamed(const InGameDataPrefs& match);
}
