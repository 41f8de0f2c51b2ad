#pragma once

#include "protocol/RoomMessage.h"

#include <optional>
#include <span>

// The game's match types that matter to the server.
namespace MatchTypeFlag
{
inline constexpr std::int32_t Friendly = 16, PremiumFriendly = 32, Contest = 64, Coop = 128, TwoAgainstTwo = 256;

constexpr bool GetIsBetweenFriends(std::int32_t type)
{
    return type == Friendly || type == PremiumFriendly;
}
}

struct Entrant
{
    std::string       account;
    int               side      = 0;                           // 0 or 1. In co-op matches both players are on side 0
    int               tier      = 0;                           // of a two-against-two room
    Protocol::Verdict verdict   = Protocol::Verdict::Pending;  // first what the player claims, then the server's decision
    bool              isCounted = true;  // the verdict, for leaderboards and rewards: see MatchBook::Write

    std::optional<Protocol::Verdict> contradicted;  // what the player has claimed, if the claims didn't match
    int                              marks = 0;     // for a match that was called off: see Room::Blame
};
using Entrants = std::vector<Entrant>;

// The match runs on the players' devices; the server only judges their claims. Each function turns the claims into verdicts.
namespace Referee
{
// If the claims match, they become the verdicts; otherwise there is no result. If partners differ, the one who admits a defeat
// is believed. Returns false if a claim is missing.
[[nodiscard]] bool JudgeClaims(Entrants& entrants);
// Whoever has claimed nothing accepts what the others say.
void               Judge(Entrants& entrants);
// If a player forfeits, leaves or doesn't come back, his side has lost. If the opponents have already claimed a result, that
// counts.
void               JudgeDeparture(Entrants& entrants, const std::string& account);
// Call it if the claims didn't match: judges again, only by those of the others.
void               JudgeWithout(Entrants& entrants, std::span<const std::string> distrusted);
void               GiveToAll(Entrants& entrants, Protocol::Verdict verdict);

bool GetIsWin(Protocol::Verdict verdict);
}
