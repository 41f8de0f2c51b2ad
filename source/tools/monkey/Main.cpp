#include "engine/Words.h"
#include "tools/matches/ManyRuns.h"
#include "tools/monkey/Evenings.h"
#include "tools/monkey/Kills.h"
#include "tools/monkey/MonkeyRun.h"

#include <fmt/format.h>
#include <thread>

namespace
{
constexpr const char* Usage =
    R"(Lets a monkey loose on the game, without a window: taps, drags, keys, buttons, texts, and kills.
  --seed      of the first monkey; the others count on from it (1). The same seed does the same
  --count     how many monkeys (20); the odd ones are new players, the even ones rich
  --frames    of each (50000)
  --server    URL of accounts and online matches (off)
  --jobs      monkeys at a time (one for each core)
  --kills     in place of all that: so many players go through all modes, and in each the game is killed
  --evenings  in place of all that: so many times every mode and a match in one run of the game, which must not grow
Exits with 1 after a crash, a logged error, a screen that can't be left, progress that a kill has cost, and money from nowhere.
With --count 1 the log is shown.
)";

struct Request
{
    MonkeyOrder first;
    int         count    = 20;
    int         jobs     = static_cast<int>(std::max(std::thread::hardware_concurrency(), 1u));
    int         kills    = 0;
    int         evenings = 0;
};

bool ReadSwitch(Request& request, std::string_view name, const std::string& value)
{
    if (name == "--server")
        return !(request.first.server = value).empty();
    const int number = ReadNumber<int>(value).value_or(0);
    if (name == "--seed")
        request.first.seed = static_cast<std::uint64_t>(number);
    else if (name == "--count")
        request.count = number;
    else if (name == "--frames")
        request.first.frames = number;
    else if (name == "--jobs")
        request.jobs = number;
    else if (name == "--kills")
        request.kills = number;
    else if (name == "--evenings")
        request.evenings = number;
    else
        return false;
    return number > 0;
}

MonkeyReport RunOne(const Request& request, int monkey)
{
    MonkeyOrder order = request.first;
    order.seed += static_cast<std::uint64_t>(monkey);
    order.isRich        = order.seed % 2 == 0;
    order.showsLog      = request.count == 1;
    MonkeyReport report = RunMonkey(order, GetProgramResources());
    for (const std::string& problem : report.problems)
        fmt::print(stderr, "Seed {}: {}\n", order.seed, problem);
    return report;
}

int KillPlayers(const Request& request)
{
    const auto run = [&](int player) {
        if (request.kills > 1)
            HideLog();
        return KillInEveryMode(request.first.seed + static_cast<std::uint64_t>(player), GetProgramResources());
    };
    const std::vector<KillReport> reports  = RunInChildren(request.kills, request.jobs, "The victim's guard has crashed.", run);
    std::size_t                   kills    = 0;
    bool                          hasFault = false;
    for (std::size_t player = 0; player < reports.size(); ++player)
    {
        kills += reports[player].kills.size();
        for (const std::string& kill : reports[player].kills)
            fmt::print("Seed {}: {}\n", request.first.seed + player, kill);
        for (const std::string& problem : reports[player].problems)
            fmt::print(stderr, "Seed {}: {}\n", request.first.seed + player, problem);
        hasFault = hasFault || !reports[player].problems.empty();
    }
    fmt::print("{} kills\n", kills);
    return hasFault ? 1 : 0;
}
}

int main(int count, char** arguments)
{
    Request    request;
    const auto read = [&](const char* name, const char* value) { return ReadSwitch(request, name, value); };
    if (const std::optional<int> exitCode = ReadSwitches(count, arguments, Usage, read))
        return *exitCode;
    if (request.kills > 0)
        return KillPlayers(request);
    if (request.evenings > 0)
        return PlayEvenings(request.evenings, GetProgramResources()) ? 0 : 1;

    MonkeyReport all;
    for (const MonkeyReport& report : RunInChildren(request.count, request.jobs, "The monkey itself has crashed.",
                                                    [&](int monkey) { return RunOne(request, monkey); }))
        Add(all, report);
    for (const auto& [place, frames] : all.places)
        fmt::print("{:9} {}\n", frames, place);
    fmt::print("{} monkeys, {} frames, {} gestures, {} starts, {} kills, {} places, {} problems\n", request.count, all.frames,
               all.gestures, all.starts, all.kills, all.places.size(), all.problems.size());
    return all.problems.empty() ? 0 : 1;
}
