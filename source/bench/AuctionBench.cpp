#include "bench/ProgramFolder.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "modes/auction/AuctionFloor.h"

#include <benchmark/benchmark.h>

namespace
{
// Eight teams share out all players without the hall.
void HoldAuction(benchmark::State& state)
{
    const Engine                       engine({ .resourceFolders = { GetProgramFolder() / "resources" } });
    const std::optional<AuctionTables> tables = AuctionTables::Load();
    if (!tables)
        return state.SkipWithError("the auction's tables are missing");
    std::vector<int> teams;
    for (const AuctionManager::TeamPlan& plan : tables->plans)
        teams.push_back(plan.teamId);

    Random random(1);
    for (auto _ : state)
    {
        AuctionBook  book(*tables, teams, teams.front());
        AuctionFloor floor(book, random);
        floor.FinishAtOnce();
    }
    state.SetLabel("100 ms");
}
BENCHMARK(HoldAuction)->Name("auction between computers")->Unit(benchmark::kMillisecond);
}
