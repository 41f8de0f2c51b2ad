#include "server/rooms/Referee.h"

#include <algorithm>
#include <utility>

using Protocol::Verdict;

namespace
{
// The claim that the other side must make. None for verdicts that players can't claim.
std::optional<Verdict> GetMirror(Verdict claim)
{
    switch (claim)
    {
    case Verdict::WonByWickets: return Verdict::LostByWickets;
    case Verdict::LostByWickets: return Verdict::WonByWickets;
    case Verdict::WonByRuns: return Verdict::LostByRuns;
    case Verdict::LostByRuns: return Verdict::WonByRuns;
    case Verdict::Tie: return Verdict::Tie;
    case Verdict::PlayerDisconnected: return Verdict::OpponentDisconnected;
    case Verdict::OpponentDisconnected: return Verdict::PlayerDisconnected;
    case Verdict::NoResult: return Verdict::NoResult;
    default: return std::nullopt;
    }
}

// Judges as if all without a claim agreed with this one.
void JudgeByClaim(Entrants& entrants, const Entrant claimant)
{
    for (Entrant& entrant : entrants)
        if (entrant.verdict == Verdict::Pending)
            entrant.verdict =
                entrant.side == claimant.side ? claimant.verdict : GetMirror(claimant.verdict).value_or(Verdict::NoResult);
    [[maybe_unused]] const bool isComplete = Referee::JudgeClaims(entrants);
}
}

bool Referee::JudgeClaims(Entrants& entrants)
{
    if (entrants.empty() || std::ranges::count(entrants, Verdict::Pending, &Entrant::verdict) > 0)
        return false;
    const Entrant                first  = entrants.front();
    const std::optional<Verdict> mirror = GetMirror(first.verdict);
    const auto                   fits   = [&](const Entrant& other) {
        return other.verdict == (other.side == first.side ? first.verdict : *mirror);
    };
    if (!mirror || !std::ranges::all_of(entrants, fits))
        for (Entrant& entrant : entrants)
            entrant.contradicted = std::exchange(entrant.verdict, Verdict::NoResult);
    return true;
}

void Referee::JudgeDeparture(Entrants& entrants, const std::string& account)
{
    const auto departed = std::ranges::find(entrants, account, &Entrant::account);
    if (departed == entrants.end())
        return GiveToAll(entrants, Verdict::NoResult);
    // Claims of his own side don't count, or partners could claim a win and leave. Without human opponents, as in co-op
    // matches, they do.
    const int  side         = departed->side;
    const bool hasOpponents = std::ranges::any_of(entrants, [&](const Entrant& entrant) { return entrant.side != side; });
    const auto claimant     = std::ranges::find_if(entrants, [&](const Entrant& entrant) {
        return entrant.verdict != Verdict::Pending && (!hasOpponents || entrant.side != side) &&
               entrant.verdict != Verdict::OpponentDisconnected;
    });
    if (claimant != entrants.end())
        return JudgeByClaim(entrants, *claimant);
    for (Entrant& entrant : entrants)
        entrant.verdict = entrant.side == side ? Verdict::PlayerDisconnected : Verdict::OpponentDisconnected;
}

void Referee::JudgeWithout(Entrants& entrants, std::span<const std::string> distrusted)
{
    const auto isTrusted = [&](const Entrant& entrant) { return std::ranges::count(distrusted, entrant.account) == 0; };
    const auto claimant  = std::ranges::find_if(entrants, isTrusted);
    if (claimant == entrants.end())
        return;
    for (Entrant& entrant : entrants)
        entrant.verdict = isTrusted(entrant) ? std::exchange(entrant.contradicted, {}).value() : Verdict::Pending;
    JudgeByClaim(entrants, *claimant);
}

void Referee::GiveToAll(Entrants& entrants, Verdict verdict)
{
    for (Entrant& entrant : entrants)
        entrant.verdict = verdict;
}

bool Referee::GetIsWin(Verdict verdict)
{
    return verdict == Verdict::WonByWickets || verdict == Verdict::WonByRuns || verdict == Verdict::OpponentDisconnected;
}
