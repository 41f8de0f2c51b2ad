#include "presentation/scoreboard/ScoreTexts.h"

#include "core/defines/MatchSettings.h"
#include "core/util/Terms.h"
#include "engine/ui/Language.h"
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
// How often the score bar chooses each kind of note.
constexpr float TargetPart    = 0.375f;
constexpr float ProjectedPart = 0.4f;
constexpr int   OversToCount  = 10;  // up to these the balls are counted

double GetRunRate(int runs, int balls)
{
    return balls > 0 ? static_cast<double>(runs * BallsPerOver) / balls : 0;
}

std::string GetInningsName(int innings)
{
    constexpr std::array Names{ "FIRST INNINGS", "SECOND INNINGS", "THIRD INNINGS", "FOURTH INNINGS" };
    return Names[static_cast<std::size_t>(innings)];
}

std::string GetModeTitle(const MatchInfo& match)
{
    const GameManager* game = GameManager::Instance();
    if (match.GetIsSuperOver())
        return "SUPER OVER";
    // A tour is played like a tournament, but players open it under its own name.
    if (game && game->GetGameMode() == Defines::GameMode::TOURNAMENT)
        return game->GetMatchKind().tournamentType == TournamentType::CAMPAIGN_MODE ? "TOUR" : "TOURNAMENT";
    if (game && game->GetGameMode() != Defines::GameMode::QUICK_MATCH)
        return "";
    if (match.laws.isOnline)
        return "ONLINE MATCH";
    return match.laws.isTest ? "TEST MATCH" : "QUICK MATCH";
}

std::string GetRest(const MatchInfo& match)
{
    const int balls = GetBallsLeft(match);
    return match.laws.isTest && balls / BallsPerOver > OversToCount ? ToOvers(balls) + " overs"
                                                                    : ToCount(balls, "ball", "balls");
}

int GetOther(const MatchInfo& match, int team)
{
    return team == match.userTeam ? match.opponentTeam : match.userTeam;
}

// The lead of the batting side, over the whole match.
int GetLead(const MatchInfo& match)
{
    const int batting = match.GetInnings().teamId_Batting;
    return match.getTeamRuns(batting) - match.getTeamRuns(GetOther(match, batting));
}

std::string GetCurrentRate(const MatchInfo& match)
{
    return ToRate(match.GetInnings().TotalRuns, match.GetInnings().TeamBallsFaced);
}

std::string GetChaseNote(const MatchInfo& match, float draw)
{
    if (match.GetIsSuperOver())
        return "SUPER OVER";
    if (draw >= TargetPart)
        return GetRatesText(match);
    const InningsData& first = match.inningsData[0];
    return Language::Get().TranslateWords(
               fmt::format("TARGET {}{}", GetParScore(match) + 1, match.rain.isDLInEffect ? " (DLS)" : "")) +
           fmt::format("     {} {} ({})", GetTeamAbbreviation(first.teamId_Batting), ToScore(first),
                       ToOvers(first.TeamBallsFaced));
}

Situation GetFirstInnings(const MatchInfo& match, float draw)
{
    const InningsData& innings = match.GetInnings();
    const int          overs   = GetOversOfInnings(match, match.currentInningsIndex);
    const std::string  rate    = GetCurrentRate(match);
    if (match.GetIsSuperOver())
        return { "CUR RR " + rate, GetRest(match) + " to go", "SUPER OVER" };
    const bool isWorthIt = overs > 1 && innings.TotalRuns * BallsPerOver >= innings.TeamBallsFaced;  // a run an over
    if (draw < ProjectedPart && isWorthIt && innings.TeamBallsFaced / BallsPerOver > overs / 2)
        return { fmt::format("PROJ SCORE {}", innings.TotalRuns * overs * BallsPerOver / innings.TeamBallsFaced),
                 "at " + rate + " an over" };
    return { "CUR RR " + rate, GetRest(match) + " to go" };
}

// "ENG 245(D) & 180"
std::string GetTotals(const MatchInfo& match, int team)
{
    std::string totals;
    for (const InningsData& innings : std::span(match.inningsData).first(static_cast<std::size_t>(match.currentInningsIndex)))
        if (innings.teamId_Batting == team)
            totals += fmt::format("{}{}{}", totals.empty() ? " " : " & ", innings.TotalRuns, innings.isDeclared ? "(D)" : "");
    return GetTeamAbbreviation(team) + totals;
}

Situation GetTest(const MatchInfo& match, float draw)
{
    const InningsData& innings = match.GetInnings();
    const int          lead    = GetLead(match);
    const std::string  team    = GetTeamAbbreviation(innings.teamId_Batting);
    const std::string  day     = match.testDayAndSessionText(match.sessionCount);
    // A chase needs both lines for itself, so the day takes turns with the innings.
    const bool         showsDay = match.currentInningsIndex == 3 && innings.TeamBallsFaced % 2 == 1;
    const std::string  note     = match.currentInningsIndex >= 2 && draw < TargetPart
                                      ? GetTotals(match, GetOther(match, innings.teamId_Batting))
                                  : showsDay ? day
                                             : match.testInningsText();
    if (match.currentInningsIndex == 3)
        return { WithName("{} NEED " + ToCount(GetNeededRuns(match), "RUN", "RUNS"), team),
                 "IN " + Utf8::ToUpper(GetRest(match)), note };
    if (match.currentInningsIndex == 0)
        return { innings.TeamBallsFaced == 0 ? GetModeTitle(match) : "RUN RATE " + GetCurrentRate(match), day, note };
    if (lead == 0)
        return { "SCORES LEVEL", day, note };
    return { WithName((lead > 0 ? "{} LEAD BY " : "{} TRAIL BY ") + ToCount(std::abs(lead), "RUN", "RUNS"), team), day, note };
}

// "INDIA TRAIL BY 45 RUNS"
std::string GetLeadText(const MatchInfo& match, const std::string& team)
{
    const int lead = GetLead(match);
    if (lead == 0)
        return "SCORES LEVEL";
    return WithNames((lead > 0 ? "{} LEAD BY " : "{} TRAIL BY ") + ToCount(std::abs(lead), "RUN", "RUNS"), { team });
}

std::string GetPlayer(const std::vector<PlayerDetails>& eleven, int id)
{
    const auto player = std::ranges::find(eleven, id, &PlayerDetails::ID);
    return player != eleven.end() ? GetLastName(player->Name) : "";
}

// The target for the side that bats next, if that is the last innings; otherwise none.
std::optional<int> GetNextTarget(const MatchInfo& match)
{
    if (match.laws.isTest)
        return match.currentInningsIndex == 2 ? std::optional(GetLead(match) + 1) : std::nullopt;
    if (match.currentInningsIndex == 0 && match.rain.isDLInEffect)
        return GetRevisedScore(match) + 1;
    return match.currentInningsIndex % 2 == 0 ? std::optional(match.GetInnings().TotalRuns + 1) : std::nullopt;
}
}

std::string ToCount(int number, std::string_view one, std::string_view several)
{
    return fmt::format("{} {}", number, number == 1 ? one : several);
}

std::string ToOvers(int balls)
{
    return fmt::format("{}.{}", balls / BallsPerOver, balls % BallsPerOver);
}

std::string ToScore(const InningsData& innings, std::string_view ifDeclared)
{
    return fmt::format("{}-{}{}", innings.TotalRuns, innings.TeamWickets, innings.isDeclared ? ifDeclared : "");
}

std::string ToFigures(const BowlerStats& bowler)
{
    return fmt::format("{}-{}", bowler.wicketTaken, bowler.runsGiven);
}

std::string ToRate(int runs, int balls)
{
    return fmt::format("{:.2f}", GetRunRate(runs, balls));
}

std::string ToShortRate(int runs, int balls)
{
    constexpr double Hundredths = 100;
    return fmt::format("{:g}", balls > 0 ? std::nearbyint(Hundredths * runs * BallsPerOver / balls) / Hundredths : 0);
}

std::string GetLastName(const std::string& name)
{
    return Utf8::ToUpper(std::string_view(name).substr(name.rfind(' ') + 1));
}

std::string GetInningsTitle(const MatchInfo& match, int innings)
{
    const bool        isTieBreak = innings >= 2 && !match.laws.isTest;
    const std::string name       = GetInningsName(isTieBreak ? innings - 2 : innings);
    return isTieBreak || match.laws.isSuperOver ? "SUPER OVER - " + name : name;
}

std::string GetSessionTitle(int session)
{
    constexpr std::array Names{ "LUNCH", "TEA", "DINNER", "STUMPS" };  // by SessionBreak
    return fmt::format("DAY  {}  {}", session / Defines::testSessionsInADay + 1,
                       Names[static_cast<std::size_t>(GetSessionBreak(session))]);
}

int GetFieldingTeam(const MatchInfo& match, int innings)
{
    return match.GetIsUserBatting(innings) ? match.opponentTeam : match.userTeam;
}

SessionBreak GetSessionBreak(int session)
{
    using enum SessionBreak;
    constexpr std::array DayBreaks{ Lunch, Tea, Stumps };
    constexpr std::array NightBreaks{ Tea, Dinner, Stumps };
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* settings = game ? game->GetMatchSettings() : nullptr;
    const bool           isNight  = settings && settings->stadiumMode != 0;
    const auto           slot     = static_cast<std::size_t>(session % Defines::testSessionsInADay);
    return isNight ? NightBreaks[slot] : DayBreaks[slot];
}

std::string GetStoppageTitle(const MatchInfo& match, Stoppage stoppage)
{
    if (stoppage == Stoppage::Match && match.laws.isTest)
        return "END OF TEST MATCH";
    if (stoppage == Stoppage::Match && match.isSuperOverInProgress)
        return "END OF MATCH";
    switch (stoppage)
    {
    case Stoppage::Rain: return "RAIN INTERRUPTION";
    case Stoppage::Session: return GetSessionTitle(match.sessionCount);
    default: return match.isSuperOverInProgress ? "MATCH SUMMARY" : "END OF " + GetInningsName(match.currentInningsIndex);
    }
}

std::string GetDismissalText(const MatchInfo& match, int innings, const BatsmanStats& batsman)
{
    const std::vector<PlayerDetails>& fielders = match.GetFieldingEleven(innings);
    const std::string                 bowler   = GetPlayer(fielders, batsman.bowledBy);
    switch (batsman.batStatus)
    {
    case BattingStatus::kYetToBat: return "";
    case BattingStatus::kOutEdge:
    case BattingStatus::kCatchOut: return WithNames("c {} b {}", { GetPlayer(fielders, batsman.caughtBy), bowler });
    case BattingStatus::kCaughtAndBowled: return WithNames("c & b {}", { bowler });
    case BattingStatus::kStumped: return WithNames("st {} b {}", { GetPlayer(fielders, batsman.stumpedBy), bowler });
    case BattingStatus::kLBW: return WithNames("LBW b {}", { bowler });
    case BattingStatus::kRunOut:
        return batsman.runOutBy == 0 ? "RUNOUT" : WithNames("RUNOUT ({})", { GetPlayer(fielders, batsman.runOutBy) });
    case BattingStatus::kBowled: return WithNames("b {}", { bowler });
    default: return Language::Get().Translate("KEY_BATSMAN_NOT_OUT");
    }
}

std::string GetOversNote(const MatchInfo& match)
{
    const int current = match.currentInningsIndex;
    if (!match.laws.isTest)
        return fmt::format("({})", GetOversOfInnings(match, current));

    // Alternates from ball to ball between the side's first innings and the day.
    const int          first      = match.inningsData[0].teamId_Batting == match.GetInnings().teamId_Batting ? 0 : 1;
    const InningsData& earlier    = match.inningsData[static_cast<std::size_t>(first)];
    const bool         isFollowOn = current == 2 && first == 1;
    if (current >= 2 && match.GetInnings().TeamBallsFaced % 2 == 0)
        return fmt::format("& {}{}", earlier.TotalRuns, isFollowOn ? "(f/o)" : earlier.isDeclared ? "(D)" : "");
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
    if (const FinalResult result = GetFinalResult(match); result.verdict != Verdict::Undecided)
        return { WithNames(ToText(result, "{}"), { GetTeamAbbreviation(result.winner) }), "CUR RR " + GetCurrentRate(match) };
    if (!match.laws.isTest && isInningsCompleted(match))
        return { GetIsChase(match) ? "SCORES LEVEL" : fmt::format("TARGET {}", GetNextTarget(match).value_or(0)),
                 "CUR RR " + GetCurrentRate(match) };

    const bool         isChase = GetIsChase(match);
    const GameManager* game    = GameManager::Instance();
    if (isChase && game && game->GetGameMode() == Defines::GameMode::LEGEND_MODE)
        return { "Required " + ToCount(GetNeededRuns(match), "run", "runs"), "in " + GetRest(match),
                 match.isFreehit ? "FREE HIT!" : "" };
    if (isChase && !match.laws.isTest)
        return { "NEED " + ToCount(GetNeededRuns(match), "RUN", "RUNS"), "IN " + Utf8::ToUpper(GetRest(match)),
                 match.isFreehit ? "FREE HIT!" : GetChaseNote(match, draw) };
    if (match.isFreehit)
        return { "FREE HIT!", "only a run-out counts" };
    if (match.laws.isTest)
        return GetTest(match, draw);
    if (match.GetInnings().TeamBallsFaced == 0 && !isChase)
        return { GetModeTitle(match),
                 ToCount(GetOversOfInnings(match, match.currentInningsIndex), "over", "overs") + " a side" };
    return GetFirstInnings(match, draw);
}

std::string GetStandingText(const MatchInfo& match)
{
    // If rain has changed the target, "(DLS)" explains why the totals don't match it or the result.
    const char* method = match.rain.isDLInEffect && !match.laws.isTest && match.currentInningsIndex < 2 ? " (DLS)" : "";
    if (const FinalResult result = GetFinalResult(match); result.verdict != Verdict::Undecided)
    {
        if (result.verdict == Verdict::Tied && match.isSuperOverInProgress)
            return "SUPER OVER TIED";
        const char* superOver = match.laws.isSuperOver ? "{} WON SUPER OVER" : "{} WON THE SUPER OVER";
        const bool  isSuper   = result.winner >= 0 && match.GetIsSuperOver();
        return WithNames(isSuper ? superOver : ToText(result, "{}"), { GetTeamTitle(result.winner) }) + method;
    }

    const int  batting    = match.GetInnings().teamId_Batting;
    const bool isComplete = isInningsCompleted(match);
    if (isComplete && GetIsChase(match))
        return WithNames("MATCH TIED", {}) + method;  // so far: a super over follows
    if (const std::optional<int> target = isComplete ? GetNextTarget(match) : std::nullopt)
    {
        const std::string runs = ToCount(*target, "RUN", "RUNS") + " TO WIN";
        return WithNames(match.isSuperOverInProgress ? "{} NEED " + runs + " IN 6 BALLS" : "{} NEEDS " + runs,
                         { GetTeamTitle(GetOther(match, batting)) }) +
               method;
    }
    if (GetIsChase(match))
        return WithNames("{} NEED " + ToCount(GetNeededRuns(match), "RUN", "RUNS") + " IN " + Utf8::ToUpper(GetRest(match)),
                         { GetTeamTitle(batting) }) +
               method;
    if (!match.laws.isTest)
        return Utf8::ToUpper(GetRest(match)) + " TO GO";
    return match.currentInningsIndex == 0 ? match.testDayAndSessionText(match.sessionCount)
                                          : GetLeadText(match, GetTeamTitle(batting));
}

std::string GetPauseText(const MatchInfo& match)
{
    const bool isChasing =
        GetIsChase(match) && !isInningsCompleted(match) && GetFinalResult(match).verdict == Verdict::Undecided;
    if (!isChasing)
        return match.laws.isTest && match.currentInningsIndex == 0 ? "" : GetStandingText(match);

    const std::string runs  = ToCount(GetNeededRuns(match), "RUN", "RUNS");
    const std::string balls = ToCount(GetBallsLeft(match), "BALL", "BALLS");
    const std::string left  = match.laws.isTest ? ToOvers(GetBallsLeft(match)) + " OVERS" : balls;
    if (match.laws.isTest || match.isSuperOverInProgress)
        return WithNames("{} NEED " + runs + " TO WIN IN " + left, { GetTeamTitle(match.GetInnings().teamId_Batting) });
    return Language::Get().TranslateWords("TO WIN " + runs + " IN " + balls + ".") + (match.rain.isDLInEffect ? " (DLS)" : "");
}

std::string GetPauseHeading(const MatchInfo& match)
{
    if (match.isSuperOverInProgress)
        return GetInningsTitle(match, match.currentInningsIndex);
    if (!match.laws.isTest)
        return "";
    // Translated in two parts, because there are so many combinations.
    return Language::Get().TranslateWords(match.testInningsText()) + " - " +
           Language::Get().TranslateWords(match.testDayAndSessionText(match.sessionCount));
}

std::string GetPauseRates(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    if (match.laws.isTest)
        return fmt::format("CRR : [{:.1f}]", GetRunRate(innings.TotalRuns, innings.TeamBallsFaced));
    const std::string current = "CRR : [" + ToShortRate(innings.TotalRuns, innings.TeamBallsFaced) + "]";
    if (!GetIsChase(match) || GetBallsLeft(match) <= 0)
        return current;
    return current + "     REQ. RR : [" + ToShortRate(std::max(GetNeededRuns(match), 0), GetBallsLeft(match)) + "]";
}

std::string GetBreakText(const MatchInfo& match)
{
    if (!match.laws.isTest || match.currentInningsIndex == 0 || GetFinalResult(match).verdict != Verdict::Undecided)
        return GetStandingText(match);
    const std::string team = GetTeamTitle(match.GetInnings().teamId_Batting);
    return match.currentInningsIndex < 3
               ? GetLeadText(match, team + " ")  // with a wider gap, like the heading "DAY  2  TEA"
               : WithNames("{} NEED " + ToCount(GetNeededRuns(match), "RUN", "RUNS") + " TO WIN", { team });
}

std::string GetChaseText(const MatchInfo& match)
{
    constexpr int     BallsToCount = 30;  // with fewer left, a Test counts them too
    const int         balls        = GetBallsLeft(match);
    const std::string rest =
        match.laws.isTest && balls >= BallsToCount ? ToOvers(balls) + " OVERS" : ToCount(balls, "BALL", "BALLS");
    return ToCount(GetNeededRuns(match), "RUN", "RUNS") + " IN " + rest;
}

std::string GetRatesText(const MatchInfo& match)
{
    const std::string current = "CUR RR " + GetCurrentRate(match);
    if (match.laws.isTest || !GetIsChase(match) || GetBallsLeft(match) <= 0)
        return current;
    return current + "     REQ RR " + ToRate(std::max(GetNeededRuns(match), 0), GetBallsLeft(match));
}

std::optional<GroundText> GetGroundText(const MatchInfo& match, std::optional<bool> hasUserWonToss)
{
    const InningsData& innings = match.GetInnings();
    if (match.laws.isTest)
        return {};
    if (match.currentInningsIndex == 0 && innings.TeamBallsFaced == 0 && hasUserWonToss)
    {
        const int winner = *hasUserWonToss ? match.userTeam : match.opponentTeam;
        return GroundText{ winner, WithNames("{} WON TOSS", { GetTeamTitle(winner) }),
                           winner == innings.teamId_Batting ? "BAT FIRST" : "BOWL FIRST" };
    }
    if (match.currentInningsIndex != 1 || innings.TeamBallsFaced / BallsPerOver <= GetOversOfInnings(match, 1) / 2)
        return {};
    return GroundText{ innings.teamId_Batting, WithNames("{} - TO WIN", { GetTeamAbbreviation(innings.teamId_Batting) }),
                       fmt::format("{} OFF {}", GetNeededRuns(match), GetBallsLeft(match)), false };
}
