/*
 * Turns the delivery rows of many matches into CSV or into lines of text. ToCsv writes the rows as
 * they are, while the Describe functions for the caller sort them into Tally sums and maps of
 * counts, which the helpers above them format. Nothing is kept between calls. Groups without
 * deliveries are allowed, because Divide gives 0 for them, so the report of a crashed match does
 * no harm to the figures of the others.
 */
#include "tools/matches/MatchFigures.h"

#include "core/defines/MatchLaws.h"
#include "match/fielding/FieldLaws.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <map>

namespace
{
// Indexed with the value of the enum in DeliveryRow, so names must stay in the enum's order, and a
// new enumerator needs a name here. The empty name leaves a blank in the CSV and is skipped by
// DescribeShares. The same holds for WayOutNames.
constexpr std::array ExtraNames{ "", "wide", "no_ball", "bye" };
constexpr std::array WayOutNames{ "", "caught", "bowled", "lbw", "run_out", "stumped" };

// Takes doubles so that counts don't divide as integers: 7 runs for 2 wickets are 3.5. A result of
// 0 can also mean that there was nothing to divide by, such as an average without wickets.
double Divide(double part, double whole)
{
    return whole > 0 ? part / whole : 0;
}

struct Tally
{
    int runs       = 0;
    int wickets    = 0;
    int balls      = 0;  // only legal ones
    int deliveries = 0;

    void Add(const DeliveryRow& row)
    {
        runs += row.total;
        wickets += row.out != WayOut::None ? 1 : 0;
        // Wides and no-balls must be bowled again, so they count as deliveries but not towards the
        // over. Eight deliveries with one wide and one no-ball are six balls.
        balls += row.extra == Extra::Wide || row.extra == Extra::NoBall ? 0 : 1;
        ++deliveries;
    }
};

// The rate uses legal balls only, though the runs include extras. With six balls an over, 24 runs
// from 18 balls are 24 * 6 / 18 = 8.00.
std::string DescribeRates(std::string_view title, const Tally& tally)
{
    return fmt::format("{:<18}{:.2f} an over, {:.1f} runs and {:.1f} balls a wicket, in {} deliveries\n", title,
                       Divide(tally.runs * BallsPerOver, tally.balls), Divide(tally.runs, tally.wickets),
                       Divide(tally.balls, tally.wickets), tally.deliveries);
}

// `innings` counts from 0 and is printed from 1. The averages are for each match that had this
// innings, not for all matches.
std::string DescribeInnings(std::span<const MatchReport> matches, int innings)
{
    std::vector<int> totals;
    Tally            all;
    for (const MatchReport& match : matches)
    {
        // The sum runs on over all matches, and the difference to this copy is one match's total:
        // from 300 to 452 runs makes 152. Comparing deliveries rather than runs keeps an innings
        // that was all out for 0, but leaves out one that never began.
        const Tally before = all;
        for (const DeliveryRow& row : match.deliveries)
            if (row.innings == innings)
                all.Add(row);
        if (all.deliveries > before.deliveries)
            totals.push_back(all.runs - before.runs);
    }
    if (totals.empty())
        return {};
    std::ranges::sort(totals);
    const auto count = static_cast<double>(totals.size());
    // Overs are decimal here, not in cricket's notation: 117 balls are 19.5, not 19.3. With an
    // even number of totals the median is the upper of the middle two, so 120, 140, 160 and 180
    // give 160.
    return fmt::format("Innings {:<10}{:.1f} for {:.1f} in {:.1f} overs; lowest {}, median {}, highest {} ({} played)\n",
                       innings + 1, all.runs / count, all.wickets / count, all.balls / count / BallsPerOver, totals.front(),
                       totals[totals.size() / 2], totals.back(), totals.size());
}

// Deliveries under the empty name aren't listed but are still part of `whole`, so the shares may
// add up to less than 100%. The map puts the names in alphabetical order.
std::string DescribeShares(std::string_view title, const std::map<std::string, int>& counts, int whole)
{
    std::string text = fmt::format("{:<18}", title);
    for (const auto& [name, count] : counts)
        if (!name.empty())
            text += fmt::format("{}: {:.1f}%   ", name, 100 * Divide(count, whole));
    return text + '\n';
}

std::string GetKindOfResult(std::string_view result)
{
    // Must come before the table, because a win by an innings and 20 runs also contains " RUN". In
    // the table too, the first word found decides.
    if (result.find("AN INNINGS") != std::string_view::npos)
        return "by an innings";
    constexpr std::pair<std::string_view, const char*> Kinds[]{ { " RUN", "by runs" },
                                                                { " WICKET", "by wickets" },
                                                                { " OVER", "by super over" },
                                                                { " TIED", "tied" },
                                                                { " DRAWN", "drawn" } };
    for (const auto& [word, kind] : Kinds)
        if (result.find(word) != std::string_view::npos)
            return kind;
    return "unfinished";
}
}

std::string ToCsv(std::span<const MatchReport> matches)
{
    std::string text = "match,innings,over,batsman,spin,bat,total,extra,out,stroke,degrees\n";
    for (std::size_t match = 0; match < matches.size(); ++match)
        for (const DeliveryRow& row : matches[match].deliveries)
            text += fmt::format("{},{},{},{},{:d},{},{},{},{},{},{}\n", match, row.innings, row.over, row.batsman, row.isSpin,
                                row.bat, row.total, ExtraNames[static_cast<std::size_t>(row.extra)],
                                WayOutNames[static_cast<std::size_t>(row.out)], row.stroke, row.degrees);
    return text;
}

std::string DescribeFigures(std::span<const MatchReport> matches)
{
    Tally                      all, pace, spin;
    std::map<std::string, int> results, offBat, extras, waysOut;
    for (const MatchReport& match : matches)
    {
        ++results[GetKindOfResult(match.result)];
        for (const DeliveryRow& row : match.deliveries)
        {
            all.Add(row);
            (row.isSpin ? spin : pace).Add(row);
            // A delivery that scored only extras gets the empty name, as it is neither a dot nor a
            // scoring shot. A four off a no-ball counts as "4", whatever its total.
            ++offBat[row.total == 0 ? "dot" : row.bat > 0 ? std::to_string(row.bat) : ""];
            ++extras[ExtraNames[static_cast<std::size_t>(row.extra)]];
            ++waysOut[WayOutNames[static_cast<std::size_t>(row.out)]];
        }
    }

    std::string text = DescribeShares("Results", results, static_cast<int>(matches.size()));
    for (const int innings : { 0, 1, 2, 3 })
        text += DescribeInnings(matches, innings);
    // Runs and extras are shares of all deliveries, but ways out are shares of the wickets: 24
    // catches among 40 wickets are 60%, however many balls were bowled.
    return text + DescribeRates("All bowling", all) + DescribeRates("Pace", pace) + DescribeRates("Spin", spin) +
           DescribeShares("Runs off the bat", offBat, all.deliveries) + DescribeShares("Extras", extras, all.deliveries) +
           DescribeShares("Wickets", waysOut, all.wickets);
}

std::string DescribePhases(std::span<const MatchReport> matches, int overs)
{
    Tally powerplay, middle, death;
    for (const MatchReport& match : matches)
        for (const DeliveryRow& row : match.deliveries)
        {
            // GetPowerPlay expects balls, so the over is converted to the balls before it.
            const bool isPowerplay = GetPowerPlay(overs, row.over * BallsPerOver) == PowerPlay::First;
            // The multiplication comes first to keep the integer division exact enough: of 20
            // overs, 20 * 4 / 5 = 16, so over 15 is still in the middle and over 16 is among the
            // last. The powerplay is tested first and wins where the two would overlap in a short
            // match.
            if (row.innings == 0)
                (isPowerplay ? powerplay : row.over < overs * 4 / 5 ? middle : death).Add(row);
        }
    return DescribeRates("Powerplay", powerplay) + DescribeRates("Middle overs", middle) + DescribeRates("Last overs", death);
}

std::string DescribePerson(std::span<const MatchReport> matches)
{
    // A row belongs either to the user's innings or to the opponents', in which the person bowls.
    // The split only describes a person if one has played, which main checks before the call.
    Tally batting, bowling;
    for (const MatchReport& match : matches)
        for (const DeliveryRow& row : match.deliveries)
            (row.isUsersInnings ? batting : bowling).Add(row);
    return DescribeRates("Person batting", batting) + DescribeRates("Person bowling", bowling) +
           fmt::format("{:<18}{} of {}\n", "Person won", std::ranges::count_if(matches, &MatchReport::hasUserWon),
                       matches.size());
}
