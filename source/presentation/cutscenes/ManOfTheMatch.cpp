/*
 * Picks the player with the highest sum of batting and bowling values. getManOfTheMatch settles
 * which sides may provide him, FindCandidates adds up the values of their players by id over all
 * innings, and the best id is then looked up in the player lists of the same sides.
 */
#include "presentation/cutscenes/ManOfTheMatch.h"

#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"

#include <algorithm>

namespace
{
struct PlayerValue
{
    int   playerId    = 0;
    float playerValue = 0;
};

// Thirty runs are worth 1, in a Test sixty. A Test score above 100 earns a bonus of 1 and 0.75 for
// each full fifty beyond: 160 runs give 2.67 + 1.75 = 4.42. Exactly 100 earns none.
float GetBattingValue(int runs, bool isTest)
{
    if (!isTest)
        return static_cast<float>(runs) / 30;
    const int   fiftiesBeyondHundred = (runs - 100) / 50;
    const float bonus                = runs > 100 ? 1 + 0.75f * static_cast<float>(fiftiesBeyondHundred) : 0;
    return static_cast<float>(runs) / 60 + bonus;
}

// Two wickets are worth 1. In a Test, the bonus starts at five wickets: seven give 3.5 + 1 + 2 *
// 0.5 = 5.5.
float GetBowlingValue(int wickets, bool isTest)
{
    const float bonus = isTest && wickets >= 5 ? 1 + 0.5f * static_cast<float>(wickets - 5) : 0;
    return 0.5f * static_cast<float>(wickets) + bonus;
}

// Each id has one entry, so runs and wickets of an all-rounder add up. New entries go to the end,
// which keeps the order that decides between equals.
void AddValue(std::vector<PlayerValue>& candidates, int playerId, float value)
{
    const auto found = std::ranges::find(candidates, playerId, &PlayerValue::playerId);
    if (found == candidates.end())
        candidates.push_back({ playerId, value });
    else
        found->playerValue += value;
}

// All innings count, including those of a super over. Batsmen come first, so that a batsman wins against a bowler with the same
// value.
std::vector<PlayerValue> FindCandidates(const MatchInfo& match, bool withUsers, bool withOpponents)
{
    std::vector<const std::vector<BatsmanStats>*> batting;
    std::vector<const std::vector<BowlerStats>*>  bowling;
    if (withUsers)
    {
        batting = { &match.userBatsmenStats, &match.userBatsmenStats2ndInnings };
        bowling = { &match.userBowlerStats, &match.userBowlerStats2ndInnings };
    }
    if (withOpponents)
    {
        batting.insert(batting.end(), { &match.opponentBatsmenStats, &match.opponentBatsmenStats2ndInnings });
        bowling.insert(bowling.end(), { &match.opponentBowlerStats, &match.opponentBowlerStats2ndInnings });
    }

    const bool               isTest = match.laws.isTest;
    std::vector<PlayerValue> candidates;
    for (const auto* innings : batting)
        for (const BatsmanStats& batsman : *innings)
            AddValue(candidates, batsman.ID, GetBattingValue(batsman.runScored, isTest));
    for (const auto* innings : bowling)
        for (const BowlerStats& bowler : *innings)
            AddValue(candidates, bowler.ID, GetBowlingValue(bowler.wicketTaken, isTest));
    return candidates;
}
}

ManOfTheMatch getManOfTheMatch(const MatchInfo& match)
{
    // Uses the result, not the totals, because rain may have lowered the target.
    int winner = GetFinalResult(match).winner;
    if (winner < 0 && !match.laws.isTest)
        winner = match.inningsData[0].teamId_Batting;

    // A side is left out only if the other one has won. A drawn Test keeps its negative winner,
    // which equals neither team, so both sides take part.
    const std::vector<PlayerValue> candidates = FindCandidates(match, winner != match.opponentTeam, winner != match.userTeam);
    if (candidates.empty())
        return {};
    // Of several equal values max_element returns the first, so the order of the candidates
    // matters. The list must not be empty here.
    const int best = std::ranges::max_element(candidates, {}, &PlayerValue::playerValue)->playerId;
    // Repeats the choice of sides from above, so that a loser with the same id isn't returned. The
    // pointer leads into `match` and lives no longer than its lists.
    for (const bool isUsers : { true, false })
        if (winner != (isUsers ? match.opponentTeam : match.userTeam))
            for (const PlayerDetails& player : isUsers ? match.userPlayerDetails : match.opponentPlayerDetails)
                if (player.ID == best)
                    return { &player, isUsers };
    return {};
}
