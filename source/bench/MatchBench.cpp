#include "bench/ProgramFolder.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "engine/time/Clock.h"
#include "tools/matches/UnattendedMatch.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>

namespace
{
constexpr double FrameSeconds = 1.0 / 60;
constexpr int    DrawnFrames  = 240;  // a whole run-up

// Skips a new player's lessons.
constexpr std::string_view ToFirstBall = "tap Agree\nwait Next 60\ntap Skip\nwait LEGEND 20\nscene Mode_Gameplay\n"
                                         "tap P1\ntap P2\ntap Next\nwait Early 40\n";

void Load(Engine& engine, std::string_view scene)
{
    const auto load = Scenes::Get().Load(scene);
    while (!load->GetIsDone())
        engine.RunFrame(FrameSeconds);
}

// Fifteen players and two umpires on their ground.
void StepMatch(benchmark::State& state)
{
    Engine engine({ .resourceFolders = { GetProgramFolder() / "resources" } });
    Load(engine, "Delivery");
    for (auto _ : state)
        engine.RunFrame(double{ Clock::Get().GetStepSeconds() });
    state.SetLabel("0.15 ms");
}
BENCHMARK(StepMatch)->Name("step of a match, not drawn");

// The computer against itself: run-ups, chases and signals, all of it recorded.
void StepPlayedMatch(benchmark::State& state)
{
    constexpr int         StepsInAFrame = 10;
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    OpenUnattendedMatch(engine, { .overs = 50 });
    while (state.KeepRunningBatch(StepsInAFrame))
        engine.RunFrame(StepsInAFrame * double{ Clock::Get().GetStepSeconds() / Clock::Get().GetScale() });
    state.SetLabel("0.05 ms");
}
BENCHMARK(StepPlayedMatch)->Name("step of a played match, not drawn")->Iterations(50'000);

// A new player's way to the auction, and to Elvane's gallery
constexpr std::string_view ToAuction =
    "tap Agree\nwait Next 60\ntap Skip\nwait LEGEND 20\nscene Auction\n"
    "tap Team1\ntap OkButton\ntap ConfirmButton\ntap DontRetain\nwait 2.1\ntap SummaryNote\ntap OkButton\n"
    "wait 2.1\ntap Tutorial\nwait 2.1\ntap Tutorial\nwait 2.1\ntap Tutorial\ntap SkipButtonIntro\n"
    "tap NextButton\nwait BidButton 20\n";
constexpr std::string_view ToGallery = "tap Agree\nwait Next 60\ntap Skip\nwait LEGEND 20\nscene Museum_Day\n"
                                       "wait MoveStick\n";

enum class Picture {
    Field,      // only the players and umpires, seen from the bowler's end
    FirstBall,  // as a batting player sees it, with the score and all controls
    Auction,    // while teams bid
    Gallery,    // its first hall
};

void DrawMatch(benchmark::State& state, Picture sight, DrawingQuality quality, const char* goal)
{
    const TemporaryFolder folder;
    Engine                engine({ .display         = EngineOptions::Display::Offscreen,
                                   .resourceFolders = { GetProgramFolder() / "resources" },
                                   .dataFolder      = folder.GetPath(),
                                   .frameSeconds    = FrameSeconds });
    Load(engine, sight == Picture::Field ? "Delivery" : "FirstScene");
    const std::string_view way = sight == Picture::FirstBall ? ToFirstBall
                                 : sight == Picture::Auction ? ToAuction
                                 : sight == Picture::Gallery ? ToGallery
                                                             : "";
    if (!way.empty())
        if (const std::optional<std::string> problem = RunScript(way, folder.GetPath()))
            return state.SkipWithError(problem->c_str());
    Renderer::Get().GetSettings().quality    = quality;
    Renderer::Get().GetSettings().resolution = 1;  // not the one that suits this machine
    engine.RunFrame();

    // Waits until the GPU has drawn the frame, so that its time is counted.
    Device::Get().Finish();
    while (state.KeepRunningBatch(DrawnFrames))
    {
        for (int frame = 0; frame < DrawnFrames; ++frame)
            engine.RunFrame();
        Device::Get().Finish();
    }
    state.SetLabel(goal);
}

void AsFrames(benchmark::internal::Benchmark* subject)
{
    subject->MeasureProcessCPUTime()->Iterations(DrawnFrames);
}
BENCHMARK_CAPTURE(DrawMatch, Low, Picture::Field, DrawingQuality::Low, "5 ms")
    ->Name("frame of a match, low quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, Middle, Picture::Field, DrawingQuality::Middle, "")
    ->Name("frame of a match, middle quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, Full, Picture::Field, DrawingQuality::Full, "19 ms")
    ->Name("frame of a match, full quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, PlayedLow, Picture::FirstBall, DrawingQuality::Low, "5 ms")
    ->Name("frame of a match with its controls, low quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, PlayedHigh, Picture::FirstBall, DrawingQuality::High, "")
    ->Name("frame of a match with its controls, high quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, PlayedFull, Picture::FirstBall, DrawingQuality::Full, "")
    ->Name("frame of a match with its controls, full quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, Auction, Picture::Auction, DrawingQuality::Full, "1.5 frames of a match")
    ->Name("frame of the auction, full quality")
    ->Apply(AsFrames);
BENCHMARK_CAPTURE(DrawMatch, Gallery, Picture::Gallery, DrawingQuality::Full, "1.5 frames of a match")
    ->Name("frame of the gallery, full quality")
    ->Apply(AsFrames);

// The shell command that runs a script in a separate game; `exec` replaces the shell. None if the script can't be written.
std::optional<std::string> MakeCommand(const TemporaryFolder& folder, std::string_view scene, std::string_view scriptText)
{
    const std::filesystem::path script = folder / "bench.script";
    if (!WriteFile(script, scriptText))
        return std::nullopt;
    return fmt::format("exec {} --offscreen --fast --scene {} --script {} 2> /dev/null",
                       (GetProgramFolder() / "ArdentiaCricket").string(), scene, script.string());
}

// From the command to the first pictures of a scene. The end of the program is counted too: it adds about 30 ms.
void StartGame(benchmark::State& state, const char* scene, const char* goal)
{
    const TemporaryFolder            folder;
    const std::optional<std::string> command = MakeCommand(folder, scene, "key F12");
    for (auto _ : state)
        if (!command || std::system(command->c_str()) != 0)
            return state.SkipWithError("the game does not start");
    state.SetLabel(goal);
}
BENCHMARK_CAPTURE(StartGame, Menu, "FirstScene", "300 ms")->Name("start to the first picture")->UseRealTime();
BENCHMARK_CAPTURE(StartGame, Match, "Delivery", "3000 ms")->Name("start to a match")->UseRealTime();

// The most memory that a running program has used so far; 0 after its end.
double ReadPeakMegabytes(pid_t program)
{
    std::ifstream status(fmt::format("/proc/{}/status", program));
    double        kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == "VmHWM:")
            status >> kilobytes;
    return kilobytes / 1024;
}

// From the first start to the first balls. Measured while the game runs, because the system's numbers for a finished child
// include its parent's memory.
void MeasureMemory(benchmark::State& state)
{
    const TemporaryFolder            folder;
    const std::optional<std::string> command = MakeCommand(folder, "FirstScene", fmt::format("{}wait 30", ToFirstBall));
    double                           peak    = 0;
    for (auto _ : state)
    {
        const char* arguments[] = { "sh", "-c", command ? command->c_str() : "false", nullptr };
        pid_t       game        = 0;
        int         ending      = posix_spawnp(&game, "sh", nullptr, nullptr, const_cast<char**>(arguments), environ);
        while (game != 0 && waitpid(game, &ending, WNOHANG) == 0)
        {
            peak = std::max(peak, ReadPeakMegabytes(game));
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        if (ending != 0)
            return state.SkipWithError("the match does not begin");
    }
    state.counters["megabytes"] = peak;
    state.SetLabel("350 MB");
}
BENCHMARK(MeasureMemory)->Name("memory of a match")->Iterations(1);
}
