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

// How score boards write what stands in the book.
std::string ToOvers(int balls);                                    // "16.2"
std::string ToScore(const InningsData& innings);                   // "142-3", "245-6d"
std::string ToFigures(const BowlerStats& bowler);                  // "2-24": wickets, then runs
std::string ToRate(int runs, int balls);                           // of runs an over: "8.11"
std::string GetLastName(const std::string& name);                  // "MIRCO"
std::string GetInningsTitle(const MatchInfo& match, int innings);  // "SECOND INNINGS", "SUPER OVER - FIRST INNINGS"

int GetFieldingTeam(const MatchInfo& match, int innings);

// "END OF FIRST INNINGS", "DAY 2: TEA"
std::string GetStoppageTitle(const MatchInfo& match, Stoppage stoppage);

// "c Tellis b Orrick", "not out", "yet to bat"
std::string GetDismissalText(const MatchInfo& match, int innings, const BatsmanStats& batsman);

// How many overs there are, or in a Test what came before: "of 20", "day 2", "& 245"
std::string GetOversNote(const MatchInfo& match);

// This over, ball by ball: "4", "W", "Wd2"; empty for those that are still to come. If there are more than fit, the first go.
std::vector<std::string> GetMarksOfOver(const MatchInfo& match, std::size_t room);

// What the match is about now. A chase always says what is needed.
struct Situation
{
    std::string headline;  // "NEED 34 RUNS"
    std::string detail;    // "in 22 balls"
    std::string note;      // "TARGET 176", "REQ RR 9.27"; may be empty
};
// There are several things to say of most moments: `draw`, from 0 to 1, chooses one.
Situation GetSituation(const MatchInfo& match, float draw);

// How the sides stand, as a full sentence: "INDIA NEED 34 RUNS IN 22 BALLS", and at last "INDIA WON BY 7 WICKETS".
std::string GetStandingText(const MatchInfo& match);

std::string GetChaseText(const MatchInfo& match);  // "NEED 34 OFF 22"
std::string GetRatesText(const MatchInfo& match);  // "CUR RR 8.69   REQ RR 9.27"

// What the banner on the outfield says before the next ball.
struct GroundText
{
    int         team = -1;
    std::string header;  // "INDIA WON TOSS"
    std::string value;   // "BAT FIRST"
};
// Without an answer there was no toss.
std::optional<GroundText> GetGroundText(const MatchInfo& match, std::optional<bool> hasUserWonToss);
