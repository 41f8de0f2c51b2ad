#pragma once

#include "protocol/RoomMessage.h"

// The game's match types that the server tells apart.
namespace MatchTypeFlag
{
inline constexpr std::int32_t Friendly = 16, PremiumFriendly = 32, Contest = 64, Coop = 128, TwoAgainstTwo = 256;
}

struct Entrant
{
    std::string       account;
    int               side    = 0;                           // 0 or 1. In co-op both players are on side 0
    int               tier    = 0;                           // of a two-against-two room
    Protocol::Verdict verdict = Protocol::Verdict::Pending;  // first as claimed, then as given
};
using Entrants = std::vector<Entrant>;

// Devices play the match; the server only judges what they say of it. Each function turns the claims into verdicts.
namespace Referee
{
// Claims that fit each other stand, and others make it no result. False while one is missing.
[[nodiscard]] bool JudgeClaims(Entrants& entrants);
// The whole side of a player who forfeits, leaves or stays away has lost. If his opponents have seen the end, what they claim stands.
void               JudgeDeparture(Entrants& entrants, const std::string& account);
void               GiveToAll(Entrants& entrants, Protocol::Verdict verdict);

bool GetIsWin(Protocol::Verdict verdict);
}
