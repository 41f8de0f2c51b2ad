/*
 * Writes an event's table as one line of text. PayloadToText walks the entries and joins a key
 * from WriteKey with a value from WriteValue, which names the two sorts of states and passes the
 * rest to the Write overload for its type. A nested table leads back to PayloadToText, so the same
 * rules hold at each depth.
 */
#include "online/wire/PayloadText.h"

#include "engine/reflection/Reflect.h"
#include "online/wire/MLEventCodes.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

// ToText in WriteValue needs these lists for the names of states, so a new state in either
// enumeration belongs here too.
REFLECT_ENUM(MLState, kNone, kConnectingToMasterServer, kFetchingExistingGameDetails, KRestartingGame, kMatchMaking,
             kMasterIDReceived, kRankedTeamExchange, kGroupPlayers2pvs2p, kGroupPlayers2pvs2pExitState, kSelectTeam,
             kMatchSettings, kSquadSelection, kMatchDetails, kTossSelection, kTossSelectionExitState, kPlayerSelection,
             kShowingCutScene, kResetGamePlayCycle, kForceDeadBall, kGamePlay, kReplay, kGameEnd)
REFLECT_ENUM(MLInGameStates, kNone, kBowlingStarted, kBallReleased, kBatsmanAnimPlayed, kBatsmanShot, kKeeperEdgeParams,
             kBallAtFielderEnd, kBallAtKeeperEnd, kBallThrown, kOnStumpingTriggered, kResetGamePlay)

using namespace MLEventCodes;

namespace
{
std::string Write(std::monostate)
{
    return "null";
}

std::string Write(const Bytes& bytes)
{
    return fmt::format("byte[{}]", bytes.size());
}

std::string Write(const Protocol::Table& table)
{
    return PayloadToText(table);
}

// The overloads above are preferred for their own types; this template takes whatever else the
// variant holds.
std::string Write(const auto& plain)
{
    return fmt::format("{}", plain);
}

std::string WriteKey(const Protocol::Key& key)
{
    const std::string name  = std::visit([](const auto& plain) { return fmt::format("{}", plain); }, key);
    // The number is the position in Params, counted from 1, and not the letter: "RA" gives
    // PARAM_1, and "RS", which follows "RQ", gives PARAM_18.
    const auto        param = std::ranges::find(Params, name);
    if (param != std::end(Params))
        return fmt::format("PARAM_{}", param - Params + 1);
    return name == RAISE_EVENT_MESSAGE_ID     ? "M_ID"
           : name == RAISE_EVENT_INGAME_STATE ? "INGAME_STATE"
           : name == RAISE_EVENT_GAME_STATE   ? "GAME_STATE"
           : name == RAISE_EVENT_OLDEST_ID    ? "OLDEST_ID"
                                              : name;
}

std::string WriteValue(const Protocol::Entry& entry)
{
    const std::int32_t* number = std::get_if<std::int32_t>(&entry.value);
    if (number && entry.key == Protocol::Key(RAISE_EVENT_INGAME_STATE))
        return ToText(static_cast<MLInGameStates>(*number));
    if (number && entry.key == Protocol::Key(RAISE_EVENT_GAME_STATE))
        return ToText(static_cast<MLState>(*number));
    return std::visit([](const auto& value) { return Write(value); },
                      static_cast<const Protocol::Value::Variant&>(entry.value));
}
}

std::string PayloadToText(const Protocol::Table& payload)
{
    std::vector<std::string> parts;
    // The message's number goes to the front wherever it stood, and the others keep their order. A
    // table with nothing but a ping gives "{}".
    for (const Protocol::Entry& entry : payload.GetEntries())
        if (entry.key == Protocol::Key(RAISE_EVENT_MESSAGE_ID))
            parts.insert(parts.begin(), WriteKey(entry.key) + "=" + WriteValue(entry));
        else if (entry.key != Protocol::Key(RAISE_EVENT_PING))
            parts.push_back(WriteKey(entry.key) + "=" + WriteValue(entry));
    return fmt::format("{{{}}}", fmt::join(parts, ", "));
}
