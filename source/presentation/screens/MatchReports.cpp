#include "presentation/screens/MatchReports.h"

#include "data/tables/BattingTables.h"
#include "engine/reflection/Type.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Revive.h"
#include "match/gameplay/Settlement.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace
{
constexpr std::array  ReportedInnings{ "first", "second", "third", "fourth" };
constexpr std::size_t InningsNameSlot = 16;

struct MatchFamily
{
    std::string name;  // begins the names of its events
    std::string revive;
};

// None for the modes that have events of their own.
std::optional<MatchFamily> FindMatchFamily()
{
    const GameManager* game = GameManager::Instance();
    if (!game || !game->matchSettings || !game->IsSinglePlayer())
        return {};
    if (game->GetGameMode() == Defines::GameMode::SUPER_OVER)
        return MatchFamily{ "super_over", "so_revive" };
    if (game->isTournament())
        return MatchFamily{ "tournament_match", "tournament_revive" };
    if (game->GetGameMode() != Defines::GameMode::QUICK_MATCH)
        return {};
    return game->GetMatchType() == Defines::MatchType::TEST_MATCH ? MatchFamily{ "test_match", "test_revive" }
                                                                  : MatchFamily{ "quick_match", "qm_revive" };
}

std::string GetReportedPairing(const MatchInfo& match)
{
    const auto getName = [](int team) {
        const TeamInfo* info = GameManager::Instance()->GetTeamInfo(team);
        return info ? info->m_DisplayName : "";
    };
    return getName(match.userTeam) + " vs " + getName(match.opponentTeam);
}

const std::string& GetReportedDifficulty()
{
    return GameManager::Instance()->matchSettings->difficulty;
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

// Over both innings in a Test; a super over after a tie doesn't count.
int SumOfSide(const MatchInfo& match, bool isUsers, int InningsData::* figure)
{
    int sum = 0;
    for (int innings = 0; innings <= (match.laws.isTest ? match.currentInningsIndex : 1); ++innings)
        if (match.GetIsUserBatting(innings) == isUsers)
            sum += match.inningsData[static_cast<std::size_t>(innings)].*figure;
    return sum;
}

std::string DescribeLastShot(const GamePlayController& play)
{
    const BatsmanController* batsmen = play.GetBatsmanController();
    if (!batsmen || !batsmen->GetStroke())
        return "||";
    const int                              index = batsmen->GetStroke()->shot.shotIndex;
    const GameDataReader::BatsmanShotData* shot  = GameDataReader::Instance().GetBatsmanShotData(index);
    return fmt::format("{}|{}|{}", ToText(play.GetBallController()->GetShotTiming()), shot ? shot->shotName : "", index);
}
}

void ReportScoreCards(const MatchInfo& match)
{
    const std::optional<MatchFamily> family = FindMatchFamily();
    if (!family || match.currentInningsIndex % 2 == 0)
        return;
    const int last    = match.currentInningsIndex;
    const int batting = match.GetIsUserBatting() ? last : last - 1;
    const int bowling = match.GetIsUserBatting() ? last - 1 : last;

    AnalyticsEvent::Record record;
    std::size_t            slot = 5;
    for (const BatsmanStats& one : match.GetBatsmen(batting))
        record[slot++] = fmt::format("{}|{}|{}|{}|{}|{}|{}|{}", one.name, one.runScored, one.ballFaced, one.fours, one.sixes,
                                     one.bowledBy, one.caughtBy, one.stumpedBy);
    record[InningsNameSlot] = ReportedInnings[static_cast<std::size_t>(batting)];
    AnalyticsEvent::Instance().Send(family->name + "_batting_Scoreboard",
                                    { AnalyticsEvent::Instance().GetMatchContext(), GetReportedPairing(match),
                                      GetReportedDifficulty(),
                                      UserFallOfWickets(match.inningsData[static_cast<std::size_t>(batting)]) },
                                    AnalyticsEvent::Tail::Full, record);

    record = {};
    slot   = 4;
    for (const BowlerStats& one : match.GetBowlers(bowling))
        record[slot++] = fmt::format("{}|{}|{}", one.name, one.ballsBowled / BallsPerOver, one.wicketTaken);
    record[InningsNameSlot] = ReportedInnings[static_cast<std::size_t>(bowling)];
    AnalyticsEvent::Instance().Send(family->name + "_bowling_Scoreboard",
                                    { AnalyticsEvent::Instance().GetMatchContext(),
                                      ToText(GameManager::Instance()->GetMatchType()), GetReportedDifficulty() },
                                    AnalyticsEvent::Tail::Full, record);
}

void ReportMatchEnd(const MatchInfo& match, const Settlement& settlement, const std::string& status)
{
    const std::optional<MatchFamily> family = FindMatchFamily();
    if (!family)
        return;
    const auto&       innings    = match.inningsData;
    const bool        isFollowOn = innings[2].teamId_Batting == innings[1].teamId_Batting;
    const std::string flags      = match.laws.isTest ? std::string(ToReportedFlag(isFollowOn)) +
                                                      ToReportedFlag(std::ranges::any_of(innings, &InningsData::isDeclared))
                                                     : ToReportedFlag(match.isSuperOverInProgress);
    const auto        users  = [&match](int InningsData::* figure) { return std::to_string(SumOfSide(match, true, figure)); };
    const int         winner = settlement.result.winner;
    AnalyticsEvent::Instance().Send(
        family->name + "_end",
        { AnalyticsEvent::Instance().GetMatchContext() + "|" + flags, GetReportedPairing(match),
          (match.GetIsUserBatting(0) ? "Bat|" : "Bowl|") + GetReportedDifficulty(),
          fmt::format("{}|{}", match.numOfAutoplayDone > 0, match.laws.overs), users(&InningsData::TotalRuns),
          users(&InningsData::TeamBallsFaced), users(&InningsData::noOfBallMiss), users(&InningsData::TotalFours),
          users(&InningsData::TotalSixes), users(&InningsData::noOfLoftShots), users(&InningsData::noOfStrokeShots),
          users(&InningsData::noOfPushShots), status,
          winner < 0 && !match.laws.isTest ? "" : ToText(settlement.result, winner == match.userTeam ? "USER" : "OPPONENT"),
          fmt::format("{}|{}", SumOfSide(match, false, &InningsData::TeamWickets), users(&InningsData::TeamWickets)) },
        AnalyticsEvent::Tail::Full);
}

void ReportRevive(const GamePlayController& play, const ReviveOffer& offer, const std::string& result, bool isRevived)
{
    const MatchInfo*           match    = play.GetMatchInfo();
    std::optional<MatchFamily> family   = FindMatchFamily();
    const bool                 isLegend = GameManager::Instance()->GetGameMode() == Defines::GameMode::LEGEND_MODE;
    if (isLegend)
        family = { "legend", "legendary_revive" };
    if (!family || !match || !match->GetCurrentBowler())
        return;
    AnalyticsEvent&        events = AnalyticsEvent::Instance();
    AnalyticsEvent::Record record;
    if (result == "reviveByGems")
        record = events.GetRewardSlots("sink|", { { .type = ItemType::Wallet, .subType = "Gems", .value = offer.gems } });
    events.Send(family->revive,
                { events.GetMatchContext(), family->name, GetReportedDifficulty(), "", "", "",
                  std::to_string(offer.done + (isRevived ? 1 : 0)), ToReportedFlag(isRevived), result,
                  ToText(match->GetCurrentBowler()->bowlingAnimType), DescribeLastShot(play),
                  std::to_string(match->iScoreInLastBall) },
                AnalyticsEvent::Tail::Full, record);
}
