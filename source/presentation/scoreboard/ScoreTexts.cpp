#include "presentation/scoreboard/ScoreTexts.h"

#include "engine/ui/text/Utf8.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "presentation/scoreboard/TeamSign.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>
#include <sstream>

namespace
{
// Of all that there is to say of a chase, and how long before its end only the runs count.
constexpr float TargetPart    = 0.375f;
constexpr float NeededPart    = 0.6875f;
constexpr float LastPart      = 0.8f;  // of the overs
constexpr float ProjectedPart = 0.4f;
constexpr int   OversToCount  = 10;  // fewer are counted in balls

std::string Count(int number, std::string_view one, std::string_view several)
{
    return fmt::format("{} {}", number, number == 1 ? one : several);
}

std::string GetModeTitle(const MatchInfo& match)
{
    const GameManager* game = GameManager::Instance();
    if (match.laws.isSuperOver || match.isSuperOverInProgress)
        return "SUPER OVER";
    if (game && game->GetGameMode() == Defines::GameMode::TOURNAMENT)
        return "TOURNAMENT";
    return match.laws.isTest ? "TEST MATCH" : "QUICK MATCH";
}

int GetBallsLeft(const MatchInfo& match)
{
    if (match.laws.isTest)
        return match.laws.GetOversInAMatch() * BallsPerOver - match.getTotalBallsBowled();
    return GetOversOfInnings(match, match.currentInningsIndex) * BallsPerOver - match.GetInnings().TeamBallsFaced;
}

std::string GetRest(const MatchInfo& match)
{
    const int balls = GetBallsLeft(match);
    return match.laws.isTest && balls > OversToCount * BallsPerOver ? ToOvers(balls) + " overs" : Count(balls, "ball", "balls");
}

int GetOther(const MatchInfo& match, int team)
{
    return team == match.userTeam ? match.opponentTeam : match.userTeam;
}

// Of the side that bats, over the whole match.
int GetLead(const MatchInfo& match)
{
    const int batting = match.GetInnings().teamId_Batting;
    return match.getTeamRuns(batting) - match.getTeamRuns(GetOther(match, batting));
}

int GetNeededRuns(const MatchInfo& match)
{
    return GetParScore(match) + 1 - match.GetInnings().TotalRuns;
}

Situation GetNeed(const MatchInfo& match)
{
    return { "NEED " + Count(GetNeededRuns(match), "RUN", "RUNS"), "in " + GetRest(match) };
}

std::string GetCurrentRate(const MatchInfo& match)
{
    return ToRate(match.GetInnings().TotalRuns, match.GetInnings().TeamBallsFaced);
}

Situation GetChase(const MatchInfo& match, float draw)
{
    const int  left   = GetBallsLeft(match);
    const auto total  = static_cast<float>(GetOversOfInnings(match, match.currentInningsIndex) * BallsPerOver);
    const bool isLate = static_cast<float>(match.GetInnings().TeamBallsFaced) >= LastPart * total;
    if (isLate || match.isSuperOverInProgress || (draw >= TargetPart && draw < NeededPart))
        return GetNeed(match);
    if (draw >= NeededPart)
        return { "REQ RR " + ToRate(GetNeededRuns(match), left), "cur rr " + GetCurrentRate(match) };

    const InningsData& first = match.inningsData[0];
    return { fmt::format("TARGET {}{}", GetParScore(match) + 1, match.rain.isDLInEffect ? " (DLS)" : ""),
             fmt::format("{} {} ({})", GetTeamAbbreviation(first.teamId_Batting), ToScore(first),
                         ToOvers(first.TeamBallsFaced)) };
}

Situation GetFirstInnings(const MatchInfo& match, float draw)
{
    const InningsData& innings = match.GetInnings();
    const int          overs   = GetOversOfInnings(match, match.currentInningsIndex);
    const std::string  rate    = GetCurrentRate(match);
    if (draw < ProjectedPart && innings.TeamBallsFaced > overs * BallsPerOver / 2)
        return { fmt::format("PROJ SCORE {}", innings.TotalRuns * overs * BallsPerOver / innings.TeamBallsFaced),
                 "at " + rate + " an over" };
    return { "CUR RR " + rate, GetRest(match) + " to go" };
}

Situation GetTest(const MatchInfo& match)
{
    const int         lead = GetLead(match);
    const std::string team = GetTeamAbbreviation(match.GetInnings().teamId_Batting);
    const std::string day  = match.testDayAndSessionText(match.sessionCount);
    if (match.currentInningsIndex == 3)
        return { fmt::format("{} NEED {}", team, GetNeededRuns(match)), "in " + GetRest(match) };
    if (match.currentInningsIndex == 0)
        return { "RUN RATE " + GetCurrentRate(match), day };
    if (lead == 0)
        return { "SCORES LEVEL", day };
    return { fmt::format("{} {} BY {}", team, lead > 0 ? "LEAD" : "TRAIL", std::abs(lead)), day };
}

std::string GetPlayer(const std::vector<PlayerDetails>& eleven, int id)
{
    const auto player = std::ranges::find(eleven, id, &PlayerDetails::ID);
    return player != eleven.end() ? player->Name.substr(player->Name.rfind(' ') + 1) : "";
}

// What the side that bats next has to make, if that will end the match. None if it won't.
std::optional<int> GetNextTarget(const MatchInfo& match)
{
    if (match.laws.isTest)
        return match.currentInningsIndex == 2 ? std::optional(GetLead(match) + 1) : std::nullopt;
    if (match.currentInningsIndex == 0 && match.rain.isDLInEffect)
        return GetRevisedScore(match) + 1;
    return match.currentInningsIndex % 2 == 0 ? std::optional(match.GetInnings().TotalRuns + 1) : std::nullopt;
}
}

std::string ToOvers(int balls)
{
    return fmt::format("{}.{}", balls / BallsPerOver, balls % BallsPerOver);
}

std::string ToScore(const InningsData& innings)
{
    return fmt::format("{}-{}{}", innings.TotalRuns, innings.TeamWickets, innings.isDeclared ? "d" : "");
}

std::string ToFigures(const BowlerStats& bowler)
{
    return fmt::format("{}-{}", bowler.wicketTaken, bowler.runsGiven);
}

std::string ToRate(int runs, int balls)
{
    return fmt::format("{:.2f}", balls > 0 ? static_cast<double>(runs * BallsPerOver) / balls : 0.0);
}

std::string GetLastName(const std::string& name)
{
    return Utf8::ToUpper(std::string_view(name).substr(name.rfind(' ') + 1));
}

std::string GetInningsTitle(const MatchInfo& match, int innings)
{
    constexpr std::array Names{ "FIRST INNINGS", "SECOND INNINGS", "THIRD INNINGS", "FOURTH INNINGS" };
    return innings >= 2 && !match.laws.isTest ? "SUPER OVER" : Names[static_cast<std::size_t>(innings)];
}

std::string GetDismissalText(const MatchInfo& match, int innings, const BatsmanStats& batsman)
{
    const std::vector<PlayerDetails>& fielders = match.GetFieldingEleven(innings);
    const std::string                 bowler   = "b " + GetPlayer(fielders, batsman.bowledBy);
    switch (batsman.batStatus)
    {
    case BattingStatus::kYetToBat: return "yet to bat";
    case BattingStatus::kOutEdge:
    case BattingStatus::kCatchOut: return "c " + GetPlayer(fielders, batsman.caughtBy) + " " + bowler;
    case BattingStatus::kCaughtAndBowled: return "c & " + bowler;
    case BattingStatus::kStumped: return "st " + GetPlayer(fielders, batsman.stumpedBy) + " " + bowler;
    case BattingStatus::kLBW: return "lbw " + bowler;
    case BattingStatus::kRunOut: return "run out";
    case BattingStatus::kBowled: return bowler;
    default: return "not out";
    }
}

std::string GetOversNote(const MatchInfo& match)
{
    const int current = match.currentInningsIndex;
    if (!match.laws.isTest)
        return fmt::format("of {}", GetOversOfInnings(match, current));

    // Ball by ball in turn, what the side made the first time and the day.
    const int first = match.inningsData[0].teamId_Batting == match.GetInnings().teamId_Batting ? 0 : 1;
    if (current >= 2 && match.GetInnings().TeamBallsFaced % 2 == 0)
        return fmt::format("& {}", match.inningsData[static_cast<std::size_t>(first)].TotalRuns);
    return fmt::format("day {}", match.sessionCount / Defines::testSessionsInADay + 1);
}

std::vector<std::string> GetMarksOfOver(const MatchInfo& match, std::size_t room)
{
    std::vector<std::string> marks;
    std::istringstream       written(match.GetInnings().RunsInAOver);
    for (std::string mark; written >> mark;)
        marks.push_back(mark);

    const bool isOverComplete = !match.isBowlerSelected && !marks.empty();
    const int  bowled         = match.GetInnings().TeamBallsFaced % BallsPerOver;
    marks.resize(marks.size() + static_cast<std::size_t>(isOverComplete ? 0 : BallsPerOver - bowled));
    if (marks.size() > room)
        marks.erase(marks.begin(), marks.end() - static_cast<std::ptrdiff_t>(room));
    return marks;
}

Situation GetSituation(const MatchInfo& match, float draw)
{
    if (match.isFreehit)
        return { "FREE HIT!", "only a run-out counts" };
    const bool isChase = GetIsChase(match) && GetNeededRuns(match) > 0 && GetBallsLeft(match) > 0;
    if (match.GetInnings().TeamBallsFaced == 0 && !isChase)
        return { GetModeTitle(match),
                 match.laws.isTest ? match.testDayAndSessionText(match.sessionCount)
                                   : Count(GetOversOfInnings(match, match.currentInningsIndex), "over", "overs") + " a side" };
    if (match.laws.isTest)
        return GetTest(match);
    return isChase ? GetChase(match, draw) : GetFirstInnings(match, draw);
}

std::string GetStandingText(const MatchInfo& match)
{
    if (const FinalResult result = GetFinalResult(match); result.verdict != Verdict::Undecided)
        return ToText(result, GetTeamTitle(result.winner));

    const int  batting    = match.GetInnings().teamId_Batting;
    const int  lead       = GetLead(match);
    const bool isComplete = isInningsCompleted(match);
    if (isComplete && GetIsChase(match))
        return "SCORES LEVEL: THERE WILL BE A SUPER OVER";
    if (const std::optional<int> target = isComplete ? GetNextTarget(match) : std::nullopt)
        return fmt::format("{} NEED {} TO WIN", GetTeamTitle(GetOther(match, batting)), Count(*target, "RUN", "RUNS"));
    if (GetIsChase(match))
        return fmt::format("{} NEED {} IN {}", GetTeamTitle(batting), Count(GetNeededRuns(match), "RUN", "RUNS"),
                           Utf8::ToUpper(GetRest(match)));
    if (!match.laws.isTest)
        return Utf8::ToUpper(GetRest(match)) + " TO GO";
    if (match.currentInningsIndex == 0 || lead == 0)
        return match.testDayAndSessionText(match.sessionCount);
    return fmt::format("{} {} BY {}", GetTeamTitle(batting), lead > 0 ? "LEAD" : "TRAIL", Count(std::abs(lead), "RUN", "RUNS"));
}
