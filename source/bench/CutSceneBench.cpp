#include "bench/ProgramFolder.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/script/Script.h"
#include "presentation/cutscenes/TimeLineManager.h"

#include <benchmark/benchmark.h>

namespace
{
constexpr int CrowdedFrames = 480;  // until the cup is lifted

// A match that waits for its first ball, to show the cut scene in.
class CutSceneStage
{
public:
    explicit CutSceneStage(EngineOptions::Display display)
        : m_Engine({ .display         = display,
                     .resourceFolders = { GetProgramFolder() / "resources" },
                     .dataFolder      = m_Folder.GetPath(),
                     .frameSeconds    = 1.0 / 60 })
    {
        m_IsReady = !RunScript("scene CutSceneViewer\nwait BallChange\ntap STOP", m_Folder.GetPath());
    }

    bool Begin(const char* scene) const
    {
        return m_IsReady && GameObject::FindFirst<TimeLineManager>()->PlayTimeLineAnimation(scene, false, {});
    }
    void RunFrame() { m_Engine.RunFrame(); }

private:
    TemporaryFolder m_Folder;
    Engine          m_Engine;
    bool            m_IsReady = false;
};

void BeginCutScene(benchmark::State& state, const char* scene)
{
    CutSceneStage stage(EngineOptions::Display::None);
    for (auto _ : state)
        if (!stage.Begin(scene))
            state.SkipWithError("The scene didn't begin.");
    state.SetLabel("50 ms");
}
BENCHMARK_CAPTURE(BeginCutScene, , "FieldingTeamWin")
    ->Name("start of a cut scene with the players on the field")
    ->Iterations(1);
BENCHMARK_CAPTURE(BeginCutScene, , "TournamentWinner")->Name("start of a cut scene with twelve extras")->Iterations(1);

void DrawCutScene(benchmark::State& state)
{
    CutSceneStage stage(EngineOptions::Display::Offscreen);
    if (!stage.Begin("TournamentWinner"))
        return state.SkipWithError("The scene didn't begin.");
    Renderer::Get().GetSettings().quality = DrawingQuality::Full;
    while (state.KeepRunningBatch(CrowdedFrames))
    {
        for (int frame = 0; frame < CrowdedFrames; ++frame)
            stage.RunFrame();
        Device::Get().Finish();
    }
    state.SetLabel("28 ms");
}
BENCHMARK(DrawCutScene)
    ->Name("frame of the most crowded cut scene, full quality")
    ->MeasureProcessCPUTime()
    ->Iterations(CrowdedFrames);
}
