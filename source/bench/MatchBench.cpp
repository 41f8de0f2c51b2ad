#include "bench/ProgramFolder.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <sys/resource.h>

namespace
{
constexpr double FrameSeconds = 1.0 / 60;

// Fifteen players and two umpires on their ground.
void LoadMatch(Engine& engine)
{
    const auto load = Scenes::Get().Load("Delivery");
    while (!load->GetIsDone())
        engine.RunFrame(FrameSeconds);
}

void StepMatch(benchmark::State& state)
{
    Engine engine({ .resourceFolders = { GetProgramFolder() / "resources" } });
    LoadMatch(engine);
    for (auto _ : state)
        engine.RunFrame(double{ Clock::Get().GetStepSeconds() });
    state.SetLabel("0.15 ms");
}
BENCHMARK(StepMatch)->Name("step of a match, not drawn");

void DrawMatch(benchmark::State& state, DrawingQuality quality, const char* goal)
{
    Engine engine({ .display         = EngineOptions::Display::Offscreen,
                    .resourceFolders = { GetProgramFolder() / "resources" },
                    .frameSeconds    = FrameSeconds });
    Renderer::Get().GetSettings().quality = quality;
    LoadMatch(engine);
    for (auto _ : state)
        engine.RunFrame();
    state.SetLabel(goal);
}
BENCHMARK_CAPTURE(DrawMatch, Low, DrawingQuality::Low, "5 ms")->Name("frame of a match, low quality")->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(DrawMatch, Middle, DrawingQuality::Middle, "")
    ->Name("frame of a match, middle quality")
    ->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(DrawMatch, Full, DrawingQuality::Full, "19 ms")
    ->Name("frame of a match, full quality")
    ->MeasureProcessCPUTime();

// From the command to the first pictures of a scene.
void StartGame(benchmark::State& state, const char* scene, const char* goal)
{
    const std::filesystem::path script  = std::filesystem::temp_directory_path() / "first-picture.script";
    const std::string           command = fmt::format("{} --offscreen --fast --scene {} --script {} 2> /dev/null",
                                                      (GetProgramFolder() / "ArdentiaCricket").string(), scene, script.string());
    if (!WriteFile(script, "key F12"))
        return state.SkipWithError("no script can be written");
    for (auto _ : state)
        if (std::system(command.c_str()) != 0)
            return state.SkipWithError("the game does not start");
    state.SetLabel(goal);
}
BENCHMARK_CAPTURE(StartGame, Menu, "ControlsPage", "300 ms")->Name("start to the first picture")->UseRealTime();
BENCHMARK_CAPTURE(StartGame, Match, "Delivery", "3000 ms")->Name("start to a match")->UseRealTime();

void MeasureMemory(benchmark::State& state)
{
    StartGame(state, "Delivery", "350 MB");
    rusage largest{};
    getrusage(RUSAGE_CHILDREN, &largest);
    state.counters["megabytes"] = static_cast<double>(largest.ru_maxrss) / 1024;
}
BENCHMARK(MeasureMemory)->Name("memory of a match")->Iterations(1);
}
