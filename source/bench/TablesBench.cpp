/*
 * Times two loading methods of GameDataReader, one for the program's start and one for a match.
 * Both go through LoadTables, which takes the method as a member pointer, so setup and the
 * handling of a failed load exist once.
 */
#include "bench/ProgramFolder.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"

#include <benchmark/benchmark.h>

namespace
{
void LoadTables(benchmark::State& state, bool (GameDataReader::*load)())
{
    // Stays alive through the whole loop, because it is what gives the reader its resource folder.
    Engine engine({ .resourceFolders = { GetProgramFolder() / "resources" } });
    // A failed load must leave the loop at once: the library expects no further passes after
    // SkipWithError.
    for (auto _ : state)
        if (!(GameDataReader::Instance().*load)())
            return state.SkipWithError("tables are missing: build all of it first");
}

void LoadStart(benchmark::State& state)
{
    LoadTables(state, &GameDataReader::LoadData);
    // Just text beside the result; nothing compares the measured time with it.
    state.SetLabel("150 ms");
}
BENCHMARK(LoadStart)->Name("tables of the start")->Unit(benchmark::kMillisecond);

void LoadMatch(benchmark::State& state)
{
    LoadTables(state, &GameDataReader::LoadDataBasedOnMatchType);
    state.SetLabel("50 ms");
}
BENCHMARK(LoadMatch)->Name("tables of a match")->Unit(benchmark::kMillisecond);
}
