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

bool GetIsLoss(Verdict verdict)
{
    return verdict == Verdict::LostByWickets || verdict == Verdict::LostByRuns || verdict == Verdict::PlayerDisconnected;
}
}

void Referee::Judge(Entrants& entrants)
{
    // A player who says that his side has lost is believed against his partner, who could otherwise claim a win and get his
    // stake back.
    const auto isAgreed = [&](const Entrant& claimant) {
        const std::optional<Verdict> mirror = GetMirror(claimant.verdict);
        return mirror && std::ranges::all_of(entrants, [&](const Entrant& other) {
                   return other.verdict == Verdict::Pending ||
                          (other.side == claimant.side ? other.verdict == claimant.verdict || GetIsLoss(claimant.verdict)
                                                       : other.verdict == *mirror);
               });
    };
    const auto agreed = std::ranges::find_if(entrants, isAgreed);
    if (agreed == entrants.end())
    {
        for (Entrant& entrant : entrants)
            if (const Verdict claim = std::exchange(entrant.verdict, Verdict::NoResult); claim != Verdict::Pending)
                entrant.contradicted = claim;
        return;
    }
    const Entrant claimant = *agreed;
    for (Entrant& entrant : entrants)
        entrant.verdict = entrant.side == claimant.side ? claimant.verdict : *GetMirror(claimant.verdict);
}

bool Referee::JudgeClaims(Entrants& entrants)
{
    if (entrants.empty() || std::ranges::count(entrants, Verdict::Pending, &Entrant::verdict) > 0)
        return false;
    Judge(entrants);
    return true;
}

void Referee::JudgeDeparture(Entrants& entrants, const std::string& account)
{
    using enum Verdict;
    const auto departed = std::ranges::find(entrants, account, &Entrant::account);
    if (departed == entrants.end())
        return GiveToAll(entrants, NoResult);
    const int  side         = departed->side;
    const bool hasOpponents = std::ranges::any_of(entrants, [&](const Entrant& entrant) { return entrant.side != side; });
    const bool isEnded      = std::ranges::any_of(entrants, [&](const Entrant& entrant) {
        return entrant.verdict != Pending && entrant.verdict != OpponentDisconnected && (!hasOpponents || entrant.side != side);
    });
    if (isEnded)
        return Judge(entrants);
    if (!hasOpponents)
        return GiveToAll(entrants, PlayerDisconnected);
    // Claims of his own side don't count, or partners could claim a win and leave. But if his partner has said before that it
    // was the opponents who gave up, perhaps because they showed him a forged score, the claims don't match.
    for (Entrant& entrant : entrants)
        if (entrant.side != side)
            entrant.verdict = OpponentDisconnected;
        else if (entrant.verdict != OpponentDisconnected)
            entrant.verdict = Pending;
    Judge(entrants);
}

void Referee::JudgeWithout(Entrants& entrants, std::span<const std::string> distrusted)
{
    // Nor are their partners believed, who only see that the others are gone.
    const auto isTrusted = [&](const Entrant& entrant) {
        return std::ranges::none_of(entrants, [&](const Entrant& other) {
            return other.side == entrant.side && std::ranges::count(distrusted, other.account) > 0;
        });
    };
    if (std::ranges::none_of(entrants, [&](const Entrant& entrant) { return entrant.contradicted && isTrusted(entrant); }))
        return;
    for (Entrant& entrant : entrants)
        entrant.verdict =
            isTrusted(entrant) ? std::exchange(entrant.contradicted, {}).value_or(Verdict::Pending) : Verdict::Pending;
    Judge(entrants);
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
