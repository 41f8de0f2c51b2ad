#include "presentation/screens/MatchReports.h"

#include "core/defines/MatchSettings.h"
#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Type.h"
#include "match/ball/Ball.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/Revive.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace
{
constexpr std::array  ReportedInnings{ "first", "second", "third", "fourth" };
constexpr std::size_t InningsNameSlot = 16;

enum class MatchFamily { Other, QuickMatch, Test, SuperOver, Tournament, Online };

// Prefixes of the events' names.
constexpr std::array FamilyNames{ "", "quick_match", "test_match", "super_over", "tournament_match", "multiplayer_match" };

// Other: modes with their own events.
MatchFamily GetMatchFamily()
{
    const GameManager* game = GameManager::Instance();
    if (!game || !game->GetMatchSettings())
        return MatchFamily::Other;
    if (!game->IsSinglePlayer())
        return MatchFamily::Online;
    switch (game->GetGameMode())
    {
    case Defines::GameMode::SUPER_OVER: return MatchFamily::SuperOver;
    case Defines::GameMode::TOURNAMENT: return MatchFamily::Tournament;
    case Defines::GameMode::QUICK_MATCH:
        return game->GetMatchType() == Defines::MatchType::TEST_MATCH ? MatchFamily::Test : MatchFamily::QuickMatch;
    default: return MatchFamily::Other;
    }
}

std::string GetEventName(MatchFamily family, std::string_view event)
{
    return fmt::format("{}_{}", FamilyNames[static_cast<std::size_t>(family)], event);
}

std::string GetReportedDifficulty()
{
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* settings = game ? game->GetMatchSettings() : nullptr;
    return settings ? settings->difficulty : "";
}

const char* ToReportedFlag(bool value)
{
    return value ? "True" : "False";
}

std::string UserFallOfWickets(const InningsData& innings)
{
    std::string text;
    int         wicket = 0;
    for (const int total : innings.FallOfWicket)
        text += total < 0 ? "0 - 0 | " : fmt::format("{} - {} | ", ++wicket, total);
    return text;
}

// In a Test, the sum of both innings; a super over after a tie doesn't count.
int SumOfSide(const MatchInfo& match, bool isUsers, int InningsData::* figure)
{
    int sum = 0;
    for (int innings = 0; innings <= (match.laws.isTest ? match.currentInningsIndex : 1); ++innings)
        if (match.GetIsUserBatting(innings) == isUsers)
            sum += match.inningsData[static_cast<std::size_t>(innings)].*figure;
    return sum;
}
}

// A ball that was let through has all three parts too: "EARLY||-1".
std::string DescribeLastShot(const GamePlayController& play)
{
    const Ball*            ball = play.GetBallController();
    const BatsmanShotData* shot = ball ? GameDataReader::Instance().GetBatsmanShotData(ball->GetCurrentShotIndex()) : nullptr;
    if (!shot)
        return fmt::format("{}||-1", ToText(ShotTiming::EARLY));
    return fmt::format("{}|{}|{}", ToText(ball->GetShotTiming()), shot->shotName, ball->GetCurrentShotIndex());
}

void ReportScoreCards(const MatchInfo& match)
{
    const MatchFamily family = GetMatchFamily();
    if (family == MatchFamily::Other || match.currentInningsIndex % 2 == 0)
        return;
    const int       last     = match.currentInningsIndex;
    const int       batting  = match.GetIsUserBatting() ? last : last - 1;
    const int       bowling  = match.GetIsUserBatting() ? last - 1 : last;
    const bool      isOnline = family == MatchFamily::Online;
    AnalyticsEvent& events   = AnalyticsEvent::Instance();

    std::vector<std::string> players;
    for (const BatsmanStats& one : match.GetBatsmen(batting))
        players.push_back(fmt::format("{}|{}|{}|{}|{}|{}|{}|{}", one.name, one.runScored, one.ballFaced, one.fours, one.sixes,
                                      one.bowledBy, one.caughtBy, one.stumpedBy));
    AnalyticsEvent::Record record = AnalyticsEvent::ListPlayers(players, 5);
    if (family != MatchFamily::Tournament)
        record[InningsNameSlot] = ReportedInnings[static_cast<std::size_t>(batting)];
    const std::string wickets = UserFallOfWickets(match.inningsData[static_cast<std::size_t>(batting)]);
    events.Send(GetEventName(family, "batting_Scoreboard"),
                { events.GetMatchContext(), events.GetFixture(), GetReportedDifficulty(),
                  isOnline ? AnalyticsEvent::GetVisitCount() + "|" + wickets : wickets },
                AnalyticsEvent::Tail::Full, record);

    players.clear();
    for (const BowlerStats& one : match.GetBowlers(bowling))
        players.push_back(fmt::format("{}|{}|{}", one.name, one.ballsBowled / BallsPerOver, one.wicketTaken));
    record = AnalyticsEvent::ListPlayers(players, isOnline ? 5 : 4);
    if (isOnline)
        record[4] = AnalyticsEvent::GetVisitCount();
    if (family != MatchFamily::Tournament)
        record[InningsNameSlot] = ReportedInnings[static_cast<std::size_t>(bowling)];
    const bool namesTeams = isOnline || family == MatchFamily::Tournament;
    events.Send(GetEventName(family, "bowling_Scoreboard"),
                { events.GetMatchContext(), namesTeams ? events.GetFixture() : ToText(GameManager::Instance()->GetMatchType()),
                  GetReportedDifficulty() },
                AnalyticsEvent::Tail::Full, record);
}

void ReportMatchEnd(const MatchInfo& match, const FinalResult& result, const std::string& status)
{
    const MatchFamily family = GetMatchFamily();
    if (family == MatchFamily::Other)
        return;
    const auto&       innings    = match.inningsData;
    const bool        isFollowOn = innings[2].teamId_Batting >= 0 && innings[2].teamId_Batting == innings[1].teamId_Batting;
    const std::string flags =
        family == MatchFamily::Test
            ? std::string(ToReportedFlag(isFollowOn)) + ToReportedFlag(std::ranges::any_of(innings, &InningsData::isDeclared))
            : ToReportedFlag(match.isSuperOverInProgress);
    const bool      isOnline = family == MatchFamily::Online;
    AnalyticsEvent& events   = AnalyticsEvent::Instance();
    std::string     context  = events.GetMatchContext() + "|" + flags;
    std::string     teams    = events.GetFixture();
    std::string     autoPlay = fmt::format("{}", match.numOfAutoplayDone > 0);
    if (family != MatchFamily::Tournament)
        autoPlay += fmt::format("|{}", match.laws.overs);
    const auto  users = [&match](int InningsData::* figure) { return std::to_string(SumOfSide(match, true, figure)); };
    std::string wickets =
        fmt::format("{}|{}", SumOfSide(match, false, &InningsData::TeamWickets), users(&InningsData::TeamWickets));
    if (isOnline)
    {
        context  = AnalyticsEvent::GetMatchNumber();
        teams    = events.isFriendsMode ? "true" : "false";
        autoPlay = AnalyticsEvent::GetVisitCount();
        wickets  = AnalyticsEvent::GetLeague();
    }
    const int   winner = result.winner;
    std::string reason = winner < 0 && !match.laws.isTest ? "" : ToText(result, winner == match.userTeam ? "USER" : "OPPONENT");
    if (isOnline && result.verdict == Verdict::Tied)
        reason = "MATCH DRAWN";  // online, a tie is a draw
    events.Send(GetEventName(family, "end"),
                { context, teams, (match.GetIsUserBatting(0) ? "Bat|" : "Bowl|") + GetReportedDifficulty(), autoPlay,
                  users(&InningsData::TotalRuns), users(&InningsData::TeamBallsFaced), users(&InningsData::noOfBallMiss),
                  users(&InningsData::TotalFours), users(&InningsData::TotalSixes), users(&InningsData::noOfLoftShots),
                  users(&InningsData::noOfStrokeShots), users(&InningsData::noOfPushShots), status, reason, wickets },
                AnalyticsEvent::Tail::Full);
}

void ReportRevive(GamePlayController& play, const ReviveOffer& offer, const std::string& result, bool isRevived)
{
    const MatchInfo* match = play.GetMatchInfo();
    if (!match || !match->GetCurrentBowler())
        return;
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    if (result == "reviveByAd")
        events.OnAutoplayCompleteAdAnalytics(ToText(offer.placement));
    const std::string lastShot = DescribeLastShot(play);
    if (play.GetMode().ReportRevive(*match, { offer, result, isRevived, lastShot, ToText(play.GetBallOutcome().outEvent) }))
        return;

    const GameManager& game        = *GameManager::Instance();
    const bool         isSuperOver = game.GetGameMode() == Defines::GameMode::SUPER_OVER;
    const bool         isTest      = game.GetMatchType() == Defines::MatchType::TEST_MATCH;
    events.Send(isSuperOver ? "so_revive"
                : isTest    ? "test_revive"
                            : "qm_revive",
                { AnalyticsEvent::GetMatchNumber(),
                  isSuperOver ? "super_over"
                  : isTest    ? "test_match"
                              : "quick_match",
                  GetReportedDifficulty(), "", "", "", std::to_string(offer.done + (isRevived ? 1 : 0)),
                  ToReportedFlag(isRevived), result, ToText(match->GetCurrentBowler()->bowlingAnimType), lastShot,
                  std::to_string(match->iScoreInLastBall) },
                AnalyticsEvent::Tail::Full, GetReviveCost(offer, result));
}

AnalyticsEvent::Record GetReviveCost(const ReviveOffer& offer, const std::string& result)
{
    return result == "reviveByGems" ? AnalyticsEvent::Instance().GetRewardSlots(
                                          "sink|", { { .type = ItemType::Wallet, .subType = "Gems", .value = offer.gems } })
                                    : AnalyticsEvent::Record();
}
