#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class MatchInfo;
enum class Stoppage;
struct BatsmanStats;
struct BowlerStats;
struct InningsData;

// The texts of the score boards.
std::string ToCount(int number, std::string_view one, std::string_view several);     // "1 run"
std::string ToOvers(int balls);                                                      // "16.2"
std::string ToScore(const InningsData& innings, std::string_view ifDeclared = "d");  // "142-3", "245-6d"
std::string ToFigures(const BowlerStats& bowler);                                    // "2-24": wickets first, as in broadcasts
std::string ToRate(int runs, int balls);                                             // of runs an over: "8.11", "7.50"
std::string ToShortRate(int runs, int balls);                                        // "8.11", "7.5"
std::string GetLastName(const std::string& name);                                    // "MIRCO": boards have no room for more
std::string GetInningsTitle(const MatchInfo& match, int innings);  // "SECOND INNINGS", "SUPER OVER - FIRST INNINGS"

int GetFieldingTeam(const MatchInfo& match, int innings);

// What follows a session of a Test, counted from 0. Matches under floodlights have no lunch.
enum class SessionBreak { Lunch, Tea, Dinner, Stumps };
SessionBreak GetSessionBreak(int session);
std::string  GetSessionTitle(int session);  // "DAY  2  TEA"

// "END OF FIRST INNINGS", "DAY  2  TEA"
std::string GetStoppageTitle(const MatchInfo& match, Stoppage stoppage);

// "c TELLIS b ORRICK", "NOT OUT"; empty for a batsman who hasn't come in
std::string GetDismissalText(const MatchInfo& match, int innings, const BatsmanStats& batsman);

// The number of overs, or in a Test the earlier innings or the day: "(20)", "day 2", "& 245"
std::string GetOversNote(const MatchInfo& match);

// This over, ball by ball: "4", "W", "Wd2"; empty for balls still to come. If there isn't enough `room`, the first ones are
// left out.
std::vector<std::string> GetMarksOfOver(const MatchInfo& match, std::size_t room);

// What matters at this moment of the match. In a chase it always says what is needed.
struct Situation
{
    std::string headline;  // "NEED 34 RUNS"
    std::string detail;    // "IN 22 BALLS"
    std::string note;      // "TARGET 176", "REQ RR 9.27"; may be empty
};
// Usually there are several possible texts: `draw`, from 0 to 1, chooses one.
Situation GetSituation(const MatchInfo& match, float draw);

// The state of the match as a sentence: "INDIA NEED 34 RUNS IN 22 BALLS", and in the end "INDIA WON BY 7 WICKETS".
std::string GetStandingText(const MatchInfo& match);
// The same for a long break. In a Test it is about runs only: "INDIA  LEAD BY 45 RUNS".
std::string GetBreakText(const MatchInfo& match);

// For the pause screen
std::string GetPauseText(const MatchInfo& match);     // "TO WIN 34 RUNS IN 22 BALLS."
std::string GetPauseHeading(const MatchInfo& match);  // "SECOND INNINGS - DAY  2  SESSION 1"; for Tests and super overs
std::string GetPauseRates(const MatchInfo& match);    // "CRR : [8.69]     REQ. RR : [9.27]"

std::string GetChaseText(const MatchInfo& match);  // "34 RUNS IN 22 BALLS", in a Test "120 RUNS IN 41.2 OVERS"
std::string GetRatesText(const MatchInfo& match);  // "CUR RR 8.69   REQ RR 9.27"

// The text of the banner on the outfield before the next ball.
struct GroundText
{
    int         team = -1;
    std::string header;  // "INDIA WON TOSS"
    std::string value;   // "BAT FIRST"
    bool        hasCrest = true;
};
// `hasUserWonToss` is none if there was no toss.
std::optional<GroundText> GetGroundText(const MatchInfo& match, std::optional<bool> hasUserWonToss);
