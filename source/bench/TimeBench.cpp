/*
 * Measures what a frame costs while thousands of routines wait or thousands of tweens run. Each
 * benchmark fills the Scheduler or Tweens once, outside the timed loop, and then times whole
 * engine frames at a fixed step. Two sizes, 10,000 and 20,000, show how the cost grows.
 */
#include "engine/app/Engine.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Tweens.h"

#include <benchmark/benchmark.h>

namespace
{
constexpr double TimedFrameSeconds = 1.0 / 60;
// In seconds, long enough that nothing ends while it is measured: at 60 frames a second, 1e6
// seconds are 60 million frames.
constexpr float  VeryLong          = 1e6f;

Routine WaitLong()
{
    co_await Seconds(VeryLong);
}

void FrameWithRoutines(benchmark::State& state)
{
    Engine engine({});
    for (int i = 0; i < state.range(); ++i)
        Scheduler::Get().Start(WaitLong());
    for (auto _ : state)
        engine.RunFrame(TimedFrameSeconds);
    state.SetLabel("1 ms");
}
BENCHMARK(FrameWithRoutines)->Name("waiting routines")->Arg(10'000)->Arg(20'000);

void FrameWithTweens(benchmark::State& state)
{
    Engine             engine({});
    // Gets its full size here, because the tweens keep references to the elements and growth would
    // move them.
    std::vector<float> values(static_cast<std::size_t>(state.range()));
    for (float& value : values)
        Tweens::Get().Start<float>([&value] { return value; }, 1, VeryLong, [&value](float now) { value = now; });
    for (auto _ : state)
        engine.RunFrame(TimedFrameSeconds);
    state.SetLabel("1 ms");
}
BENCHMARK(FrameWithTweens)->Name("running tweens")->Arg(10'000)->Arg(20'000);
}
