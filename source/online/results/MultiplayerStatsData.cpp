/*
 * Keeps the player's statistics of online matches in one saved document. Each change loads the
 * whole document, alters the copy and saves it again. A match is counted in two steps: CountStart
 * when it begins, and CountEnd when its result is known. In between, ReadFigures condenses the
 * match into figures that travel with the stake, so CountEnd doesn't need the match itself.
 * Matches of the types COOP and _2PVS2P are left out of both counts.
 */
#include "online/results/MultiplayerStatsData.h"

#include "core/defines/ManagerTypes.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/MatchInfo.h"
#include "online/ranked/RankedEleven.h"
#include "user/profile/OnlineStake.h"

using Defines::MatchType;

REFLECT(OnlineResults)
{
    FIELD(wonBattingFirst);
    FIELD(wonBattingSecond);
    FIELD(lostBattingFirst);
    FIELD(lostBattingSecond);
    FIELD(tied);
    FIELD(runsBattingFirst);
    FIELD(runsBattingSecond);
}
REFLECT(PitchData)
{
    FIELD(pitchType);
    FIELD(count);
}
REFLECT(StatsData::Kind)
{
    FIELD(twoOvers);
    FIELD(fiveOvers);
}
REFLECT(StatsData)
{
    FIELD(FiveOverPitchData);
    FIELD(TwoOverPitchData);
    FIELD(totalWicketsTaken);
    FIELD(totalFifties);
    FIELD(totalHundreds);
    FIELD(totalSixes);
    FIELD(totalFours);
    FIELD(matchesPlayed);
    FIELD(longestSix);
    FIELD(ranked);
    FIELD(unranked);
    FIELD(friendly);
}

namespace
{
const DocumentOptions StatsDocument{ .customName = "MPStats" };

bool GetCounts(MatchType match)
{
    return !Has(match, MatchType::COOP) && !Has(match, MatchType::_2PVS2P);
}

// Friendly types are tested first, so such a match can't reach the ranked figures. The reference
// points into the caller's copy, which still has to be saved.
StatsData::Kind& FindKind(StatsData& stats, MatchType match)
{
    using enum MatchType;
    if (Has(match, FRIENDLY) || Has(match, FRIENDLY_PREMIUM))
        return stats.friendly;
    return GetIsRankedMatch(match) ? stats.ranked : stats.unranked;
}

void CountPitch(std::vector<PitchData>& pitches, PitchType pitch)
{
    const auto known = std::ranges::find(pitches, pitch, &PitchData::pitchType);
    if (known == pitches.end())
        pitches.push_back({ pitch, 1 });
    else
        ++known->count;
}

// The runs are added whatever the result. Everything except a win or a loss counts as a tie, so
// CountEnd must sort out matches without a result beforehand.
void CountResult(OnlineResults& results, MatchResult result, bool hasBattedFirst, int runs)
{
    (hasBattedFirst ? results.runsBattingFirst : results.runsBattingSecond) += runs;
    if (result == MatchResult::Won)
        ++(hasBattedFirst ? results.wonBattingFirst : results.wonBattingSecond);
    else if (result == MatchResult::Lose)
        ++(hasBattedFirst ? results.lostBattingFirst : results.lostBattingSecond);
    else
        ++results.tied;
}
}

// Returns a copy, with default values if nothing has been saved yet. Changes to it are lost
// without a Save.
StatsData MultiplayerStatsData::GetData()
{
    return GamePrefsManager::Instance().Load<StatsData>(StatsDocument).value_or(StatsData());
}

PitchType MultiplayerStatsData::GetPreferredPitch(int overs)
{
    const StatsData               stats   = GetData();
    const std::vector<PitchData>& pitches = overs == 2 ? stats.TwoOverPitchData : stats.FiveOverPitchData;
    const auto                    most    = std::ranges::max_element(pitches, {}, &PitchData::count);
    // No match on record, or a length other than 2 or 5 overs, gives None. If counts are equal,
    // the pitch that was played first wins: with 3, 5 and 5 it is the second.
    return most == pitches.end() || (overs != 2 && overs != 5) ? PitchType::None : most->pitchType;
}

void MultiplayerStatsData::CountStart(MatchType match, int overs, PitchType pitch)
{
    if (!GetCounts(match))
        return;
    StatsData stats = GetData();
    // Each length counts as a match played, but pitches are recorded only for 2 and 5 overs, the
    // lengths that GetPreferredPitch knows.
    ++stats.matchesPlayed;
    if (overs == 2)
        CountPitch(stats.TwoOverPitchData, pitch);
    else if (overs == 5)
        CountPitch(stats.FiveOverPitchData, pitch);
    GamePrefsManager::Instance().Save(stats, StatsDocument);
}

OnlineFigures MultiplayerStatsData::ReadFigures(MatchType match, const MatchInfo& info, float longestSix)
{
    constexpr int Fifty = 50, Hundred = 100;

    OnlineFigures figures{ .match          = match,
                           .hasBattedFirst = info.GetIsUserBatting(0),
                           .runs           = info.getTeamRuns(info.userTeam),
                           .longestSix     = longestSix };
    // Includes the innings in progress, so a match that was broken off has figures too. Boundaries
    // and batsmen are taken from the user's own innings, wickets from the others, since those are
    // the ones his team took.
    for (int i = 0; i <= info.currentInningsIndex; ++i)
    {
        const InningsData& innings = info.inningsData[static_cast<std::size_t>(i)];
        if (!info.GetIsUserBatting(i))
        {
            figures.wickets += innings.TeamWickets;
            continue;
        }
        figures.fours += innings.TotalFours;
        figures.sixes += innings.TotalSixes;
        for (const BatsmanStats& batsman : info.GetBatsmen(i))
            if (batsman.runScored >= Fifty)
                ++(batsman.runScored >= Hundred ? figures.hundreds : figures.fifties);
    }
    return figures;
}

void MultiplayerStatsData::CountEnd(const OnlineStake& stake, MatchResult result)
{
    const OnlineFigures& figures = stake.figures;
    // A match without a result adds nothing here, although CountStart has already counted it.
    // Wins, losses and ties together can therefore be fewer than matchesPlayed.
    if (figures.match == MatchType::NORMAL || !GetCounts(figures.match) || result == MatchResult::None)
        return;
    StatsData stats = GetData();
    stats.totalWicketsTaken += figures.wickets;
    stats.totalFours += figures.fours;
    stats.totalSixes += figures.sixes;
    stats.totalFifties += figures.fifties;
    stats.totalHundreds += figures.hundreds;
    // A record, not a sum: with 92 saved, a longest six of 88 changes nothing.
    stats.longestSix      = std::max(stats.longestSix, figures.longestSix);
    StatsData::Kind& kind = FindKind(stats, figures.match);
    // Works on a reference into stats, so it has to come before the Save. Every length other than
    // 2 overs goes to fiveOvers.
    CountResult(stake.overs == 2 ? kind.twoOvers : kind.fiveOvers, result, figures.hasBattedFirst, figures.runs);
    GamePrefsManager::Instance().Save(stats, StatsDocument);
}
