/*
 * Reads the options, plays matches or seasons in child processes and prints what they report.
 * ReadSwitch fills one Request, from which main either lets PlaySeasons take over or starts
 * PlayOne for each match through RunInChildren. A run's changes in memory end with its child
 * process, so only the returned reports carry results to the code that prints. The exit code is 0
 * without problems, 1 with a problem or an unwritable CSV file, and 2 for wrong options.
 */
#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/ui/text/Utf8.h"
#include "tools/matches/ManyRuns.h"
#include "tools/matches/MatchFigures.h"
#include "tools/matches/Season.h"

#include <cstdio>
#include <fmt/format.h>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

namespace
{
constexpr const char* Usage = R"(Plays the computer against itself with the real actors, without drawing.
  --overs       2, 5, 10, 20, 50 or test (2)
  --count       how many matches (8)
  --seed        of the first match; the others count on from it (1)
  --difficulty  easy, medium or hard (medium)
  --batsman     sensible or slogger: a scripted person with a human's timing plays one side, and bats so (sensible)
  --bowler      length or anywhere: the same, and bowls so (length)
  --csv         a file for all deliveries
  --replays     yes: every ball is played again from its record, and must end as it did live (no)
  --jobs        matches at a time (one for each core)
  --seasons     in place of all that, so many players with ten matches each: every mode and format, all grounds and difficulties,
                with screens, cut scenes, replays, highlights and reviews. Most of a long match is auto-play
  --only        of a season only the matches whose names begin so
Exits with 1 if a match hangs, logs an error or needs the watchdog. With --count 1 the log is shown.
)";

constexpr int OversInATestDay = 90;

struct Request
{
    // The order for match 0. PlayOne copies it and changes only the seed, so all matches of a call
    // share overs, difficulty and person. A season takes nothing from it but the seed.
    MatchOrder  first;
    int         count   = 8;
    // hardware_concurrency may return 0 if it can't tell the number of cores, so one job is the
    // least.
    int         jobs    = static_cast<int>(std::max(std::thread::hardware_concurrency(), 1u));
    int         seasons = 0;
    std::string only;
    std::string csv;
};

// The first of the two switches creates the person, and the second adds to it. With "--bowler
// anywhere" alone, the batting stays at the default, Sensible.
bool ReadPerson(std::optional<ScriptedPerson>& person, std::string_view name, std::string_view value)
{
    if (!person)
        person = ScriptedPerson{};
    if (name == "--batsman")
    {
        person->batting = value == "slogger" ? ScriptedPerson::Batting::Slogger : ScriptedPerson::Batting::Sensible;
        return value == "slogger" || value == "sensible";
    }
    person->bowling = value == "anywhere" ? ScriptedPerson::Bowling::Anywhere : ScriptedPerson::Bowling::GoodLength;
    return value == "anywhere" || value == "length";
}

// Stores the value first and then tells whether it was valid. A wrong value does reach the
// request, but false makes ReadSwitches end the program before anything uses it. An unknown name
// matches no branch and fails in the last line.
bool ReadSwitch(Request& request, std::string_view name, const std::string& value)
{
    // Text that isn't a number becomes -1, which fails each of the numeric checks below. Branches
    // that expect words look at `value` instead.
    const int number = ReadNumber<int>(value).value_or(-1);
    if (name == "--overs")
    {
        // Both fields are set each time, so a later "--overs 10" fully replaces an earlier
        // "--overs test".
        request.first.isTest = value == "test";
        request.first.overs  = request.first.isTest ? OversInATestDay : number;
        return value == "test" || number == 2 || number == 5 || number == 10 || number == 20 || number == 50;
    }
    if (name == "--difficulty")
    {
        const std::string& level = request.first.difficulty = Utf8::ToUpper(value);
        return level == "EASY" || level == "MEDIUM" || level == "HARD";
    }
    if (name == "--seed")
    {
        // Read again with 64 bits, since a seed may be larger than an int. Because 0 is a valid
        // seed, the optional decides whether the value was right, not the number.
        const std::optional<std::uint64_t> seed = ReadNumber<std::uint64_t>(value);
        request.first.seed                      = seed.value_or(0);
        return seed.has_value();
    }
    if (name == "--batsman" || name == "--bowler")
        return ReadPerson(request.first.person, name, value);
    // The inner assignment stores whether the value is "yes". For "no" it stores false, and the
    // second comparison still accepts the switch; any other word is refused.
    if (name == "--replays")
        return (request.first.checksReplays = value == "yes") || value == "no";
    if (name == "--csv")
        return !(request.csv = value).empty();
    if (name == "--only")
        return !(request.only = value).empty();
    if (name == "--seasons")
        return (request.seasons = number) > 0;
    if (name == "--count")
        return (request.count = number) > 0;
    return name == "--jobs" && (request.jobs = number) > 0;
}

MatchReport PlayOne(const Request& request, int match)
{
    // This runs in the child, so only the child loses its stderr. The parent can still print
    // problems there at the end.
    if (request.count > 1)
        HideLog();
    MatchOrder order = request.first;
    // With --seed 7, match 2 gets seed 9. main prints the same sum beside a problem, so that match
    // can be played alone with --seed 9 --count 1.
    order.seed += static_cast<std::uint64_t>(match);
    return PlayUnattendedMatch(order, GetProgramResources());
}

int PlaySeasons(const Request& request)
{
    // The reports come back by index, not in the order in which the children finish, so adding the
    // index to the first seed names the right season. A season that crashed has no figures, only
    // the crash as its problem.
    const std::vector<SeasonReport> reports =
        RunInChildren(request.seasons, request.jobs, "The game crashed.", [&](int season) {
            if (request.seasons > 1)
                HideLog();
            return PlaySeason(request.first.seed + static_cast<std::uint64_t>(season), GetProgramResources(), request.only);
        });
    SeasonReport all;
    for (std::size_t season = 0; season < reports.size(); ++season)
    {
        const SeasonReport& report = reports[season];
        for (const std::string& match : report.matches)
            fmt::print("Season {}, {}\n", request.first.seed + season, match);
        for (const std::string& problem : report.problems)
            fmt::print(stderr, "Season {}, {}\n", request.first.seed + season, problem);
        all.matches.insert(all.matches.end(), report.matches.begin(), report.matches.end());
        all.problems.insert(all.problems.end(), report.problems.begin(), report.problems.end());
        all.balls += report.balls;
        all.replays += report.replays;
        all.reviews += report.reviews;
    }
    fmt::print("{} matches have ended: {} balls played, {} replays, {} reviews by the player, {} problems\n",
               all.matches.size(), all.balls, all.replays, all.reviews, all.problems.size());
    return all.problems.empty() ? 0 : 1;
}

// Game seconds for each second of processor time, not of waiting, so more jobs don't raise the
// figure by themselves. 3600 game seconds for 50 s of user and 10 s of system time give 60.
// RUSAGE_CHILDREN covers only children that have been waited for, so this must come after
// RunInChildren.
double GetSpeed(std::span<const MatchReport> reports)
{
    rusage used{};
    getrusage(RUSAGE_CHILDREN, &used);
    const auto toSeconds = [](timeval time) {
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
    };
    double played = 0;
    for (const MatchReport& report : reports)
        played += report.gameSeconds;
    return played / (toSeconds(used.ru_utime) + toSeconds(used.ru_stime));
}
}

int main(int count, char** arguments)
{
    Request    request;
    const auto read = [&](const char* name, const char* value) { return ReadSwitch(request, name, value); };
    if (const std::optional<int> exitCode = ReadSwitches(count, arguments, Usage, read))
        return *exitCode;
    if (request.seasons > 0)
        return PlaySeasons(request);

    const std::vector<MatchReport> reports =
        RunInChildren(request.count, request.jobs, "The match crashed.", [&](int match) { return PlayOne(request, match); });
    fmt::print("{} matches, each {:.0f} times faster than life\n{}", reports.size(), GetSpeed(reports),
               DescribeFigures(reports));
    // An innings of a Test has no fixed number of overs that could be split into phases.
    if (!request.first.isTest)
        fmt::print("{}", DescribePhases(reports, request.first.overs));
    if (request.first.person)
        fmt::print("{}", DescribePerson(reports));

    bool isSound = true;
    for (std::size_t match = 0; match < reports.size(); ++match)
        for (const std::string& problem : reports[match].problems)
        {
            fmt::print(stderr, "Seed {}: {}\n", request.first.seed + match, problem);
            isSound = false;
        }
    // The file is written even if matches had problems, so their deliveries can be examined.
    if (!request.csv.empty() && !WriteFile(request.csv, ToCsv(reports)))
    {
        fmt::print(stderr, "Can't write {}.\n", request.csv);
        isSound = false;
    }
    return isSound ? 0 : 1;
}
