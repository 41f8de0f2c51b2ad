/*
 * Saves the match in progress and brings it back only if play can go on from it. Writing and
 * reading both take their document from GetMatchDocument, so a save is found as long as the match
 * terms lead to the same document. What is read passes through GetIsPlayable, which looks at plain
 * numbers first, then at the elevens, and last at the players in the middle.
 */
#include "match/gameplay/MatchSave.h"

#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"

namespace
{
constexpr int Players   = std::tuple_size_v<BattingOrder>;
constexpr int MostOvers = 1000;

// Each place must occur exactly once. The copy is sorted and compared with 0, 1, 2 and so on: an
// order with 0, 1, 1, 3 fails at place 2.
bool GetIsOrder(BattingOrder order)
{
    std::ranges::sort(order);
    for (int place = 0; place < Players; ++place)
        if (order[static_cast<std::size_t>(place)] != place)
            return false;
    return true;
}

bool GetHasElevens(const MatchInfo& match)
{
    const auto areElevens = [](const auto&... records) { return ((records.size() == Players) && ...); };
    // The second set of figures is only made when the third innings begins, so it is looked at
    // from index 2 on. The batting orders are complete from the start.
    return areElevens(match.userPlayerDetails, match.opponentPlayerDetails, match.userBatsmenStats, match.opponentBatsmenStats,
                      match.userBowlerStats, match.opponentBowlerStats) &&
           (match.currentInningsIndex < 2 ||
            areElevens(match.userBatsmenStats2ndInnings, match.opponentBatsmenStats2ndInnings, match.userBowlerStats2ndInnings,
                       match.opponentBowlerStats2ndInnings)) &&
           GetIsOrder(match.userteamBattingOrder) && GetIsOrder(match.userteamBattingOrder2ndInnings) &&
           GetIsOrder(match.opponentteamBattingOrder);
}

// All chosen players exist, or there is still somebody to choose.
bool GetIsMiddleSound(const MatchInfo& match)
{
    // With no batsmen chosen, somebody must be left to come in, unless the innings is over.
    const bool hasBatsmen = match.isBatsmanSelected ? match.GetStriker() && match.GetNonStriker()
                                                    : GetNextBatsman(match) >= 0 || isInningsCompleted(match);
    return hasBatsmen && (!match.isBowlerSelected || match.GetCurrentBowler());
}
}

// A save may come from another device, or may have been changed by hand, so everything that play relies on is checked once.
bool GetIsPlayable(const MatchInfo& match)
{
    const auto isWithin = [](int number, int from, int end) { return number >= from && number < end; };
    const auto isSound  = [&](const InningsData& innings) {
        return isWithin(innings.TeamBallsFaced, 0, MostOvers * BallsPerOver) && isWithin(innings.TeamWickets, 0, Players);
    };
    // The index comes first because the later checks ask about the current innings. The batting
    // order index may equal Players, one past the last place.
    return isWithin(match.currentInningsIndex, 0, static_cast<int>(match.inningsData.size())) &&
           isWithin(match.currentBattingOrderIndex, 0, Players + 1) && isWithin(match.laws.overs, 1, MostOvers) &&
           match.userTeam != match.opponentTeam && std::ranges::all_of(match.inningsData, isSound) && GetHasElevens(match) &&
           GetIsMiddleSound(match) && (!match.unscoredBall || (match.isBatsmanSelected && match.isBowlerSelected));
}

DocumentOptions GetMatchDocument()
{
    const MatchKind&  kind = GameContext::Get().GetMatchTerms().kind;
    const std::string slot = kind.GetSaveSlot();
    // A kind without a save slot is saved under the name of its game mode.
    return { .customName = slot.empty() ? ToText(kind.gameMode) : slot, .match = kind };
}

bool SaveMatch(const MatchInfo& match)
{
    return GamePrefsManager::Instance().Save<InGameDataPrefs>(match, GetMatchDocument());
}

std::optional<MatchInfo> LoadMatch()
{
    std::optional<InGameDataPrefs> saved = GamePrefsManager::Instance().Load<InGameDataPrefs>(GetMatchDocument());
    if (!saved)
        return {};
    MatchInfo match(std::move(*saved));
    // A refused save looks like a missing one to the caller.
    if (GetIsPlayable(match))
        return match;
    Log::Error("The saved match is incomplete: a new one begins.");
    return {};
}
