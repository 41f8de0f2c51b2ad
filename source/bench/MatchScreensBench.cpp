/*
 * Measures single frames of a match: the longest one while its screens open, and the one in which
 * a commentary line starts. Both benchmarks time their frames with RunTimedFrame and pass the
 * seconds on through SetIterationTime, so the work between the frames isn't counted. Each starts
 * an engine with a temporary data folder and runs a first frame before its loop.
 */
#include "bench/ProgramFolder.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/screens/GamePlayUIController.h"
#include "tools/match/MatchScreensPage.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{
double RunTimedFrame(Engine& engine)
{
    const auto before = std::chrono::steady_clock::now();
    engine.RunFrame(1.0 / 60);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count();
}

// The longest frame while every screen and graph of a match opens in turn, after an innings of 50 overs.
void OpenMatchScreens(benchmark::State& state)
{
    constexpr int         FramesToOpen = 30;
    constexpr const char* Screens[]    = { "UIPauseScreen",    "UIScoreCard",        "UIStatisticsPanel", "UIPartnership",
                                           "UIManhattan",      "UILineGraph",        "UIWagonwheel",      "UIAutoPlay",
                                           "UIInningsSummary", "UIBatsmanSelection", "UIBowlerSelection" };

    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    Scenes::Get().Load("MatchScreensPage");
    // One frame runs between the load and the lookup: the page must exist by then, because the
    // result is dereferenced at once.
    RunTimedFrame(engine);
    MatchScreensPage& page = *GameObject::FindFirst<MatchScreensPage>();
    page.Begin(50, false, true);
    page.PlayInnings();
    for (auto _ : state)
    {
        double longest = 0;
        for (const char* screen : Screens)
        {
            // The call itself is not timed, only the frames after it.
            GamePlayUIController::Instance()->Open(screen);
            for (int frame = 0; frame < FramesToOpen; ++frame)
                longest = std::max(longest, RunTimedFrame(engine));
        }
        // Eleven screens with 30 frames each make 330 frames, of which only the longest counts as
        // the time of this iteration. The library then averages over the iterations.
        state.SetIterationTime(longest);
    }
    state.SetLabel("16 ms");
}
BENCHMARK(OpenMatchScreens)
    ->Name("longest frame of a match's screens")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(10);

// The frame in which a new commentary line starts: its clip is read from the disk.
void BeginLine(benchmark::State& state)
{
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    CommentaryManager&    commentator = CommentaryManager::Instance();
    RunTimedFrame(engine);
    bool hasBegun = false;
    commentator.onLineStarted.Add(commentator, [&hasBegun](const std::string&) { hasBegun = true; });

    const std::vector<std::string> clips = Resources::Get().GetPathsIn("GameSound/KV_2/English", ".ogg");
    std::size_t                    next  = 0;
    for (auto _ : state)
    {
        commentator.StopSound();
        // Reset after StopSound, so that only a start from here on counts.
        hasBegun = false;
        // Takes the clips in turn and begins again after the last: with 40 clips, the 41st line
        // uses the first one. The list must not be empty, because its size is the divisor. The
        // stem drops folder and extension: "a/b.ogg" is asked for as "b".
        commentator.PlayCommentaryWithFIleName(std::filesystem::path(clips[next++ % clips.size()]).stem().string());
        state.SetIterationTime(RunTimedFrame(engine));
        // If no line started in this frame, its time says nothing about starting one, so the
        // benchmark ends with an error.
        if (!hasBegun)
            return state.SkipWithError("a line waits for longer than a frame");
    }
    state.SetLabel("16 ms");
}
BENCHMARK(BeginLine)
    ->Name("frame in which a commentary line begins")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);
}
