/*
 * Measures one call of a Listeners list that holds 1000 or 2000 listeners, each with a counter of
 * its own.
 */
#include "engine/Listeners.h"

#include <benchmark/benchmark.h>

namespace
{
struct Counter
{
    int  count = 0;
    void Add(int amount) { count += amount; }
};

void CallListeners(benchmark::State& state)
{
    // Complete before the first Add, which gets the addresses of the elements.
    std::vector<Counter> counters(static_cast<std::size_t>(state.range(0)));
    Listeners<int>       listeners;
    for (Counter& counter : counters)
        listeners.Add(&counter, &Counter::Add);
    for (auto _ : state)
        listeners.Call(1);
    benchmark::DoNotOptimize(counters.data());
}
BENCHMARK(CallListeners)->Arg(1000)->Arg(2000)->Unit(benchmark::kMicrosecond);
}
