#include "online/ranked/RankedTiers.h"

#include "engine/Log.h"
#include "engine/Math.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/text/Utf8.h"

#include <algorithm>
#include <fmt/format.h>

REFLECT_ENUM(RankedResult, WON_BY_WICKETS, LOST_BY_WICKETS, WON_BY_RUNS, LOST_BY_RUNS, TIE, PLAYER_DISCONNECT, OPP_DISSCONNECT,
             NO_RESULT)

namespace
{
bool GetIsByRank(const PlayerTierDatum& tier)
{
    return tier.minRequiredRank != -1 && tier.maxRequiredRank != -1;
}

// Null, with a message in the log, if the table doesn't have this tier.
const PlayerTierDatum* GetTierDatum(const PlayerTierData& table, int tier)
{
    const auto found = table.playerTierDictionary.find(tier);
    if (found != table.playerTierDictionary.end())
        return &found->second;
    Log::Error(fmt::format("Requested tier {} does not exist.", tier));
    return nullptr;
}
}

// Ends at the first tier that depends on the rank: players without that rank stay in the tier below.
int RankedTiers::GetTier(const PlayerTierData& table, PlayerTierStatus status)
{
    int previous = 0;
    for (const auto& [number, tier] : table.playerTierDictionary)
    {
        if (GetIsByRank(tier))
            return tier.maxRequiredRank <= status.rank && status.rank <= tier.minRequiredRank ? number : previous;
        previous = number;
        if (tier.minPP <= status.exp && status.exp <= tier.maxPP)
            return number;
    }
    Log::Error(fmt::format("There is no tier defined for exp: {}& rank: {}", status.exp, status.rank));
    return -1;
}

int RankedTiers::GetNextTier(const PlayerTierData& table, int tier)
{
    const PlayerTierDatum* datum = GetTierDatum(table, tier);
    if (!datum)
        return -1;
    const int next = datum->minPP == datum->maxPP ? GetTier(table, { datum->maxPP, datum->maxRequiredRank - 1 })
                                                  : GetTier(table, { datum->maxPP + 1, -1 });
    return std::max(tier, next);  // nobody is better than the first
}

float RankedTiers::GetNormalizedProgress(const PlayerTierData& table, PlayerTierStatus status)
{
    const PlayerTierDatum* tier = GetTierDatum(table, GetTier(table, status));
    if (!tier)
        return 0;
    const bool isByRank = tier->minRequiredRank != -1;
    const int  from     = isByRank ? tier->minRequiredRank : tier->minPP;
    const int  to       = isByRank ? tier->maxRequiredRank : tier->maxPP;
    const int  at       = isByRank ? status.rank : status.exp;
    return from == to ? 0 : Clamp01(static_cast<float>(at - from) / static_cast<float>(to - from));
}

int RankedTiers::GetResultingExp(const PlayerTierData& table, PlayerTierStatus status, RankedResult result, int margin)
{
    const PlayerTierDatum* tier = GetTierDatum(table, GetTier(table, status));
    if (!tier)
        return status.exp;  // the log has the reason
    const auto getGain = [&](int perUnit) { return std::clamp(margin * perUnit, tier->minPPGainCap, tier->maxPPGainCap); };
    const auto getLoss = [&](int perUnit) { return std::clamp(margin * perUnit, tier->minPPLossCap, tier->maxPPLossCap); };
    const auto change  = [&]() -> int {
        switch (result)
        {
        case RankedResult::WON_BY_WICKETS: return getGain(tier->ppGainWicketMultiplier);
        case RankedResult::WON_BY_RUNS: return getGain(tier->ppGainRunMultiplier);
        case RankedResult::LOST_BY_WICKETS: return -getLoss(tier->ppLossWicketMultiplier);
        case RankedResult::LOST_BY_RUNS: return -getLoss(tier->ppLossRunMultiplier);
        case RankedResult::TIE: return tier->ppGainedOnTie;
        case RankedResult::PLAYER_DISCONNECT: return -tier->ppLossOnDissconnect;
        case RankedResult::OPP_DISSCONNECT: return tier->ppGainOnDissconnect;
        case RankedResult::NO_RESULT: return -status.exp;
        }
        return 0;
    };
    return std::max(status.exp + change(), 0);
}

int RankedTiers::GetLeaderBoardTier(const LeaderBoardTierData& table, int place)
{
    if (!table.leaderBoardTierLookup.empty() && place >= table.leaderBoardTierLookup.rbegin()->second.minRanking)
        return table.leaderBoardTierLookup.rbegin()->first;
    for (const auto& [number, tier] : table.leaderBoardTierLookup)
        if (tier.maxRanking <= place && place <= tier.minRanking)
            return number;
    return -1;
}

int RankedTiers::GetRankingWithinTier(const LeaderBoardTierData& table, int place, int tier, std::string& tierName)
{
    const auto found = table.leaderBoardTierLookup.find(tier);
    if (found == table.leaderBoardTierLookup.end() || std::next(found) == table.leaderBoardTierLookup.end())
    {
        tierName = "UNRANKED";
        return place;
    }
    tierName = Utf8::ToUpper(found->second.leaderBoardCatagory);
    return place - found->second.maxRanking;
}

int LeaderBoardStats::GetScore() const
{
    if (matchesPlayed == 0)
        return -1;
    const float perMatch = static_cast<float>(exp + runsScored + matchesWon) / static_cast<float>(matchesPlayed);
    return static_cast<int>(perMatch * 10000) + wicketsTaken;
}
