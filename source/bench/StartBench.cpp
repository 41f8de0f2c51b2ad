#include "bench/ProgramFolder.h"
#include "engine/files/Files.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <fmt/format.h>

namespace
{
// From the command to a home screen that can be used, by the clock on the wall: what a player waits for who has played
// before.
void StartToMenu(benchmark::State& state)
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("cricket-start-{}", ::getpid());
    const std::filesystem::path game   = GetProgramFolder() / "ArdentiaCricket";

    const auto play = [&](const char* name, const char* text) {
        return WriteFile(folder / name, text) &&
               std::system(fmt::format("{} --offscreen --data {} --script {} 2> /dev/null", game.string(),
                                       (folder / "data").string(), (folder / name).string())
                               .c_str()) == 0;
    };
    if (!play("consent.script", "tap Agree\nwait Account"))
        return state.SkipWithError("nobody can agree");
    for (auto _ : state)
        if (!play("start.script", "wait Account"))
            return state.SkipWithError("the menu does not open");
    std::filesystem::remove_all(folder);
    state.SetLabel("2000 ms");
}
BENCHMARK(StartToMenu)->Name("start to the main menu")->UseRealTime();
}
