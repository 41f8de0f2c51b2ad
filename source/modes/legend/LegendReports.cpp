#include "modes/legend/LegendReports.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/MatchSettings.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/reflection/Type.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Revive.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendScenario.h"
#include "presentation/screens/MatchReports.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace
{
using Tail = AnalyticsEvent::Tail;

constexpr int FirstMatchId = 1;

std::string GetEraName()
{
    const LegendaryCampaignData* era = FindLegendaryCampaign(GameManager::Instance()->GetMatchKind().legendaryCampaignID);
    return era ? era->name : "";
}

// "Match number|scenario|era"
std::string GetLegendContext(const std::string& era = GetEraName())
{
    return fmt::format("{}|{}|{}", AnalyticsEvent::GetMatchNumber(), GameManager::Instance()->GetMatchKind().legendaryMatchID,
                       era);
}

std::string JoinTeams(const LegendaryMatchInfo& scenario, std::string LegendaryTeamInfo::* name, std::string_view between)
{
    const GameDataReader&    tables   = GameDataReader::Instance();
    const LegendaryTeamInfo* own      = tables.GetLegendaryTeamInfo(scenario.playerTeamId);
    const LegendaryTeamInfo* opponent = tables.GetLegendaryTeamInfo(scenario.opponentTeamId);
    return own && opponent ? fmt::format("{}{}{}", own->*name, between, opponent->*name) : "";
}

std::string GetPairing(const LegendaryMatchInfo& scenario)
{
    return JoinTeams(scenario, &LegendaryTeamInfo::jersyDisplayName, " Vs ");
}

void ReportOpened(const char* event, int matchId, bool isPlayable, bool isByMatchWin)
{
    const LegendaryMatchInfo* match = GameDataReader::Instance().GetLegendaryMatchInfo(matchId - 1);
    if (!match)
        return;
    const int price = match->unlockConditions.empty() ? 0 : match->unlockConditions.front().value;
    AnalyticsEvent::Instance().Send(event,
                                    { std::to_string(matchId), JoinTeams(*match, &LegendaryTeamInfo::abv, " vs "),
                                      match->isPremium ? "True" : "False", isPlayable ? "True" : "False",
                                      fmt::format("{}|{}", isByMatchWin ? "direct" : "watch_ad", price) },
                                    Tail::Full);
}
}

void ReportLegendMatchStart(const LegendaryMatchProgression& progress)
{
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    AnalyticsEvent::Instance().Send("legend_match_start",
                                    { GetLegendContext(), GetPairing(scenario), ToText(scenario.matchDifficulty),
                                      std::to_string(scenario.targetScore()), std::to_string(scenario.ballsToPlay()),
                                      progress.isCompleted ? "True" : "False" },
                                    Tail::Full);
}

void ReportLegendMatchEnd(const MatchInfo& match, const LegendaryMatchProgression& progress, bool isWon)
{
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    const InningsData&        innings  = match.GetInnings();
    AnalyticsEvent::Instance().Send(
        "Legend_Match_End",
        { GetLegendContext(), GetPairing(scenario), ToText(scenario.matchDifficulty), progress.isNewMatch ? "new" : "continue",
          fmt::format("{}|{}", innings.TotalRuns - scenario.matchStartScore(), scenario.targetScore()),
          std::to_string(isWon ? innings.TeamBallsFaced - scenario.totalBallsPlayedByTeam : GetBallsLeft(match)),
          std::to_string(innings.noOfBallMiss), std::to_string(innings.TotalFours), std::to_string(innings.TotalSixes),
          std::to_string(innings.noOfLoftShots), std::to_string(innings.noOfStrokeShots), std::to_string(innings.noOfPushShots),
          isWon ? "WON" : "LOSE", std::to_string(progress.totalRevivesDone), std::to_string(progress.totalRetrys) },
        Tail::Full);
}

void ReportBall(const MatchInfo& match, const BallOutcome& ball, const LegendaryMatchProgression& progress,
                const std::string& lastShot)
{
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    const int                 runs     = match.GetInnings().TotalRuns;
    const int                 target   = scenario.matchStartScore() + scenario.targetScore();
    const BowlerStats*        bowler   = match.GetCurrentBowler();
    AnalyticsEvent::Instance().Send(
        "legend_first_match",
        { fmt::format("{}|{}", scenario.matchId, Utf8::ToUpper(GetEraName())), GetPairing(scenario),
          GameManager::Instance()->GetMatchSettings()->difficulty, "false", fmt::format("{}|{}", runs, target),
          fmt::format("{}|{}", target - runs, GetBallsLeft(match)), "", "batting",
          std::to_string(match.GetInnings().TeamBallsFaced - scenario.totalBallsPlayedByTeam),
          bowler ? ToText(bowler->bowlingAnimType) : "", lastShot, std::to_string(ball.runs), "",
          std::to_string(progress.totalRevivesDone),
          ToText(ball.outEvent == BattingStatus::kNone ? BattingStatus::kOnStrikerEnd : ball.outEvent) },
        Tail::Full);
}

void ReportLegendRestart(bool isAgreed)
{
    AnalyticsEvent::Instance().Send("legendary_match_restart",
                                    { GetLegendContext(Utf8::ToUpper(GetEraName())), GetPairing(GetCurrentScenario()), "", "",
                                      isAgreed ? "True" : "False" },
                                    Tail::Full);
}

void ReportLegendExit(const LegendaryMatchProgression* progress)
{
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    AnalyticsEvent::Instance().Send("legendary_match_exit",
                                    { GetLegendContext(Utf8::ToUpper(GetEraName())) + "|" + GetEraName(), GetPairing(scenario),
                                      ToText(scenario.matchDifficulty), progress && progress->isNewMatch ? "NEW" : "CONTINUE",
                                      "TRUE" },
                                    Tail::Full);
}

void ReportLegendRevive(const MatchInfo& match, const ReviveReport& report, const LegendaryMatchProgression* progress)
{
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    const int                 needed   = scenario.matchStartScore() + scenario.targetScore() - match.GetInnings().TotalRuns;
    const int                 done     = report.offer.done;
    const auto*               bowler   = match.GetCurrentBowler();
    AnalyticsEvent::Instance().Send("legendary_revive",
                                    { GetLegendContext(Utf8::ToUpper(GetEraName())), GetPairing(scenario),
                                      ToText(scenario.matchDifficulty), progress && progress->isNewMatch ? "new" : "continue",
                                      std::to_string(needed), std::to_string(GetBallsLeft(match)),
                                      std::to_string(done + (report.isRevived ? 1 : 0)), report.isRevived ? "True" : "False",
                                      report.result, bowler ? ToText(bowler->bowlingAnimType) : "", report.lastShot,
                                      std::to_string(match.iScoreInLastBall), "", std::to_string(done), report.dismissal },
                                    Tail::Full, GetReviveCost(report.offer, report.result));
}

void ReportLegendPrematchVideo()
{
    AnalyticsEvent::Instance().Send("rv_watched", { ToText(AdPlacement::Prematchreward_Legendary), "1|1", GetLegendContext() },
                                    Tail::Full);
}

void ReportGuideBeforeMatch(const LegendaryMatchProgression& progress)
{
    if (GetCurrentScenario().matchId == FirstMatchId && !progress.isCompleted)
        AnalyticsEvent::Instance().FTUEEvents("step_30", "FTUE", false, "", "");
}

void ReportGuideAfterWin(bool isLeaving)
{
    const int match = GetCurrentScenario().matchId;
    if (match == FirstMatchId)
        AnalyticsEvent::Instance().FTUEEvents(
            isLeaving ? "step_32" : "step_31", "FTUE", false,
            fmt::format("Campaign_{}|Match_{}", GameManager::Instance()->GetMatchKind().legendaryCampaignID, match), "");
}

void ReportOpenedMatches(const OpenedMatches& opened, bool isByMatchWin)
{
    // Playing on opens the road ahead first; a video opens its own match first.
    if (isByMatchWin)
        ReportOpened("legend_node_unlock", opened.unlockable, false, isByMatchWin);
    ReportOpened("legend_match_unlock", opened.playable, true, isByMatchWin);
    if (!isByMatchWin)
        ReportOpened("legend_node_unlock", opened.unlockable, false, isByMatchWin);
}

void ReportUnlockVideo(const LegendaryMatchProgression& progress)
{
    AnalyticsEvent::Instance().Send("rv_watched",
                                    { ToText(AdPlacement::Unlockmatch_Legendary),
                                      fmt::format("{}|{}", progress.noOfUnlockAdWatched, progress.totalNoOfUnlockAd),
                                      AnalyticsEvent::GetMatchCount() },
                                    Tail::Full);
}
