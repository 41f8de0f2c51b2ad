#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"

#include <benchmark/benchmark.h>

namespace
{
void LoadMatch(benchmark::State& state)
{
    // The build leaves the game's resources beside this program's folder.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    Engine                      engine({ .resourceFolders = { program.parent_path().parent_path() / "resources" } });
    for (auto _ : state)
        if (!GameDataReader::Instance().LoadDataBasedOnMatchType())
            return state.SkipWithError("the tables are missing: build all of it first");
    state.SetLabel("50 ms");
}
BENCHMARK(LoadMatch)->Name("tables of a match")->Unit(benchmark::kMillisecond);
}
